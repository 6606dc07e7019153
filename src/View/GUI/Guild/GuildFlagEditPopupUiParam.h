#pragma once
#include "Ports/UiParam.h"

#include <vector>

struct GuildFlagEditPopupUiResult : UiResult {
    std::vector<int> badgeUnits;
};

// Lets a leader make his guild's badge. It comes back with the button Ok.
struct GuildFlagEditPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildFlagEditPopupUi;
    using Result = GuildFlagEditPopupUiResult;
    std::vector<int> badgeUnits;
};
