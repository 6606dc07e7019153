/*
 * Runs a screen of shop tabs. A configured list gives each tab a menu number, and the row of that
 * number in one table holds the shop to open, the test for its event mark and the test for its red
 * mark. Choosing a tab shows one of two pages: mileage has its own, and the other shops share the
 * second. Red marks are drawn again after a page opens, when the shared page asks for it, and once
 * a second.
 */
#include "View/GUI/Shop/ShopMainUiCtrl.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShopBonusEventsManager.h"
#include "View/GUI/Shop/ShopPackagePageUiCtrl.h"
#include "View/GUI/Shop/ShopProductPageUiCtrl.h"
#include "View/Util/ShopSale.h"

#include <algorithm>

COMPONENT(ShopMainUiCtrl)

using enum ShopProductType;

static IShopBonusEventsManager& Bonuses() { return IShopBonusEventsManager::Get(); }
static IShopRedMarkManager& Marks() { return IShopRedMarkManager::Get(); }

// By ShopMenuIndex: the shop that the page begins with, whether an event makes it worth a look, and its red mark.
static constexpr struct {
    ShopProductType shop;
    bool (*hasBonus)();
    bool (*hasRedMark)();
} menus[] = {
    {Stock, [] { return false; }, [] { return Marks().HasRedMark(Stock); }},
    {Gem, [] { return Bonuses().HasRubyBonusEvent(); }, [] { return Marks().HasSidebarRedMark(Gem); }},
    {Gold, [] { return Bonuses().HasGoldBonusEvent(); }, [] { return Marks().HasSidebarRedMark(Gold); }},
    {Guild, [] { return false; }, [] { return Marks().HasRedMark_Contents(); }},
    {Mileage, [] { return Bonuses().HasMileageBonusEvent(); }, [] { return false; }},
};

// The shops of guild, arena and tower share a page.
static int FindMenu(ShopProductType shopId)
{
    // Arena and LostTower are looked up as Guild, so all three give 3, the position of the Guild
    // row. That position is compared with the configured menu numbers, so moving a row in the
    // table changes what the tabs open.
    const ShopProductType first = shopId == Arena || shopId == LostTower ? Guild : shopId;
    const auto found = std::ranges::find(menus, first, [](const auto& menu) { return menu.shop; });
    Require(found != std::end(menus), "Unhandled ShopId: {0}", shopId);
    return int(found - menus);
}

std::optional<DashboardModification> ShopMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("상점"), .layout = DashboardLayoutType::Inventory};
}

void ShopMainUiCtrl::OnInit()
{
    const std::vector<std::string>& names = MiscDB::Get().shopMainMenuName();
    menuIdx = MiscDB::Get().shopMainMenuIndex();
    // Cut to the shortest of the three lists, so that an index below menuIdx.size() is also valid
    // for names and buttons. With 5 indices, 4 names and 6 buttons, 4 tabs are left.
    menuIdx.resize(std::min({menuIdx.size(), names.size(), _menu->buttons.size()}));
    _menu->Clear();
    for (size_t i = 0; i < _eventMarks.size(); i++) {
        // The marks may outnumber the tabs, so the size test has to come before names and menuIdx
        // are read. The cast turns a negative menu number into a huge one, which then fails the
        // range test too.
        const bool isShown = i < menuIdx.size() && !names[i].empty() && size_t(menuIdx[i]) < std::size(menus);
        _eventMarks[i]->SetActive(
            isShown && (menus[menuIdx[i]].hasBonus() || GameViewUtil::IsShopSaleEventTime(ShopMenuIndex(menuIdx[i]))));
        if (isShown)
            _menu->Setup(int(i), Tr(names[i]), TabState::Disable, [this, shop = menus[menuIdx[i]].shop](int, TabState state) {
                if (state == TabState::Enable)
                    ShowPage(shop);
            });
    }
    _page->onUpdateRedMark = [this] { ShowRedMarks(); };
    // The tabs need their callbacks by now, since a page opens from there. A shop named by the
    // caller goes before the first tab.
    if (_uiParam->shopId != None)
        OpenPageByShopId(_uiParam->shopId);
    else if (!menuIdx.empty())
        _menu->ChangeTab(0);
    ShowRedMarks();
}

void ShopMainUiCtrl::OnClose()
{
    // Undoes what OnInit set, as the callback holds a pointer to this screen.
    _page->onUpdateRedMark = {};
    Marks().CheckShopRedMark();    // other screens point to the shop
}

// ---- Pages ----

void ShopMainUiCtrl::OpenPageByShopId(ShopProductType shopId)
{
    // The position of the match is the tab. With menuIdx {2, 0, 1}, Gem is menu 1 and so tab 2.
    // Without a match the tab stays as it is.
    const auto tab = std::ranges::find(menuIdx, FindMenu(shopId));
    if (tab != menuIdx.end())
        _menu->ChangeTab(int(tab - menuIdx.begin()));
    // The tab's own callback shows Guild, so the choice among Guild, Arena and LostTower has to
    // follow the tab change.
    if (FindMenu(shopId) == FindMenu(Guild))
        _page->ChangeTab(shopId);
}

// Who has looked at a bonus is not pointed to it again before tomorrow.
static void HideBonusMark(ShopProductType shop)
{
    GeneralOption& option = GeneralOption::Get();
    // A day is added first and the time of day dropped after it: 15:30 on the 7th gives the start
    // of the 8th, by the client's clock.
    const int64_t tomorrow =
        ClockManager::LocalDateTimeToTimestamp((ClockManager::Get().clientDateTime() + TimeSpanConst::OneDay).GetDate());
    if (shop == Gem && Bonuses().HasRubyBonusEvent())
        option.shopGemTabTime = tomorrow;
    else if (shop == Gold && Bonuses().HasGoldBonusEvent())
        option.shopGoldTabTime = tomorrow;
    else
        return;
    option.Save();
}

void ShopMainUiCtrl::ShowPage(ShopProductType shop)
{
    const bool isForMileage = shop == Mileage;
    _page->SetActive(!isForMileage);
    _packagePage->SetActive(isForMileage);
    if (isForMileage)
        _packagePage->ShowShop(shop);
    else
        _page->ShowShop(shop);
    // Stored before the redraw, so that the marks are asked for with the new time already in the
    // options.
    HideBonusMark(shop);
    ShowRedMarks();
}

// ---- Marks ----

void ShopMainUiCtrl::ShowRedMarks()
{
    for (size_t i = 0; i < menuIdx.size(); i++)
        if (size_t(menuIdx[i]) < std::size(menus))
            _menu->buttons[i].button->ShowRedMark(menus[menuIdx[i]].hasRedMark());
}

void ShopMainUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        ShowRedMarks();
}
