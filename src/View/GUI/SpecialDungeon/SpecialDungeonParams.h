#pragma once
#include "Ports/UiParam.h"

// The dungeons of the week, one for each day.
struct WeeklyDungeonUiParam : UiParam {
    static constexpr UiId screen = UiId::WeeklyDungeonUi;
    bool isClickBigButton = true;    // unfolds the one that is worth a visit today
};

// Leads to the special and the weekly dungeons.
struct TowerMainUiParam : UiParam {
    static constexpr UiId screen = UiId::TowerMainUi;
};
