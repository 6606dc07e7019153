#pragma once
#include "Entity/Character.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Item/GearManageUi.h"
#include "View/GUI/Item/InvenSortMenuUiCtrl.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

struct ItemSortOP;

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
    void ChangeSorting(const std::function<void(ItemSortOP& first)>& change);

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _itemListView;
    Ref<InvenSortMenuUiCtrl> _sortMenuUiCtrl;
    Ref<UISmartButton> _autoEquipBt;
    Ref<Object> _emptyLb;
    Ref<GearManageUi> _gearManageUi;
    std::shared_ptr<ICharacter> _hero;
    ItemType _viewItemType = ItemType::Gear;
    IItemManager::Items _items;
    FIELDS_ON(HeroGearPanelUi, UiCtrl, _tabCtrl, _itemListView, _sortMenuUiCtrl, _autoEquipBt, _emptyLb, _gearManageUi)
    METHODS(HeroGearPanelUi, OnClickAutoBt, OnClickSellModeBt, OnClickBreakModeBt, OnClickSelectionSellBt,
        OnClickSelectionBreakBt, OnClickSelectionModeCancelBt)
};
