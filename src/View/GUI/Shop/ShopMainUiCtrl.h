#pragma once
#include "DB/ShopDB.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Shop/ShopUiParam.h"

class ShopPackagePageUiCtrl;
class ShopProductPageUiCtrl;

// The shops, a tab for each kind of goods.
class ShopMainUiCtrl : public UiCtrlT<ShopUiParam> {
public:
    void OpenPageByShopId(ShopProductType shopId);

    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void ShowPage(ShopProductType shop);
    void ShowRedMarks();

    Ref<TabCtrl> _menu;
    std::vector<Ref<Object>> _eventMarks;    // by tab: more for the same price, or the same for less
    Ref<ShopProductPageUiCtrl> _page;
    Ref<ShopPackagePageUiCtrl> _packagePage;    // for mileage
    std::vector<int> menuIdx;                   // the ShopMenuIndex of each tab
    FIELDS_ON(ShopMainUiCtrl, UiCtrl, _menu, _eventMarks, _page, _packagePage)
};
