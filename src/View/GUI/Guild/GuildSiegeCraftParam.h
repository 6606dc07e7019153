#pragma once
#include "Ports/UiParam.h"

struct GuildSiegeCraftParam : UiParam {
    static constexpr UiId screen = UiId::GuildSiegeCraftMainUi;
    int tabIdx = 0;    // 0: what attacks, 1: what defends
};
