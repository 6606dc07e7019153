#pragma once
#include "Entity/Reward.h"
#include "Entity/Shop.h"
#include "Logic/Common/GreenIndicatorInfo.h"
#include "Logic/Common/PriceUnitType.h"
#include "Ports/UiParam.h"

// What the boxes are told that ask before something is bought or sold. GuiManager opens them.

struct ShopInitPopUpUiParam : UiParam {    // new goods in a shop
    static constexpr UiId screen = UiId::ShopInitPopUpUi;
    static constexpr int renewalsOfADay = 10;    // at most
    int pay = 0, initCnt = 0;
    PriceUnitType unit{};
};
struct ShopBuyPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::ShopGreenBuyPopUpUi;
    std::string productName;
    Reward reward, bonusReward, origReward;
    PriceUnitType unit{};
    double pay = 0;
    GreenIndicatorInfo indicatorInfo;    // whether the party needs it
    std::string formattedString;         // of a price in money
};
struct PackageShopBuyPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::PackageShopBuyPopUpUi;
    ShopProduct product;
    ProductStatus status;
    bool hasPackagBonus = false;
};
struct SellMsgBoxUiResult : UiResult {
    int quantity = 0;
};
struct SellMsgBoxUiParam : UiParam {
    static constexpr UiId screen = UiId::SellMsgBoxUi;
    using Result = SellMsgBoxUiResult;
    std::string title, message;
    PriceUnitType unit{};
    int price = 0, stack = 0;
};
