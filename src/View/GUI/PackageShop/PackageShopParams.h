#pragma once
#include "DB/PopUpDB.h"
#include "DB/ShopDB.h"
#include "Entity/Shop.h"
#include "Ports/UiParam.h"

// What the screens are told that sell packages.

// LoadMainUi(PackageShopUiParam{.shopId = ShopProductType::Package_Goods}, UiPush::Push)
struct PackageShopUiParam : UiParam {
    static constexpr UiId screen = UiId::PackageShopMainUi;
    ShopProductType shopId = ShopProductType::None;    // the page that comes first; None: the usual one
};

// An offer for this player alone.
struct CustomPackagePopupParam : UiParam {
    static constexpr UiId screen = UiId::CustomPackagePopupUi;
    const PopUpDef* popupDef = nullptr;    // names the figure that stands beside it
    std::shared_ptr<ShopProduct> product;
    std::shared_ptr<ProductStatus> status;     // or null
    std::function<void(UiCtrl&)> closeBtCb;    // in place of closing
    std::function<void()> purchaseBtCb;        // in place of buying
};

struct SupportPackagePopupParam : UiParam {
    static constexpr UiId screen = UiId::SupportPackagePopupUi;
    ShopProducts products;
};

ENUM(StarterPackageOpenType, int, Invalid, ByClickLobbyIcon, ByClearQuest)

struct StarterPackagePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::StarterPackagePopupUi;
    StarterPackageOpenType openType{};    // after the quest it asks before it closes, once ever
};
