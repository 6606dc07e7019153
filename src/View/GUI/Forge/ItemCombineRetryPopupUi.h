#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Forge/CombineParams.h"

// Says what another attempt costs, and how many are left.
class ItemCombineRetryPopupUi : public UiCtrlT<ItemCombineRetryPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnClickRetryBt();

private:
    Ref<UILabel> _remainingCntLb, _priceLb;
    FIELDS_ON(ItemCombineRetryPopupUi, UiCtrl, _remainingCntLb, _priceLb)
    METHODS(ItemCombineRetryPopupUi, OnClickRetryBt)
};
