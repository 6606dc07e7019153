/*
 * Hands the finished daily mission to the notice that announces it.
 */
#pragma once
#include "Entity/Quest.h"
#include "Ports/UiParam.h"

struct DailyMissionPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::DailyMissionPopupUi;
    std::shared_ptr<Quest> quest;    // its reward waits
};
