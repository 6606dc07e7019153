#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/Battle/BattleFwd.h"

// What came of one hit, heal, change of MP, buff or immunity. Views float it over the actor; the combat log samples it.
struct CombatResult {
    CombatResultCategory category{};
    DealType dealType{};
    CombatJudgeType judgeType{};
    bool isCasterAlly = false;
    bool isSkill = false;    // not a normal attack
    CCType ccType{};
    ImmunityType immune{};
    DmgPowerType dmgType{};
    int64_t giveDealPnt = 0;    // as the caster dealt it, before shields
    int64_t recvDealPnt = 0;    // as the target got it
    int casterActorId = 0;
    bool blockedByShield = false;
    const SkillDef* skillDef = nullptr;
    bool isTargetDead = false;
    bool isBackAttack = false;
    int dmgDiv = 0;    // how many share a divided damage
    int enemyDEF = 0;
    int missDice = 0;
    int skillLv = 0;
    int64_t taH0 = 0, taH1 = 0;    // the target's HP before and after
    int ampBuffOL = 0;             // stacks that amplified the hit
    int it = 0;                    // impacts over which the skill's damage is spread
    int64_t protect = 0;           // absorbed by a shield
    int actorId = 0;               // over whom it floats
    FontMoveLayer fontMoveLayer{};
    float queueTime = 0;
};
