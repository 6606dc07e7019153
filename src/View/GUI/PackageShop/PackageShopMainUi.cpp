/*
 * Runs the package shop screen: its tabs come from the configured menu indexes, and one shared
 * page shows the chosen shop. A change of shop goes through the tab control, whose callback calls
 * ChangeShop, so tab and page stay together. ChangeShop fills the page first, then asks for the
 * product icons and brings the marks on the tabs up to date. A position in _menuIdx is also the
 * number of the tab.
 */
#include "View/GUI/PackageShop/PackageShopMainUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Logic/Option/PopupStatus.h"
#include "Logic/Player/GameUtil.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/PackageShop/PackageShopPageUi.h"

#include <algorithm>

COMPONENT(PackageShopMainUi)

static ShopProductType GetShop(int menuIdx) { return ShopProductType(GameUtil::PackageShopMenuIndex2ShopId(menuIdx)); }

std::optional<DashboardModification> PackageShopMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("패키지"), .layout = DashboardLayoutType::Inventory};
}

void PackageShopMainUi::Open(ShopProductType shopId)
{
    const Ref<UiCtrl> screen = GuiManager::Get().LoadMainUi(PackageShopUiParam{.shopId = shopId}, UiPush::Push);
    // A fresh screen may have shown this tab in OnInit already; then OpenPageByShopId finds it
    // current and does nothing.
    if (auto* shop = dynamic_cast<PackageShopMainUi*>(screen.Get()))
        shop->OpenPageByShopId(shopId);
}

void PackageShopMainUi::OnInit()
{
    PopupStatus::Get().IncreaseConditionCount(PopupConditionType::PACKAGE_SHOP);
    PopupStatus::Get().Save();
    const MiscDB& misc = MiscDB::Get();
    _menuIdx = misc.packageShopMainMenuIndex();
    // Cut to the shortest of the three lists, so that one index fits them all: 8 indexes, 7 names
    // and 6 buttons give 6 tabs.
    _menuIdx.resize(std::min({_menuIdx.size(), misc.packageShopMainMenuName().size(), _menu->buttons.size()}));
    _menu->Clear();
    for (size_t i = 0; i < _menuIdx.size(); i++)
        if (_menuIdx[i] >= 0 && size_t(_menuIdx[i]) < _menu->buttons.size())
            _menu->Setup(int(i), Tr(misc.packageShopMainMenuName()[i]), TabState::Enable, [this](int tab, TabState state) {
                if (state == TabState::Enable)
                    ChangeShop(GetShop(_menuIdx.at(size_t(tab))));
            });
    // A negative default turns into a huge size_t, so it fails the check below and tab 0 shows.
    const auto first = size_t(misc.packageShopDefaultIndex());
    if (_uiParam->shopId != ShopProductType::None)
        OpenPageByShopId(_uiParam->shopId);
    else if (!_menuIdx.empty())
        _menu->Show(first < _menuIdx.size() ? int(first) : 0);
}

void PackageShopMainUi::OpenPageByShopId(ShopProductType shopId)
{
    Require(shopId >= ShopProductType::Package_Premium && shopId <= ShopProductType::Package_Costume, "Unhandled ShopId: {0}",
        shopId);
    const int menuIdx = GameUtil::ShopId2PackageShopMenuIndex(int(shopId));
    const auto tab = std::ranges::find(_menuIdx, menuIdx);
    // A shop without a tab is passed over, and the current tab is left as it is.
    if (tab != _menuIdx.end() && tab - _menuIdx.begin() != _menu->GetCurrIdx())
        _menu->Show(int(tab - _menuIdx.begin()));
}

void PackageShopMainUi::ChangeShop(ShopProductType shopId)
{
    _page->UpdatePageData(shopId);
    // The answer keeps the shop it was asked for, though the page may show another by then.
    IPackageShopManager::Get().RequestProductIcons(shopId, IfOpen([this, shopId] {
        IPackageShopManager::Get().SaveNewProductViewTime(shopId);    // he looks at it already
        ShowMarks();
        _page->SetNeedRefresh();
    }));
    ShowMarks();
}

void PackageShopMainUi::ShowMarks()
{
    const IPackageShopManager& shops = IPackageShopManager::Get();
    for (size_t i = 0; i < _menuIdx.size(); i++) {
        const ShopProductType shop = GetShop(_menuIdx[i]);
        _menu->buttons[i].button->ShowRedMark(shops.HasNew_SideMenuButton(shop));
        // Red wins: a shop with both news and a bonus shows no green mark.
        _menu->buttons[i].button->ShowGreenMark(!shops.HasNew_SideMenuButton(shop) && shops.HasBonusShop(shop));
    }
}
