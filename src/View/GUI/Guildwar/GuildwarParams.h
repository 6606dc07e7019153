#pragma once
#include "DB/BattleVocabulary.h"
#include "Ports/UiParam.h"

struct BattleContext;
struct ExitGuildwarSpotBattleResult;
struct GuildwarBattleCtx;
struct GuildwarSpotData;
struct GuildwarSpotDef;
struct GuildwarSpotDetailData;

// What the screens of the guild war are opened with.

struct GuildwarSpotCmdUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarSpotCmdUi;
    int srcTileX = 0, srcTileY = 0;      // where the player stands
    int destTileX = 0, destTileY = 0;    // the spot

    static inline double lastPressCloseTime = 0;    // of the press that closed it: that one chooses no other spot
};

// All that the server tells of a spot, for the screens of its details and of its garrison.
struct GuildwarSpotDetailUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarSpotDetailUi;    // or GuildwarSpotDetailUiForSpecial
    const GuildwarSpotDef* spotDef = nullptr;
    std::shared_ptr<GuildwarSpotData> spotData;
    std::shared_ptr<GuildwarSpotDetailData> detailData;
    bool monster = false, potalQuest = false;
};
struct GuildwarGarrisonUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarGarrisonUi;
    const GuildwarSpotDef* spotDef = nullptr;
    std::shared_ptr<GuildwarSpotData> spotData;
    std::shared_ptr<GuildwarSpotDetailData> detailData;
};

// A siege weapon against a spot, or a wall for it.
struct GwarSiegeItemPopupParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarSiegeItemPopupUi;
    enum class Type { None, Catapult, Wall };
    Type catapultType{};
    std::shared_ptr<GuildwarSpotData> spotData;
};

struct GwarTechTreeUiParam : UiParam {
    static constexpr UiId screen = UiId::GwarTechMainUi;
};

struct GuildwarMainUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildwarMainUi;
};

// Both sides of a battle for a spot, for a moment.
struct GwarBattleReadyUiParam : UiParam {
    static constexpr UiId screen = UiId::GwarBattleReadyUi;
    std::shared_ptr<GuildwarBattleCtx> guildwarCtx;
};

// After a battle for a spot. A main screen.
struct GwarBattleResultUiParam : UiParam {
    static constexpr UiId screen = UiId::GwarBattleResultMainUi;
    VictoryType victoryType{};
    std::shared_ptr<BattleContext> battleCtx;
    std::shared_ptr<GuildwarBattleCtx> guildwarCtx;
    std::shared_ptr<ExitGuildwarSpotBattleResult> netResult;    // null: others decided it meanwhile
};
