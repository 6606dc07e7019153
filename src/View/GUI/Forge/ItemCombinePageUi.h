#pragma once
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/CombineParams.h"
#include "View/GUI/Forge/ForgePageUi.h"
#include "View/GUI/Forge/ItemCombineResultUi.h"

struct GearItemDef;

// One piece of gear that another may turn into.
class ExclusiveGearEntryUi : public Component {
public:
    void UpdateWith(const GearItemDef& gearItemDef);

private:
    Ref<ItemEntryUiCtrl> _itemEntryUi;
    Ref<UILabel> _gearName, _skillDesc;
    FIELDS_ON(ExclusiveGearEntryUi, Component, _itemEntryUi, _gearName, _skillDesc)
};

// Makes an exclusive piece out of two finished ones. The second is used up, also when it fails; gems buy further attempts.
class ItemCombinePageUi : public ForgePageUi {
public:
    void OnClickBaseItemSlot() { SelectItem(CombineItemSlotType::Main); }
    void OnClickSubItemSlot() { SelectItem(CombineItemSlotType::Sub); }
    void OnClickCombineBt();

protected:
    void OnItemSet() override;
    void ShowItem() override;

private:
    void SelectItem(CombineItemSlotType slot);
    void Combine();
    void OnCombined(const std::shared_ptr<Item>& before);
    void ShowSuccess();
    void ShowFailure();

    Ref<ItemEntryUiCtrl> _subItemUi;
    Ref<Object> _basePlusMark, _subPlusMark;
    Ref<UIListView> _itemListView;
    Ref<UILabel> _goldLb;
    Ref<UISmartButton> _combineBt;
    Ref<ItemCombineResultUi> _itemCombineResultUi;
    std::shared_ptr<IItem> _subItem;
    int _retryCnt = 0;    // attempts that have failed
    FIELDS_ON(ItemCombinePageUi, ForgePageUi, _subItemUi, _basePlusMark, _subPlusMark, _itemListView, _goldLb, _combineBt,
        _itemCombineResultUi)
    METHODS(ItemCombinePageUi, OnClickBaseItemSlot, OnClickSubItemSlot, OnClickCombineBt)
};
