/*
 * Ties the check boxes, the rarity list and the OK button to one set of conditions. Each check box
 * handler passes a pointer to its own bool member to Flip, so toggling and redrawing are written
 * once.
 */
#pragma once
#include "Logic/Option/GeneralOption.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Item/ItemSellDisassemblePopupUiParam.h"

// Sells or breaks everything in the bag up to a rarity. It remembers the conditions.
class ItemSellDisassemblePopupUiCtrl : public UiCtrlT<ItemSellDisassemblePopupUiParam> {
public:
    void OnInit() override;
    void OnClose() override;

    void OnClickSelectGradeBt();
    void OnClickGradeBt();
    void OnClickWeaponCheckBt() { Flip(&ItemBulkSellOption::weapon); }
    void OnClickArmourCheckBt() { Flip(&ItemBulkSellOption::Armor); }
    void OnClickAccessoryCheckBt() { Flip(&ItemBulkSellOption::accessory); }
    void OnClickEnhanceCheckBt() { Flip(&ItemBulkSellOption::enhance); }
    void OnClickExclusiveGearCheckBt() { Flip(&ItemBulkSellOption::exclusive); }
    void OnClickOkBt();

private:
    // A further condition needs a bool in ItemBulkSellOption, a handler that is also listed in
    // METHODS, a line in ShowConditions and its test in GetMatchingItems.
    void Flip(bool ItemBulkSellOption::*condition);
    void ShowConditions();
    IItemManager::Items GetMatchingItems() const;

    // A working copy, filled in OnInit and stored in OnClose; until then the saved options keep
    // their old values.
    ItemBulkSellOption _conditions;
    Ref<UILabel> _titleLb, _descLb, _selectRarityBtLb;
    Ref<Object> _rarityListObj, _checkBoxsBtUi;
    Ref<UISmartButton> _weaponCheckBt, _armourCheckBt, _accessoryCheckBt, _enhanceCheckBt, _exclusiveCheckBt;
    FIELDS_ON(ItemSellDisassemblePopupUiCtrl, UiCtrl, _titleLb, _descLb, _selectRarityBtLb, _rarityListObj, _checkBoxsBtUi,
        _weaponCheckBt, _armourCheckBt, _accessoryCheckBt, _enhanceCheckBt, _exclusiveCheckBt)
    METHODS(ItemSellDisassemblePopupUiCtrl, OnClickSelectGradeBt, OnClickGradeBt, OnClickWeaponCheckBt, OnClickArmourCheckBt,
        OnClickAccessoryCheckBt, OnClickEnhanceCheckBt, OnClickExclusiveGearCheckBt, OnClickOkBt)
};
