#pragma once
#include "DB/BattleVocabulary.h"
#include "Ports/UiParam.h"

struct BattleContext;
struct ExitGuildwarSpotBattleResult;
struct GuildwarBattleCtx;

// What the screens of the guild war are opened with.

struct GuildwarSpotCmdUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarSpotCmdUi;
    int srcTileX = 0, srcTileY = 0;      // where the player stands
    int destTileX = 0, destTileY = 0;    // the spot

    static inline double lastPressCloseTime = 0;    // of the press that closed it: that one chooses no other spot
};

struct GuildwarMainUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarMainUi;
};

// After a battle for a spot. A main screen.
struct GwarBattleResultUiParam : UiParam {
    static constexpr UiId screen = UiId::GwarBattleResultMainUi;
    VictoryType victoryType{};
    std::shared_ptr<BattleContext> battleCtx;
    std::shared_ptr<GuildwarBattleCtx> guildwarCtx;
    std::shared_ptr<ExitGuildwarSpotBattleResult> netResult;    // none: others decided it meanwhile
};
