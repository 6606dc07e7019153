#include "View/GUI/Shop/ShopMainUiCtrl.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "View/GUI/Shop/ShopProductPageUiCtrl.h"

#include <algorithm>

COMPONENT(ShopMainUiCtrl)

using enum ShopProductType;
static constexpr ShopProductType menuShops[] = {Stock, Gem, Gold, Guild, Mileage};

// The shops of guild, arena and tower share a page.
static int FindMenu(ShopProductType shopId)
{
    if (shopId == Arena || shopId == LostTower)
        shopId = Guild;
    const auto found = std::ranges::find(menuShops, shopId);
    return found == std::end(menuShops) ? 0 : int(found - menuShops);
}

void ShopMainUiCtrl::OnInit()
{
    const std::vector<int>& menus = MiscDB::Inst().shopMainMenuIndex();
    const std::vector<std::string>& names = MiscDB::Inst().shopMainMenuName();
    _menu->Clear();
    for (size_t i = 0; i < std::min(menus.size(), names.size()); i++)
        if (!names[i].empty() && menus[i] < int(std::size(menuShops)))
            _menu->Setup(int(i), Tr(names[i]), TabState::Enable, [this, shop = menuShops[menus[i]]](int, TabState state) {
                if (state == TabState::Enable)
                    _page->ShowShop(shop);
            });
    OpenPageByShopId(_uiParam->shopId);
}

std::optional<DashboardModification> ShopMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("상점"), .layout = DashboardLayoutType::Inventory};
}

void ShopMainUiCtrl::OpenPageByShopId(ShopProductType shopId)
{
    const std::vector<int>& menus = MiscDB::Inst().shopMainMenuIndex();
    const auto tab = std::ranges::find(menus, FindMenu(shopId));
    if (tab != menus.end())
        _menu->Show(int(tab - menus.begin()));
    if (shopId == Arena || shopId == LostTower)
        _page->ChangeTab(shopId);
}
