/*
 * Decides whether a skill may be used now, from the one condition and value in its definition.
 * TestCondition first settles the dungeon check and the conditions that need the battle or a
 * target, then hands a single actor to TestActor. Its comparisons rely on the order of the
 * enumerators: those of the caster come before those of allies, and those of the target stand
 * last.
 */
#include "Logic/Battle/Skill/SkillConditionUtil.h"

#include "DB/SkillDef.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/GameCommon.h"

#include <algorithm>

namespace GameLogicInternal {

    using Condition = SkillStateConditionType;

    // Whole percent, rounded down: 999 of 1000 HP gives 99 and 5 of 1000 gives 0. A maximum of
    // zero counts as 0 percent, which avoids the division.
    static int GetHpPercent(const Actor& actor) { return actor.maxHp == 0 ? 0 : int(actor.hp * 100 / actor.maxHp); }

    // What a condition asks of the caster, of one of its allies, or of its target.
    static bool TestActor(const Actor& actor, Condition condition, int value)
    {
        switch (condition) {
        case Condition::SelfHP_EQLESS:
        case Condition::AllyHP_EQLESS:
        case Condition::ETargetHP_EQLESS: return GetHpPercent(actor) <= value;
        case Condition::SelfHP_EQGREATER:
        case Condition::AllyHP_EQGREATER:
        case Condition::ETargetHP_EQGREATER: return GetHpPercent(actor) >= value;
        case Condition::SelfCC:
        case Condition::AllyCC: return actor.HasCC(CCType(value));
        case Condition::SelfHasBuffId:
        case Condition::AllyHasBuffId: return actor.FindStatusEffectById(value);
        case Condition::SelfHasWeakenBuff:
        case Condition::AllyHasWeakenBuff: return actor.HasWeakenBuff();
        default: return false;
        }
    }

    bool SkillConditionUtil::TestCondition(const SkillDef& skillDef, const Actor& caster, const Actor* target)
    {
        const BattleSimulator& simul = caster._simul;
        const Condition condition = skillDef.stateCondType;
        const int value = skillDef.stateCondVal;
        if (GameCommon::appType != AppType::SkillTestTool && !simul.IsMatchDungeon(skillDef))
            return false;
        // Values beyond the last condition handled here pass as if there were none.
        if (condition == Condition::None || condition > Condition::ETargetHP_EQGREATER)
            return true;
        if (condition == Condition::AllyHaveDeadActors)
            return simul.HasRevivableActorBySkill(caster._teamType);
        if (condition >= Condition::ETargetHP_EQLESS)
            return target && target->_teamType != caster._teamType && TestActor(*target, condition, value);
        // One fitting ally is enough, and with no living standard actor in the team the answer is
        // no.
        if (condition >= Condition::AllyHP_EQLESS)
            return std::ranges::any_of(simul.GetAllActorsForTeam(caster._teamType),
                [&](const Actor* ally) { return ally->IsAliveAndStandardActor() && TestActor(*ally, condition, value); });
        // A pooled caster passes "at least 1 percent" without a look at its HP.
        if (condition == Condition::SelfHP_EQGREATER && caster._isPooled && value == 1)
            return true;
        return TestActor(caster, condition, value);
    }

}
