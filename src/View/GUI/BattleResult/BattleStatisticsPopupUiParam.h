#pragma once
#include "Ports/UiParam.h"

struct BattleContext;

// With enemies it is UiId::BattleStatisticsPopupUi2.
struct BattleStatisticsPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::BattleStatisticsPopupUi;
    std::shared_ptr<BattleContext> battleCtx;
};
