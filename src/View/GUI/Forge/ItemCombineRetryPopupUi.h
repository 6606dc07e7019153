#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Forge/CombineParams.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// The combination has failed. Gems buy another attempt.
class ItemCombineRetryPopupUi : public UiCtrlT<ItemCombineRetryPopupUiParam, ItemCombineRetryPopupUiResult> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnClickRetryBt();

private:
    Ref<ItemEntryUiCtrl> _failResultItemUi;
    Ref<UILabel> _failInfoLb, _remainingCntLb, _priceLb;
    FIELDS_ON(ItemCombineRetryPopupUi, UiCtrl, _failResultItemUi, _failInfoLb, _remainingCntLb, _priceLb)
    METHODS(ItemCombineRetryPopupUi, OnClickRetryBt)
};
