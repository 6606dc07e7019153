#pragma once
#include "Ports/UiParam.h"

// The bag. Open it with a push.
struct InvenMainUiParam : UiParam {
    static constexpr UiId screen = UiId::InvenMainUi;
    int mainTabIdx = 0;    // 0 gear, 1 jewels, 2 materials, 3 soul stones, 4 consumables, 5 the catalogue, 6 costumes
};
