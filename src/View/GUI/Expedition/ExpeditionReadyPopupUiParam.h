#pragma once
#include "Ports/UiParam.h"

struct ExpeditionReadyPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ExpeditionReadyPopupUi;
    int starPoint = 0;    // the stars of the campaign: they open the places
};
