#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Item/ItemPanelUi.h"
#include "View/GUI/Item/ItemPopupUiParam.h"

// An item with all that is known of it, and the one that is worn now beside it.
class ItemPopupUi : public UiCtrlT<ItemPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    Ref<ItemPanelUi> _itemPanel, _wornPanel;
    FIELDS_ON(ItemPopupUi, UiCtrl, _itemPanel, _wornPanel)
};
