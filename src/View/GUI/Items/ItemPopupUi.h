#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Items/ItemPanelUi.h"
#include "View/GUI/Items/ItemPopupUiParam.h"

// An item with all that is known of it, and the one that is worn now beside it.
class ItemPopupUi : public UiCtrlT<ItemPopupUiParam, ItemPopupUiResult> {
public:
    int GetRequiredCnt() const { return _rootingRequiredCnt; }    // how many the screen before asked for

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    Ref<ItemPanelUi> _itemPanel, _wornPanel;
    int _rootingRequiredCnt = 0;
    FIELDS_ON(ItemPopupUi, UiCtrl, _itemPanel, _wornPanel)
};
