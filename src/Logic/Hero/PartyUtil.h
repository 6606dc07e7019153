#pragma once
#include "DB/SkillDef.h"
#include "Ports/Party.h"

// What a party's purpose means for its heroes: which job is good at it, and which of their skills work there.
namespace PartyUtil {
    JobType PartyType2JobType(int partyType);
    DungeonConditionFlags PartyTypeToDungeonCondition(int partyType);
    int GetTotalPower(const Party& party, DungeonConditionFlags flags);
}
