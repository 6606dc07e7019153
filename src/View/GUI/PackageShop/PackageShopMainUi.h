#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/PackageShop/PackageShopParams.h"

class PackageShopPageUi;

// The shops that sell packages, a tab for each.
class PackageShopMainUi : public UiCtrlT<PackageShopUiParam> {
public:
    void OpenPageByShopId(ShopProductType shopId);
    static void Open(ShopProductType shopId);    // also when it is open already

    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void ChangeShop(ShopProductType shopId);
    void ShowMarks();

    Ref<TabCtrl> _menu;
    Ref<PackageShopPageUi> _page;
    std::vector<int> _menuIdx;    // the shops in the order of the tabs
    FIELDS_ON(PackageShopMainUi, UiCtrl, _menu, _page)
};
