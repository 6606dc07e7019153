#pragma once
#include "Ports/UiParam.h"

// The attendance board with the rewards for days in all.
struct AttentionUiParam : UiParam {
    static constexpr UiId screen = UiId::AttentionUi;
};

// Explains the rewards of attendance.
struct AttentionEffectUiParam : UiParam {
    static constexpr UiId screen = UiId::AttentionEffectUi;
};
