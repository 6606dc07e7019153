/*
 * Declares the popup for a currency exchange, with two matching sets of widgets, one for each side
 * of the trade.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Common/PriceUnitType.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/ChargingPopUpUiParam.h"

// Offers to change one currency into another.
class ChargingPopUpUiCtrl : public UiCtrlT<ChargingPopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    // The units ending in 1 are written out, for goods that have no icon sprite.
    Ref<UILabel> _title, _message, _usage, _usageLimit, _srcUnit1, _srcCount, _destUnit1, _destCount, _btLabel;
    Ref<UISprite> _srcUnit, _destUnit;
    FIELDS_ON(ChargingPopUpUiCtrl, UiCtrl, _title, _message, _usage, _usageLimit, _srcUnit, _srcUnit1, _srcCount, _destUnit,
        _destUnit1, _destCount, _btLabel)
};
