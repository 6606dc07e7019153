#pragma once
#include "Logic/UnifiedReward.h"
#include "Ports/UiParam.h"

// What is left of gear that was broken down.
struct ItemBreakResultUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemBreakResultUi;
    std::vector<UnifiedReward::RewardItem> recipeItems;
};
