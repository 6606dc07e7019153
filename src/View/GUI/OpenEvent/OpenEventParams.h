#pragma once
#include "Ports/UiParam.h"

// The event that greets new players: its missions, its treasure boxes, and the reward for how much of it is done.
struct OpenEventMainUiParam : UiParam {
    static constexpr UiId screen = UiId::OpenEventMainUi;
};

struct OpenEventFinalRewardUiParam : UiParam {
    static constexpr UiId screen = UiId::OpenEventFinalRewardUi;
};

// What the treasure box gives that was selected in IOpenEventsManager.
struct OpenEventRewardUiParam : UiParam {
    static constexpr UiId screen = UiId::OpenEventRewardUi;
};
