#pragma once
#include "Ports/IItemManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/CombineParams.h"

// The gear that may be combined, or that goes with the piece that was chosen.
class ItemSelectPopupUi : public UiCtrlT<ItemSelectPopupUiParam> {
public:
    // The main piece may be worn, the one that is used up never.
    static IItemManager::Items FindGear(const ItemSelectPopupUiParam& param);

    void OnTest() override;
    void OnInit() override;
    void OnClickConfirm();

private:
    void ShowList();

    Ref<UIListView> _itemListView;
    Ref<Object> _warningNoItem;
    Ref<UISmartButton> _selectBt;
    IItemManager::Items _gearItems;
    int _selectedGearItemIdx = -1;
    FIELDS_ON(ItemSelectPopupUi, UiCtrl, _itemListView, _warningNoItem, _selectBt)
    METHODS(ItemSelectPopupUi, OnClickConfirm)
};
