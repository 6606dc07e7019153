#pragma once
#include "View/GUI/Controls/UISmartButton.h"

// A button that says what it costs to press it:
//   _attackBt->Setup(EntranceFeeType::GwarSupply, 3);      _attackBt: button.fee "공격" -> OnClick_Attack
class FeeButton : public UISmartButton {
public:
    void Setup(int feeType, int feeCnt);    // feeType is an EntranceFeeType

private:
    Ref<UISprite> _feeIcon;
    Ref<UILabel> _feeCnt;
    FIELDS_ON(FeeButton, UISmartButton, _feeIcon, _feeCnt)
};
