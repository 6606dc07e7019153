#pragma once
#include "Ports/UiParam.h"

// Tells the player that his rank in the guild has changed.
struct GuildNobilityLvUpPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildNobilityLvUpPopupUi;
    int nowLv1B = 1;    // counted from 1
};
