/*
 * Lists the player's items by main tab and class, and leads from there to item popups, the forge,
 * and selling or breaking down. Tabs and menus only store a choice and ask for a refresh;
 * OnRefresh then leaves any selection mode, fetches the sorted items if the list flag is set, and
 * updates the size label. Each main tab keeps its own class and sorting. A touch on an entry goes
 * to GearManageUi first and opens a popup only if no mode is on.
 */
#include "View/GUI/Item/InvenMainUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/Battle/BattleNames.h"
#include "Ports/DashboardModification.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Forge/ForgeMainUiParam.h"
#include "View/GUI/Item/CostumeItemPopupUiParam.h"
#include "View/GUI/Item/ItemSellDisassemblePopupUiParam.h"

COMPONENT(InvenMainUi)

struct InvenMainUi::MainTab {
    // Number of the tab in its control, and also the place of its class in _battleTypes and of its
    // sorting in _itemSortOptionsForMainTab.
    int index;
    std::string_view title;
    // None stands for the catalogue, which is a panel of its own and hides the bag.
    ItemType type;
    // Whether the class tabs are shown.
    bool hasClasses;
    // Must not be empty, because ChangeSorting alters the first step.
    std::vector<ItemSortOP> sorting;
};
// Indexes run from 0 to 6 and have to fit the seven places of _battleTypes. Tabs are looked up by
// index and the result is used unchecked, so an index without a row here must not become the main
// tab.
const InvenMainUi::MainTab InvenMainUi::mainTabs[] = {
    {0, "장비", ItemType::Gear, true, {{ItemSortType::Power}}},
    {1, "보석", ItemType::Jewel, false, {{ItemSortType::Rarity}, {ItemSortType::JewelSlotType, true}}},
    {2, "재료", ItemType::Material, false, {{ItemSortType::Rarity}}},
    {3, "용병조각", ItemType::Soulstone, true, {{ItemSortType::BirthGrade}}},
    {4, "소모품", ItemType::Stock, false, {{ItemSortType::Rarity}}},
    {5, "장비_도감", ItemType::None, false, {{ItemSortType::Power}}},
    {6, "착용타입_코스튬", ItemType::Costume, true, {{ItemSortType::Rarity}}},
};

// The place in this table is the index in the sort menu: captions are built from it in this order,
// and the chosen index is looked up in it again.
static constexpr std::pair<std::string_view, ItemSortType> sortTypes[] = {{"전투력", ItemSortType::Power},
    {"등급", ItemSortType::Rarity}, {"이름", ItemSortType::Name}, {"장비옵션_공격력", ItemSortType::Atk},
    {"장비옵션_방어력", ItemSortType::Def}, {"장비옵션_생명력", ItemSortType::Hp}};

std::optional<DashboardModification> InvenMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("가방"), .layout = DashboardLayoutType::Inventory};
}

// ---- Tabs and sorting. They only ask for a refresh, so that several changes make one. ----

void InvenMainUi::OnInit()
{
    _battleTypes.fill(0);
    SetUpTabs();
    SetUpSortMenu();
    SetNeedRefresh();
}

void InvenMainUi::SetUpTabs()
{
    itemFilterCtrl->Clear();
    // Sized by _battleTypes, so both have a place for each tab.
    _itemSortOptionsForMainTab.assign(_battleTypes.size(), ItemSortOption());
    for (const MainTab& tab : mainTabs) {
        _itemSortOptionsForMainTab[size_t(tab.index)].SetSortActions(tab.sorting);
        itemFilterCtrl->Setup(tab.index, Tr(tab.title), TabState::Disable, [this](int idx, TabState state) {
            // Callbacks carry the new state of a tab; only the one that is switched on changes the
            // page.
            if (state == TabState::Enable)
                ChangeMainTab(idx);
        });
    }
    battleFilterCtrl->Clear();
    for (int i = 0; i <= int(BattleType::Supporter); i++)
        battleFilterCtrl->Setup(i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(BattleType(i)), TabState::Disable,
            [this](int idx, TabState state) {
                if (state == TabState::Enable)
                    ChangeBattleType(idx);
            });
    battleFilterCtrl->Show(0);
    // Comes last, since ChangeMainTab uses the class tabs set up above.
    itemFilterCtrl->Show(_uiParam->mainTabIdx);
}

void InvenMainUi::ChangeMainTab(int idx)
{
    // Set before the class tabs are shown below, because ChangeBattleType stores its index under
    // _mainTab. Otherwise the class of the new tab would overwrite that of the tab just left.
    _mainTab = idx;
    const MainTab& tab = *std::ranges::find(mainTabs, idx, &MainTab::index);
    const bool isCatalogue = tab.type == ItemType::None;
    _bagGo->SetActive(!isCatalogue);
    // The page is asked to refresh on each visit.
    if (isCatalogue)
        _ctrlMgr.LoadPanel("CatalogPage", "GUI/Forge/ItemCatalogPageUi")->SetNeedRefresh();
    else
        _ctrlMgr.Disable("CatalogPage");
    _battleFilterDetailView->SetActive(tab.hasClasses);
    // All main tabs share one row of class tabs, so it is set to what this tab had. If class 2 was
    // chosen for gear and then jewels were opened, coming back to gear shows class 2 again.
    battleFilterCtrl->Show(_battleTypes[size_t(idx)]);
    SetNeedRefresh(REFRESH_FLAG_UPDATE_LIST);
}

void InvenMainUi::ChangeBattleType(int idx)
{
    _battleTypes[size_t(_mainTab)] = idx;
    SetNeedRefresh(REFRESH_FLAG_UPDATE_LIST);
}

void InvenMainUi::SetUpSortMenu()
{
    std::vector<std::string> captions;
    for (const auto& [caption, type] : sortTypes)
        captions.push_back(Tr(caption));
    _sortMenuUiCtrl->SetSortTypeCaptions(captions);
    _sortMenuUiCtrl->_bAllowBaseButton = true;    // beside the menu: by power
    _sortMenuUiCtrl->SetSortTypeIdx(0);
    _sortMenuUiCtrl->SetSortDirIdx(1);
    // The same order again changes nothing: what is marked for sale stays so.
    _sortMenuUiCtrl->onSortMenuTypeChanged = [this](int idx) {
        // A touch beside the menu arrives as -1 and becomes 0, the first row: sorting by power.
        idx = std::max(idx, 0);
        if (idx == _sortMenuUiCtrl->GetSortTypeIdx())
            return;
        _sortMenuUiCtrl->SetSortTypeIdx(idx);
        ChangeSorting([idx](ItemSortOP& first) { first.sortType = sortTypes[idx].second; });
    };
    _sortMenuUiCtrl->onSortMenuDirChanged = [this](int idx) {
        if (idx == _sortMenuUiCtrl->GetSortDirIdx())
            return;
        _sortMenuUiCtrl->SetSortDirIdx(idx);
        // Index 0 is the upward arrow and sorts ascending, 1 sorts descending.
        ChangeSorting([idx](ItemSortOP& first) { first.ascending = idx == 0; });
    };
}

// Changes only the first sorting step of the current tab. Later steps stay and still order items
// that are equal in the first. The work is done on a copy, which is then set back.
void InvenMainUi::ChangeSorting(const std::function<void(ItemSortOP& first)>& change)
{
    ItemSortOption& option = _itemSortOptionsForMainTab[size_t(_mainTab)];
    std::vector<ItemSortOP> steps = option.ops();
    change(steps.front());
    option.SetSortActions(steps);
    SetNeedRefresh();
}

// ---- The list ----

void InvenMainUi::OnRefresh(int flags)
{
    // Must come first. It clears the choice before entries are drawn with their marks, and it
    // switches the mode buttons on, which UpdateInvenSize then hides again for tabs without them.
    _gearManageUi->Refresh();
    if (flags & REFRESH_FLAG_UPDATE_LIST)
        UpdateItemUis();
    UpdateInvenSize();
}

void InvenMainUi::UpdateItemUis()
{
    const MainTab& tab = *std::ranges::find(mainTabs, _mainTab, &MainTab::index);
    const int battleType = _battleTypes[size_t(_mainTab)];
    // Class 0 is the tab for all and is replaced by the manager's own value for that.
    _items = IItemManager::Get().GetItemsSorted(tab.type, true, battleType == 0 ? IItemManager::allBattleTypes : battleType,
        ItemWearType::All, &_itemSortOptionsForMainTab[size_t(_mainTab)]);
    _sortMenuUiCtrl->SetActive(tab.type == ItemType::Gear);
    _emptyGo->SetActive(_items.empty());
    // Both callbacks index into _items, so the view has to be set up again whenever that list is
    // replaced.
    _itemListView->Init(
        int(_items.size()), [this](Object& entry, int index) { _gearManageUi->UpdateItemListEntry(entry, index, _items); }, {},
        [this](Object& entry, int index) { OnClickItemListEntry(entry, index); }, true);
}

void InvenMainUi::UpdateInvenSize()
{
    const IItemManager& manager = IItemManager::Get();
    const ItemType type = std::ranges::find(mainTabs, _mainTab, &MainTab::index)->type;
    // Kinds without a size of their own get 0, which hides the label below.
    const int size = type == ItemType::Gear ? manager.GetGearInventorySize()
        : type == ItemType::Jewel           ? manager.GetJewelInventorySize()
        : type == ItemType::Costume         ? manager.GetCostumeInventorySize()
                                            : 0;
    // Modes for selling and breaking are offered for gear and jewels only.
    _gearManageUi->SetActiveModeBtGroup(type == ItemType::Gear || type == ItemType::Jewel);
    _invenSizeGo->SetActive(size > 0);
    _invenSize->SetText(Format("{0} / {1}", _items.size(), size));
}

// ---- What can be done with an item ----

void InvenMainUi::OnClickItemListEntry(Object& target, int index)
{
    // While a mode is on, the touch chooses or drops the item and no popup opens.
    if (_gearManageUi->TrySelectItemListEntry(target, index, _items))
        return;
    const std::shared_ptr<Item>& item = _items[size_t(index)];
    // Runs with the popup's result. Going to the forge takes along the tab and item from that
    // result; the bag is asked to refresh in either case, as the item may have changed.
    const auto then = [this](const ItemPopupUiResult& result) {
        if (result.act == ItemPopupAct::Forge)
            GoTo(ForgeMainUiParam{.mainTabIdx = result.forgeTab, .item = result.item});
        SetNeedRefresh();
    };
    if (ItemDB::GetItemType(item->itemId) == ItemType::Costume)
        Open(CostumeItemPopupUiParam{.item = item, .usage = ItemPopupUsage::ForInven}, then);
    else
        Open(ItemPopupUiParam{.item = item, .usage = ItemPopupUsage::ForInven}, then);
}

void InvenMainUi::OnClickSelectionSellBt()
{
    // Called after the reply to the removal. The refresh also ends the sell mode.
    _gearManageUi->Sell([this] { SetNeedRefresh(); });
}
void InvenMainUi::OnClickSelectionBreakBt()
{
    _gearManageUi->Break([this] { SetNeedRefresh(); });
}

// Works on the kind of the current main tab, independent of what is chosen in the list.
void InvenMainUi::OpenBulkPopup(RemoveType type)
{
    const ItemType itemType = std::ranges::find(mainTabs, _mainTab, &MainTab::index)->type;
    Open(ItemSellDisassemblePopupUiParam{._removeType = type, ._itemType = itemType},
        [this](const UiResult&) { SetNeedRefresh(); });
}
