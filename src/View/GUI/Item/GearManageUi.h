#pragma once
#include "Engine/Ui/UILabel.h"
#include "Ports/IItemManager.h"
#include "Protocol/ItemCommands.h"

// Below a list of items: lets the player choose several and sell them or break them down. The owner hands on what its list and its
// buttons are told, and refreshes when something is gone.
class GearManageUi : public Component {
public:
    using Items = IItemManager::Items;
    using CallbackType = std::function<void()>;

    void Refresh();
    void CancelSelectionMode();
    void ActivateSellUi() { SetMode(RemoveType::SELL); }
    void ActivateBreakUi() { SetMode(RemoveType::BREAK); }
    void SetActiveModeBtGroup(bool isActive) { _modeBtGroup->SetActive(isActive); }
    void SetActiveModeBtGroupInCostume(bool isActive);    // costumes can only be sold
    void SetActiveSellUi(bool isActive);

    void UpdateItemListEntry(Object& target, int index, const Items& items) const;
    bool TrySelectItemListEntry(Object& target, int index, const Items& items);    // false: no mode is on
    void OnItemSelectionChanged();

    void Sell(CallbackType sellCb) { Remove(RemoveType::SELL, std::move(sellCb)); }
    void Break(CallbackType breakCb) { Remove(RemoveType::BREAK, std::move(breakCb)); }

private:
    void SetMode(RemoveType mode);
    void Remove(RemoveType type, CallbackType onDone);

    Ref<Object> _modeBtGroup, _sellModeBt, _breakModeBt, _sellUi, _breakUi;
    Ref<Object> _optionSellBt, _optionBreakBt;    // while nothing is chosen
    Ref<UILabel> _gold;
    RemoveType _mode = RemoveType::NONE;
    Items _selectedItems;
    FIELDS_ON(GearManageUi, Component, _modeBtGroup, _sellModeBt, _breakModeBt, _sellUi, _breakUi, _gold)
    MAYBE(GearManageUi, _optionSellBt, _optionBreakBt)
};
