#pragma once
#include "Entity/WorldRaid.h"
#include "Ports/UiParam.h"

// What the boss of a raid can do.
struct GuildRaidBossInfoPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildRaidBossInfoPopupUi;
    int _bossId = -1, _stageId = -1;
};

// What the places in the raid's rankings earn.
struct RaidRewardPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::RaidRewardBossPopupUi;
    std::vector<WorldRaidRewardInfo> rewardInfos;
};
