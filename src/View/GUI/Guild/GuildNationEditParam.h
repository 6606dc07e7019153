#pragma once
#include "Ports/UiParam.h"

struct GuildNationEditResult : UiResult {
    int nationCode = 0;
};

// Lets a leader say which nation his guild fights for. The choice comes back with the button Ok.
struct GuildNationEditParam : UiParam {
    static constexpr UiId screen = UiId::GuildNationalEditPopupUi;
    using Result = GuildNationEditResult;
    int _nationCode = 0;    // chosen before
};
