/*
 * Asks how many pieces of a stack to sell and shows the total price. The slider runs from 0 to 1,
 * and GetCnt turns it into a count from 1 to the stack.
 */
#include "View/GUI/Item/SellMsgBoxUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Common/RewardNames.h"

#include <algorithm>
#include <cmath>

COMPONENT(SellMsgBoxUiCtrl)

void SellMsgBoxUiCtrl::OnTest()
{
    SetUiParam(SellMsgBoxUiParam{.message = Tr("판매경고_확인"), .unit = PriceUnitType::Gold, .price = 300, .stack = 3});
}

void SellMsgBoxUiCtrl::OnInit()
{
    _title->SetText(_uiParam->title.empty() ? Tr("아이템_판매") : _uiParam->title);
    _message->SetText(_uiParam->message);
    _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(_uiParam->unit));
    _sliderGroup->SetActive(_uiParam->stack > 1);
    _currValue = 1;
    _slider->SetValue(1);
    ViewPrice();
}

int SellMsgBoxUiCtrl::GetCnt() const
{
    // With a stack of 3, 0 gives 1, 0.5 gives 2 and 1 gives 3. With a stack of 2, 0.5 rounds to 0
    // and gives 1.
    return int(std::nearbyint(_currValue * float(std::max(_uiParam->stack - 1, 0)))) + 1;    // halves to the even number
}

void SellMsgBoxUiCtrl::ViewPrice()
{
    _price->SetText(I18N::Number(int64_t(GetCnt()) * _uiParam->price));
    _cnt->SetText(std::to_string(GetCnt()));
}

void SellMsgBoxUiCtrl::OnChangeSlider()
{
    if (_slider->GetValue() == _currValue)
        return;
    _currValue = _slider->GetValue();
    ViewPrice();
}

void SellMsgBoxUiCtrl::MoveSlider(int steps)
{
    const int last = _uiParam->stack - 1;
    if (last < 1)
        return QvDebug::Error(Format("stackValue should be over 1 (_stackValue : {0})", _uiParam->stack));
    // One step is one piece: with a stack of 5 it moves by 0.25.
    _slider->SetValue(std::clamp(_slider->GetValue() + float(steps) / float(last), 0.0f, 1.0f));
}
