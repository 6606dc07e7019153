/*
 * Names the attendance book's screen; opening it takes no arguments.
 */
#pragma once
#include "Ports/UiParam.h"

struct DailyAttentionBookUiParam : UiParam {
    static constexpr UiId screen = UiId::DailyAttentionBookUi;
};
