#pragma once
#include "Framework/Settings/SettingsObject.h"

struct BattleLogicSettings : SettingsObject<BattleLogicSettings> {
    float dragSkillSpacing = 1.3f;    // world units that dash and drag skills leave between actors
    float skillComboGapTime = 2;
    float preCoolTimeRandomMax = 0.5f;    // seconds; attack skills start with a chance part of it
    FIELDS(BattleLogicSettings, dragSkillSpacing, skillComboGapTime, preCoolTimeRandomMax)
};
