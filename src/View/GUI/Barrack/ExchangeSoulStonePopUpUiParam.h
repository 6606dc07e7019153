#pragma once
#include "Ports/UiParam.h"

struct ExchangeSoulStonePopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::MakeStonePopUpUi;
    int soulStoneId = 0;    // the hero's
    int universalCount = 0, heldCount = 0;
    int neededCount = 0;    // for the next star; 0: it has all
};
