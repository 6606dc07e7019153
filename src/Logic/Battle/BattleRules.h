#pragma once
#include "Logic/Battle/BattleFwd.h"

#include <cstdint>

enum class DungeonConditionFlags : int;

// The few rules about heroes and stages that a battle needs. The rest of them stands with the managers.

namespace CharacterUtil {
    // What a character has at a level (counted from 0) and a promotion grade, without its gear.
    int64_t GetCharHp(const CharacterDef& charDef, int lv, int grade);
    int GetCharAtk(const CharacterDef& charDef, int lv, int grade);
    int GetCharDef(const CharacterDef& charDef, int lv, int grade);
}

namespace StageUtil {
    DungeonConditionFlags GetDungeonConditionFlagForStage(const StageDef& stageDef);
}
