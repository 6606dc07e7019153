/*
 * Lets the player set a count and confirm it. The minus and plus buttons move the slider by one
 * step through MoveSlider, and OK closes the box with whatever GetCnt returns at that moment, so
 * the result carries the count together with the button.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/ShopBoxes.h"

// Asks how many pieces of a stack to sell, and says what they bring.
class SellMsgBoxUiCtrl : public UiCtrlT<SellMsgBoxUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

    void OnChangeSlider();
    void OnClickMinusBt() { MoveSlider(-1); }
    void OnClickPlusBt() { MoveSlider(1); }
    void OnClickOK() { Close(SellMsgBoxUiResult{{ButtonId::Ok}, GetCnt()}); }

private:
    int GetCnt() const;
    void ViewPrice();
    void MoveSlider(int steps);

    Ref<UILabel> _title, _message, _price, _cnt;
    Ref<UISprite> _unit;
    Ref<Object> _sliderGroup;
    Ref<UISlider> _slider;
    float _currValue = 1;
    FIELDS_ON(SellMsgBoxUiCtrl, UiCtrl, _title, _message, _price, _cnt, _unit, _sliderGroup, _slider)
    METHODS(SellMsgBoxUiCtrl, OnChangeSlider, OnClickMinusBt, OnClickPlusBt, OnClickOK)
};
