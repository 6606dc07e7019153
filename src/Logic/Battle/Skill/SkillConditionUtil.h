#pragma once
#include "Logic/Battle/BattleFwd.h"

// Whether the state of the battle lets a skill be used.
namespace GameLogicInternal::SkillConditionUtil {
    bool TestCondition(const SkillDef& skillDef, const Actor& caster, const Actor* target);
}
