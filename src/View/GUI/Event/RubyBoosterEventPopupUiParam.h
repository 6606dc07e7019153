#pragma once
#include "Ports/UiParam.h"

struct RubyBoosterEventPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::RubyBoosterEventPopupUi;
    bool isPrivate = false;    // the player's own booster
};
