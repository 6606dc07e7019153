#pragma once
#include "DB/ShopDB.h"
#include "Ports/UiParam.h"

// LoadMainUi(ShopUiParam{.shopId = ShopProductType::Gold}, UiPush::Push)
struct ShopUiParam : UiParam {
    static constexpr UiId screen = UiId::ShopMainUi;
    ShopProductType shopId = ShopProductType::None;    // the page that comes first; none: that of the first tab
};
