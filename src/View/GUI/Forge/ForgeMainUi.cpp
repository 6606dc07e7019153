/*
 * Runs the forge's tabs for one item and loads the page that belongs to the tab shown. InitMainTab
 * picks a table of tabs by the item's type, the tab control reports changes to OnTab, and OnTab
 * loads or disables pages and hands them their item. The item lives in _uiParam, while _jewel is
 * kept apart for the page that cuts jewels. OnRefresh brings titles, red marks and locks up to
 * date, but waits while a page is at work.
 */
#include "View/GUI/Forge/ForgeMainUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/DashboardModification.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgePageUi.h"
#include "View/GUI/Forge/ForgeRecipe.h"
#include "View/GUI/Help/HelpPopupUi.h"

COMPONENT(ForgeMainUi)

struct ForgeMainUi::Tab {
    // The text is a toast for a locked tab; it stays empty where isOpen can't fail.
    std::string_view title, page, lockedText;
    bool (*isOpen)(IItem&);
    bool (*hasNews)(IItem&);
};
static bool Always(IItem&) { return true; }
static bool Never(IItem&) { return false; }
// Opens the last tab for gear: rarity 2 keeps it locked, 3 unlocks it.
static bool IsPrecious(IItem& item) { return ItemDB::Get().GetDef(item.itemId).rarity >= 3; }

static constexpr size_t recipeTab = 1;    // what it is called depends on the piece
// The order matters: recipeTab and mainTabIdx are positions in this table, and
// SelectJewelToLapidary counts on the jewel page being last.
const ForgeMainUi::Tab ForgeMainUi::gearTabs[] = {
    {"강화", "ItemEnhancePageUi", "", Always, ItemUtil::HasEnhanceable},
    {"제련", "ItemEvolvePageUi", "", Always, ItemUtil::CanTurnInto},
    {"옵션변경", "ItemOptionPageUi", "대장간_옵션변경_에러", ItemUtil::HasOptionChange, Never},
    {"보석각인", "ItemCarvePageUi", "대장간_보석각인_에러", ItemUtil::HasJewelSlots, ItemUtil::ExistBetterCarvableJewel},
    {"합성", "ItemCombinePageUi", "대장간_합성_에러", ItemUtil::IsCombinable, ItemUtil::HasCombinable},
    {"보석세공", "ItemLapidaryPageUi", "대장간_보석각인_에러", IsPrecious, Never},
};
const ForgeMainUi::Tab ForgeMainUi::jewelTabs[] = {{"보석세공", "ItemLapidaryPageUi", "", Always, Never}};

std::optional<DashboardModification> ForgeMainUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("대장간"), .layout = DashboardLayoutType::Inventory, .backFrameType = DashboardOpacity::SemiAlpha};
}

void ForgeMainUi::OnTest()
{
    SetUiParam(ForgeMainUiParam{.item = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(110405), 0, true)});
}

void ForgeMainUi::OnInit()
{
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
    InitMainTab();
}

void ForgeMainUi::ReInit(int tabIdx)
{
    // Pages are closed before they are destroyed, and both happen before the tabs are built again,
    // so no page lives on with the old item.
    for (const Ref<UiCtrl>& page : _cm.GetAllLoadedPanels())
        page->Close();
    _cm.DestroyAll();
    if (tabIdx >= 0)
        _uiParam->mainTabIdx = tabIdx;
    InitMainTab();
}

// Neither rebuilds the tabs nor touches _jewel, so the new item has to be of the same type; for
// another type ReInit is needed.
void ForgeMainUi::SetItem(std::shared_ptr<IItem> item)
{
    _uiParam->item = std::move(item);
    SetNeedRefresh();
}

// ---- Tabs ----

void ForgeMainUi::InitMainTab()
{
    const std::shared_ptr<IItem>& item = _uiParam->item;
    // Without an item the type is None, and no tab is made.
    const ItemType type = item ? ItemDB::GetItemType(item->itemId) : ItemType::None;
    _jewel = type == ItemType::Jewel ? item : nullptr;
    _tabs.clear();
    if (type == ItemType::Gear)
        for (const Tab& tab : gearTabs)
            _tabs.push_back(&tab);
    if (type == ItemType::Jewel)
        _tabs = {&jewelTabs[0]};

    mainTabCtrl->Clear();
    for (int i = 0; i < int(_tabs.size()); i++) {
        const Tab& tab = *_tabs[size_t(i)];
        // Index 1 exists for gear alone, as a jewel has a single tab, so a recipe is asked for
        // just with gear.
        const std::string title = i == int(recipeTab) ? ForgeRecipe::Of(*item).GetTitle() : Tr(tab.title);
        mainTabCtrl->Setup(i, title, tab.isOpen(*item) ? TabState::Disable : TabState::Lock,
            [this](int idx, TabState state) { OnTab(idx, state); });
    }
    // An index beyond the tabs falls back to the first: 4 is kept for gear with its six tabs but
    // becomes 0 for a jewel.
    mainTabCtrl->Show(_uiParam->mainTabIdx < int(_tabs.size()) ? _uiParam->mainTabIdx : 0);
    SetNeedRefresh();
}

void ForgeMainUi::OnTab(int idx, TabState state)
{
    const Tab& tab = *_tabs[size_t(idx)];
    if (state == TabState::Lock)
        return talk::Toast(Tr(tab.lockedText), 1, true);
    SetNeedRefresh();    // a jewel in a socket opens a tab that is locked otherwise
    // The tab that is left comes through here as well, and its page is disabled rather than
    // destroyed.
    if (state != TabState::Enable)
        return _cm.Disable(tab.page);
    GuiManager::Get().HideInstantError();    // of a tab that was closed
    const Ref<ForgePageUi> page = _cm.LoadPanel<ForgePageUi>(tab.page, Format("GUI/Forge/{0}", tab.page));
    if (!page)
        return;
    // The other pages work on the forge's item, this one on a jewel: the one handed over in _jewel
    // or, without it, the one the page already has.
    if (tab.page != "ItemLapidaryPageUi")
        page->SetItem(_uiParam->item, *this);
    else
        page->SetItem(_jewel ? _jewel : page->GetItem(), *this);    // it keeps the one that the player chose there
}

// Not while a page is at work: the tabs would give away the result before it is shown.
void ForgeMainUi::OnRefresh(int /*flags*/)
{
    // Each panel loaded here must be a ForgePageUi, or the cast throws. A refresh skipped now is
    // made up for, as the page asks for another when its work ends.
    if (std::ranges::any_of(
            _cm.GetAllLoadedPanels(), [](const Ref<UiCtrl>& page) { return dynamic_cast<ForgePageUi&>(*page).IsWorking(); }))
        return;
    if (_tabs.size() > recipeTab)    // the piece may have turned into another
        mainTabCtrl->buttons[recipeTab].button->SetText(ForgeRecipe::Of(*_uiParam->item).GetTitle());
    for (int i = 0; i < int(_tabs.size()); i++) {
        const Tab& tab = *_tabs[size_t(i)];
        // The tab shown stays enabled even if its isOpen no longer holds; the others are locked or
        // unlocked anew.
        const bool isShown = i == mainTabCtrl->GetCurrIdx();
        mainTabCtrl->buttons[size_t(i)].button->ShowRedMark(tab.hasNews(*_uiParam->item));
        mainTabCtrl->SetState(i, isShown ? TabState::Enable : tab.isOpen(*_uiParam->item) ? TabState::Disable : TabState::Lock);
    }
}

void ForgeMainUi::SelectJewelToLapidary(std::shared_ptr<IItem> jewel)
{
    // Must be set before Show, which leads to OnTab, where it is read. The last tab is index 5 for
    // gear and 0 for a jewel.
    _jewel = std::move(jewel);
    mainTabCtrl->Show(int(_tabs.size()) - 1);
}

void ForgeMainUi::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::Gear); }
