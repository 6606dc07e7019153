#pragma once
#include "Ports/UiParam.h"

struct BattleContext;
struct EndWorldRaidResult;

// How a fight against the boss of a world raid ended.
struct RaidResultMainUiParam : UiParam {
    static constexpr UiId screen = UiId::RaidResultUi;

    std::shared_ptr<BattleContext> battleCtx;
    std::shared_ptr<EndWorldRaidResult> netResult;
};
