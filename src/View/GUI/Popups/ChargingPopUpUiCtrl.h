#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Common/PriceUnitType.h"
#include "View/GUI/Base/UiCtrl.h"

struct ChargingPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::ChargingPopUpUi;
    std::string title, message, buttonLabel, usage;    // an empty usage is not shown
    int dayCount = 0, dayCountLimit = 0;               // how often today; none with 0 and 0
    // What is given, and what is got for it. A unit without an icon is written out.
    struct Goods {
        int count = 0;
        PriceUnitType type = PriceUnitType::Unknown;
        std::string unit;
    } src, dest;
};

// Offers to change one currency into another.
class ChargingPopUpUiCtrl : public UiCtrlT<ChargingPopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _title, _message, _usage, _usageLimit, _srcUnit1, _srcCount, _destUnit1, _destCount, _btLabel;
    Ref<UISprite> _srcUnit, _destUnit;
    FIELDS_ON(ChargingPopUpUiCtrl, UiCtrl, _title, _message, _usage, _usageLimit, _srcUnit, _srcUnit1, _srcCount, _destUnit,
        _destUnit1, _destCount, _btLabel)
};
