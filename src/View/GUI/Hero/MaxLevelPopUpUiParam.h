/*
 * Hands a popup the used items and the old and new level.
 */
#pragma once
#include "Net/Protocol/HeroCommands.h"
#include "Ports/UiParam.h"

struct MaxLevelPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::MaxLevelPopUpUi;
    std::vector<UseItem> useItems;
    int oldLv = 0, newLv = 0;
};
