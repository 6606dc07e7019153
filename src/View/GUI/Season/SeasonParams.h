#pragma once
#include "Ports/UiParam.h"

// What the screens of the guild war's season are opened with.

// The guild war's home between its rounds. A main screen; GWarHomeMainUiCtrl::Open asks the server first.
struct GWarHomeMainUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildWarLeagueMainUi;
    bool isSetGuildWarDefenceParty = true;    // false: the player is told that nobody defends him
};

// The player's guild has risen in the league.
struct TierUpParam : UiParam {
    static constexpr UiId screen = UiId::TierUpPopUpUi;
    int newTier = 0;
};

// What each tier of the league is given at the end of this month's season.
struct GuildwarSeasonRewardPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildWarSeasonRewardPopupUi;
};
