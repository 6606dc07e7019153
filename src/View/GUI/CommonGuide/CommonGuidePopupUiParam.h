/*
 * Tells the guide popup which guide to open, the battle one by default.
 */
#pragma once
#include "Ports/UiParam.h"

struct CommonGuidePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::CommonGuideUI;
    enum CommonGuide { GuildWar_League, GuildWar_Battle };    // titles of AdviceGuideDB
    CommonGuide guideType = GuildWar_Battle;
};
