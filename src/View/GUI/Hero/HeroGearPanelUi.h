#pragma once
#include "Net/Entity/Character.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Items/GearManageUi.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

class UIPopupList;

// A piece that the hero could wear, and how much stronger it would make him.
class GearChoiceUi : public Component {
public:
    void ShowCompPower(const Item& item, const Item* worn);    // costumes have none

private:
    Ref<ItemEntryUiCtrl> _entry;
    Ref<UILabel> _compPower;
    FIELDS_ON(GearChoiceUi, Component, _entry, _compPower)
};

// What the player has for this hero: gear and costumes that nobody wears. One button puts on the best, others sell or break down
// what isn't needed.
class HeroGearPanelUi : public UiCtrl {
public:
    std::function<void(const std::shared_ptr<Item>& item)> cbClickedItemSlot;

    void Init(std::shared_ptr<ICharacter> hero, ItemType type = ItemType::Gear);
    void ShowType(ItemType type);

    void OnClickAutoBt();
    void OnClickSortDirBt();
    void OnClickSellModeBt();
    void OnClickBreakModeBt();
    void OnClickSelectionSellBt();
    void OnClickSelectionBreakBt();
    void OnClickSelectionModeCancelBt() { SetNeedRefresh(); }

    void OnInit() override;
    void OnClose() override;
    void OnEnableUI() override { CheckEquipmentsAll(); }
    void OnRefresh(int flags) override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    void CheckEquipmentsAll() const;
    void ListenToMarks(bool isListening);
    void UpdateList();
    IItemManager::Items CollectItems() const;
    std::shared_ptr<Item> FindWorn(ItemWearType slot) const;
    void SortBy(size_t typeIdx, bool isAscending);

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _itemListView;
    Ref<UIPopupList> _sortMenu;
    Ref<UISmartButton> _autoEquipBt, _sortDirBt;
    Ref<Object> _emptyLb;
    Ref<GearManageUi> _gearManageUi;
    std::shared_ptr<ICharacter> _hero;
    ItemType _viewItemType = ItemType::Gear;
    IItemManager::Items _items;
    FIELDS_ON(HeroGearPanelUi, UiCtrl, _tabCtrl, _itemListView, _sortMenu, _autoEquipBt, _sortDirBt, _emptyLb, _gearManageUi)
    METHODS(HeroGearPanelUi, OnClickAutoBt, OnClickSortDirBt, OnClickSellModeBt, OnClickBreakModeBt, OnClickSelectionSellBt,
        OnClickSelectionBreakBt, OnClickSelectionModeCancelBt)
};
