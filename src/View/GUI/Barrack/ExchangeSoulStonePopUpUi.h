/*
 * Holds the state of the stone exchange popup: one count, and the widgets that mirror it. The
 * minus, plus, multiply and slider handlers may ask for a number out of range, since Choose brings
 * it back between 0 and GetMax().
 */
#pragma once
#include "Engine/Ui/UISlider.h"
#include "View/GUI/Barrack/ExchangeSoulStonePopUpUiParam.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Turns universal soul stones into those of one hero, as many as its next star still lacks.
class ExchangeSoulStonePopUpUi : public UiCtrlT<ExchangeSoulStonePopUpUiParam> {
public:
    void OnChangeSlider();
    void OnClickMinusButton() { Choose(_count - 1); }
    void OnClickPlusButton() { Choose(_count + 1); }
    void OnClickMultiplyButton() { Choose(GetMax()); }
    void OnClickExchangeButton();

    void OnTest() override;
    void OnInit() override;

private:
    int GetMax() const;
    void Choose(int count);

    Ref<RewardEntryUiCtrl> _srcEntry, _destEntry;
    Ref<UILabel> _countLb, _stoneCountLb, _multiplyBtLb;
    Ref<UIProgressBar> _soulStoneCountPb;
    Ref<UISlider> _exchangeCountSlider;
    Ref<UISmartButton> _exchangeBt;
    // Set by Choose alone; this is the amount the exchange button sends.
    int _count = 0;
    // True only while Choose moves the slider, so OnChangeSlider can tell it from the player's
    // hand.
    bool _isSettingSlider = false;    // by code
    FIELDS_ON(ExchangeSoulStonePopUpUi, UiCtrl, _srcEntry, _destEntry, _countLb, _stoneCountLb, _multiplyBtLb, _soulStoneCountPb,
        _exchangeCountSlider, _exchangeBt)
    METHODS(ExchangeSoulStonePopUpUi, OnChangeSlider, OnClickMinusButton, OnClickPlusButton, OnClickMultiplyButton,
        OnClickExchangeButton)
};
