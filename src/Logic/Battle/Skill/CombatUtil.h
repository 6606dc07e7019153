#pragma once
#include "Logic/Battle/CombatResult.h"

// What a direct hit does: whether it lands, and how much of it the target feels.
namespace GameLogicInternal::CombatUtil {
    struct Hit {
        Actor& caster;
        Actor& target;
        const SkillDef& skillDef;
        int64_t attPnt = 0;    // the caster's attack, with the skill's rates
        int damageDiv = 1;     // how many share it
        bool isSkill = false;
        int totalIterations = 1;    // impacts over which it is spread
    };

    CombatResult ComputeDamage(const Hit& hit);
    // What the rates of a skill are taken of. `hitDmg` is the hit that the skill follows.
    int64_t GetDealSource(DealSourceType type, const Actor* caster, const Actor* target, int64_t hitDmg);
    int64_t ApplyGuildwarDmgFactor(const CharacterDef& casterDef, const CharacterDef& targetDef, int64_t dealPnt);
}
