#pragma once
#include "Logic/Common/PriceUnitType.h"
#include "Ports/UiParam.h"

// Asks whether to buy entries. It buys nothing itself: who opens it does so after "Ok".
struct PurchaseArenaPntParam : UiParam {
    static constexpr UiId screen = UiId::PurchaseArenaPntPopupUi;
    int srcCnt = 0;     // the price
    int destCnt = 1;    // the entries
    PriceUnitType srcUnit = PriceUnitType::Gem;
    std::string customTitle, customMsg;    // empty: the usual ones
};
