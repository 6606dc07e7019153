#pragma once
#include "Logic/Common/PriceUnitType.h"
#include "Ports/UiParam.h"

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
