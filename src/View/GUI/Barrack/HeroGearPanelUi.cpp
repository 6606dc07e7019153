/*
 * Lists the gear or costumes a hero can put on, with sorting, automatic equipping, selling and
 * breaking down. Init sets the hero and two tabs; the open tab decides the item type, and
 * UpdateList collects the items and rebuilds the list from them. A sorting change is written to
 * the shared inventory option and then asks for a refresh. Clicks on an entry go to the manage UI
 * first, and to the panel's owner only if that doesn't take them.
 */
#include "View/GUI/Barrack/HeroGearPanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/InventoryOption.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Barrack/EquipFlows.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(GearChoiceUi)
COMPONENT(HeroGearPanelUi)

static constexpr std::pair<std::string_view, ItemSortType> sortings[] = {{"전투력", ItemSortType::Power},
    {"등급", ItemSortType::Rarity}, {"이름", ItemSortType::Name}, {"장비옵션_공격력", ItemSortType::Atk},
    {"장비옵션_방어력", ItemSortType::Def}, {"장비옵션_생명력", ItemSortType::Hp}};

// ---- A piece ----

void GearChoiceUi::ShowCompPower(const Item& item, const Item* worn)
{
    // Costumes have no comparison to show.
    _compPower->SetActive(ItemDB::GetItemType(item.itemId) == ItemType::Gear);
    // With nothing worn in that slot, the item's whole power counts as the gain.
    _compPower->SetText(UiUtil::MakeCompString(ItemUtil::GetTotalPower(item) - (worn ? ItemUtil::GetTotalPower(*worn) : 0)));
}

// ---- The panel ----

void HeroGearPanelUi::OnInit()
{
    std::vector<std::string> captions;
    // Captions keep the order of the table, so an index from the menu is also an index into
    // `sortings`.
    for (const auto& [caption, type] : sortings)
        captions.push_back(Tr(caption));
    _sortMenuUiCtrl->SetSortTypeCaptions(std::move(captions));
    _sortMenuUiCtrl->_bAllowBaseButton = true;
    _sortMenuUiCtrl->onSortMenuTypeChanged = [this](int idx) {
        // A negative index, when nothing is chosen, falls back to the first sorting.
        const size_t type = size_t(std::max(idx, 0));
        ChangeSorting([type](ItemSortOP& first) { first.sortType = sortings[type].second; });
    };
    _sortMenuUiCtrl->onSortMenuDirChanged = [this](int idx) {
        // Index 0 is ascending and 1 is descending, the same coding ChangeSorting uses to set the
        // menu.
        ChangeSorting([idx](ItemSortOP& first) { first.ascending = idx < 1; });
    };
    // Each opening starts with the strongest first, whatever was chosen before.
    ChangeSorting([](ItemSortOP& first) { first = {ItemSortType::Power, false}; });
}

// Every list of gear follows the first step.
void HeroGearPanelUi::ChangeSorting(const std::function<void(ItemSortOP& first)>& change)
{
    ItemSortOption& option = InventoryOption::Get().equipItemSortOption;
    // Works on a copy and hands it back as a whole. Only the first step changes, and the list must
    // have one.
    std::vector<ItemSortOP> steps = option.ops();
    change(steps.front());
    option.SetSortActions(steps);
    // Turns the sort type back into its place in the menu: Rarity gives 1. A type used here has to
    // be in the table.
    const auto shown = std::ranges::find(sortings, steps.front().sortType, &std::pair<std::string_view, ItemSortType>::second);
    _sortMenuUiCtrl->SetSortTypeIdx(int(shown - std::begin(sortings)));
    _sortMenuUiCtrl->SetSortDirIdx(steps.front().ascending ? 0 : 1);
    SetNeedRefresh();
}

void HeroGearPanelUi::Init(std::shared_ptr<ICharacter> hero, ItemType type)
{
    // The hero comes first, since a tab's callback runs UpdateList, which reads him.
    _hero = std::move(hero);
    _tabCtrl->Clear();
    static constexpr std::tuple<std::string_view, std::string_view, ItemType> tabs[] = {
        {"장비", "Tab_Gear", ItemType::Gear}, {"착용타입_코스튬", "Tab_Costume", ItemType::Costume}};
    for (int i = 0; i < int(std::size(tabs)); i++) {
        const auto& [title, buttonId, shownType] = tabs[i];
        _tabCtrl->Setup(
            i, Tr(title), TabState::Enable,
            [this, shown = shownType](int, TabState state) {
                // The callback is told of other states too; only the tab that becomes enabled may
                // change the list.
                if (state != TabState::Enable)
                    return;
                _viewItemType = shown;
                UpdateList();
            },
            {}, buttonId);
    }
    ShowType(type);
    // Needs the tab buttons made above.
    ListenToMarks(true);
}

void HeroGearPanelUi::ShowType(ItemType type) { _tabCtrl->Show(type == ItemType::Costume ? 1 : 0); }

void HeroGearPanelUi::OnClose() { ListenToMarks(false); }

void HeroGearPanelUi::OnRefresh(int)
{
    if (!_hero)
        return;
    UpdateList();
    CheckEquipmentsAll();
}

// ---- The list ----

std::shared_ptr<Item> HeroGearPanelUi::FindWorn(ItemWearType slot) const
{
    // A slot beyond the end of the list and an item number of 0 both mean that nothing is worn
    // there.
    const size_t index = size_t(slot);
    const int64_t itemNo = index < _hero->equipItems.size() ? _hero->equipItems[index] : 0;
    return itemNo ? IItemManager::Get().FindItem(itemNo) : nullptr;
}

IItemManager::Items HeroGearPanelUi::CollectItems() const
{
    const IItemManager& items = IItemManager::Get();
    if (_viewItemType == ItemType::Gear)
        return items.GetItemsSorted(ItemType::Gear, true, int(_hero->charDefCache()->battle));
    IItemManager::Items costumes = items.GetItemsSorted(ItemType::Costume, true);
    // Costumes belong to a hero at every rarity, so his id is brought down to its lowest-rarity
    // form before comparing. Items without a costume definition are dropped.
    std::erase_if(costumes, [baseCharId = CharacterDB::CharIdToMinRarityCharId(_hero->charId)](const auto& item) {
        const CostumeItemDef* const def = CostumeItemDB::Get().FindDef(item->itemId);
        return !def || def->baseCharId != baseCharId;
    });
    return costumes;
}

void HeroGearPanelUi::UpdateList()
{
    // Kept as a member because the list's callbacks come back later with a bare index into it.
    _items = CollectItems();
    const bool isGear = _viewItemType == ItemType::Gear;
    _gearManageUi->Refresh();
    _itemListView->Init(
        int(_items.size()),
        [this](Object& entry, int index) {
            const Item& item = *_items[size_t(index)];
            _gearManageUi->UpdateItemListEntry(entry, index, _items);
            // Each entry is measured against what is worn in its own slot, not against one fixed
            // piece.
            layouts::FindPart<GearChoiceUi>(entry)->ShowCompPower(item, FindWorn(ItemDB::Get().GetDef(item.itemId).wear).get());
        },
        {},
        [this](Object& entry, int index) {
            // While the manage UI is picking items, a click selects the entry there and must not
            // open it as well.
            if (!_gearManageUi->TrySelectItemListEntry(entry, index, _items) && cbClickedItemSlot)
                cbClickedItemSlot(_items[size_t(index)]);
        },
        true);
    _emptyLb->SetActive(_items.empty());
    if (isGear)
        _gearManageUi->SetActiveModeBtGroup(!_items.empty());
    else
        _gearManageUi->SetActiveModeBtGroupInCostume(!_items.empty());
    // Also brings the button back after a sell or break mode has hidden it.
    _autoEquipBt->SetActive(isGear && !_items.empty());
    _sortMenuUiCtrl->SetActive(isGear);
}

// ---- The best for every slot ----

void HeroGearPanelUi::OnClickAutoBt()
{
    IItemManager::Items best;
    // Counts through the wear types, so those from Helmet to Ring must stay next to each other in
    // the enum.
    for (int i = int(ItemWearType::Helmet); i <= int(ItemWearType::Ring); i++) {
        const auto worn = FindWorn(ItemWearType(i));
        // The worn piece sets the mark to beat. With 500 worn and 480, 620 and 700 in the list,
        // 620 and then 700 take the lead. The comparison is strict, so an equal piece never
        // replaces the worn one.
        int power = worn ? ItemUtil::GetTotalPower(*worn) : 0;
        std::shared_ptr<Item> candidate;
        for (const auto& item : _items)
            if (ItemDB::Get().GetDef(item->itemId).wear == ItemWearType(i) && ItemUtil::GetTotalPower(*item) > power) {
                candidate = item;
                power = ItemUtil::GetTotalPower(*item);
            }
        // Slots without something stronger are left out, and what is worn there stays.
        if (candidate)
            best.push_back(candidate);
    }
    if (best.empty())
        return talk::Toast(Tr("자동장착할_장비가_없습니다"));
    UiUtil::ChangeGear(_hero, best, true, IfOpen([this] { SetNeedRefresh(); }));
}

// ---- Selling and breaking down ----

void HeroGearPanelUi::OnClickSellModeBt()
{
    _gearManageUi->ActivateSellUi();
    // Equipping is out of the way while items are picked; the next UpdateList decides about the
    // button again.
    _autoEquipBt->SetActive(false);
}

void HeroGearPanelUi::OnClickBreakModeBt()
{
    _gearManageUi->ActivateBreakUi();
    _autoEquipBt->SetActive(false);
}

void HeroGearPanelUi::OnClickSelectionSellBt()
{
    _gearManageUi->Sell([this] { SetNeedRefresh(); });
}

void HeroGearPanelUi::OnClickSelectionBreakBt()
{
    _gearManageUi->Break([this] { SetNeedRefresh(); });
}

// ---- News and tutorials ----

void HeroGearPanelUi::CheckEquipmentsAll() const
{
    if (!_hero)
        return;
    ICharRedMarkManager::Get().ExecuteCommand(_hero->charId, CharRedMarkCommandType::Gear);
    ICharRedMarkManager::Get().ExecuteCommand(_hero->charId, CharRedMarkCommandType::Costume);
}

void HeroGearPanelUi::ListenToMarks(bool isListening)
{
    if (!_hero)
        return;
    // Same order as the tabs in Init, because the index also picks the button.
    constexpr RedMarkIndex marks[] = {RedMarkIndex::char_gear, RedMarkIndex::char_costume};    // by tab
    for (size_t i = 0; i < std::size(marks); i++) {
        UISmartButton& button = *_tabCtrl->buttons.at(i).button;
        // Adding and removing must name the same hero, mark and button, so both run through this
        // one loop.
        isListening ? ICharRedMarkManager::Get().AddRedMarkListener(_hero->charId, marks[i], button)
                    : ICharRedMarkManager::Get().RemoveRedMarkListener(_hero->charId, marks[i], button);
    }
}

bool HeroGearPanelUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // Anything but a search for a known item id is left to the base class.
    const auto itemId = param.findType == ButtonFindType::ItemId ? ParseInt(param.id) : std::nullopt;
    const ItemDef* const def = itemId ? ItemDB::Get().FindDef(int(*itemId)) : nullptr;
    if (!def)
        return UiCtrl::FindButtonForTutorial(param);
    // Copies of an item may differ in level: normally the one at level 0 is wanted, with the trick
    // the one at the level its evolution requires.
    const int lv = ITutorialManager::Get().HasTrick(TutorialTrickType::FindItemMaxLv) ? def->evoleRequireLv : 0;
    const auto found = std::ranges::find_if(_items, [&](const auto& item) { return item->itemId == def->id && item->lv == lv; });
    if (found == _items.end())
        return UiCtrl::FindButtonForTutorial(param);
    const int index = int(found - _items.begin());
    // Focus moves before the entry is fetched, so the list is already at that index.
    if (param.doFocus)
        _itemListView->SetFocusIndex(index);
    const Ref<Object> entry = _itemListView->GetListEntry(index);
    if (entry)
        param.SetResult(*entry);
    // False when the list has no entry for the index, in which case no result has been set.
    return bool(entry);
}
