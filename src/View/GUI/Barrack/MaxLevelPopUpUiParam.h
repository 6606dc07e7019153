/*
 * Carries the books to be used and both levels, counted from 0.
 */
#pragma once
#include "Ports/UiParam.h"
#include "Protocol/HeroCommands.h"

struct MaxLevelPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::MaxLevelPopUpUi;
    std::vector<UseItem> useItems;
    int oldLv = 0, newLv = 0;
};
