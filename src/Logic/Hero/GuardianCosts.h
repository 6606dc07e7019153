#pragma once

// What guardians cost in gold. Their materials: CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt.
namespace guardianCosts {
    int GetSkillUpGold(int lv);
    int GetEvolutionGold(int charId);
}
