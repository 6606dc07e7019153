#pragma once
#include "DB/ShopDB.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"

class ShopProductPageUiCtrl;

// LoadMainUi(ShopUiParam{.shopId = ShopProductType::Gold}, UiPush::Push)
struct ShopUiParam : UiParam {
    static constexpr UiId screen = UiId::ShopMainUi;
    ShopProductType shopId = ShopProductType::Stock;    // the page that comes first
};

// The shops, a tab for each kind of goods.
class ShopMainUiCtrl : public UiCtrlT<ShopUiParam> {
public:
    void OpenPageByShopId(ShopProductType shopId);

    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    Ref<TabCtrl> _menu;
    Ref<ShopProductPageUiCtrl> _page;
    FIELDS_ON(ShopMainUiCtrl, UiCtrl, _menu, _page)
};
