#pragma once
#include "View/GUI/Controls/UISmartButton.h"

// A button that says what it costs to press it:
//   _attackBt->Setup(EntranceFeeType::GwarSupply, 3);      _attackBt: button.fee "공격" -> OnClick_Attack
class FeeButton : public UISmartButton {
public:
    void Setup(int feeType, int feeCnt);    // feeType is an EntranceFeeType
    void Setup(std::string_view caption, int feeType, int feeCnt);
    void Setup(std::string_view caption, int feeType, int feeCnt, Color captionColor, Color feeCntColor);

private:
    Ref<UISprite> _feeIcon;
    Ref<UILabel> _feeCnt;
    FIELDS_ON(FeeButton, UISmartButton, _feeIcon, _feeCnt)
};
