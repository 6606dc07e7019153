/*
 * Carries the start and end of a maintenance and its explanation to the notice.
 */
#pragma once
#include "Ports/UiParam.h"

struct MaintenanceMsgBoxUiParam : UiParam {
    static constexpr UiId screen = UiId::MaintenenceMsgBoxUi;
    int64_t timeFrom = 0, timeTo = 0;    // milliseconds, the server's
    std::string detailMsg;
};
