#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/StageId.h"
#include "Ports/UiParam.h"

// What the popups before a battle are opened with. OpenReadyPopup chooses the one for a stage.

struct BattleReadyPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::BattleReadyPopupUi;
    StageId stageId = StageId::Invalid;
    bool doBattleStreak = false;    // goes on with battles that repeat by themselves
};

// Special and boss dungeons: a lobby with several levels.
struct SDBattleReadyPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::SDBattleReadyPopupUi;
    StageType stageType = StageType::Special;
    int _specialLobbyId = -1;
    int _level = -1;    // the place of the stage that is chosen first; -1: as last time
};
struct BossBattleReadyPopupUiParam : SDBattleReadyPopupUiParam {
    static constexpr UiId screen = UiId::BossBattleReadyPopupUi;
    explicit BossBattleReadyPopupUiParam(int lobbyId = -1)
    {
        stageType = StageType::Boss;
        _specialLobbyId = lobbyId;
    }
};

struct WDBattleReadyPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::WDBattleReadyPopupUi;
    int _mainTabIdx = -1;
    StageId stageId = StageId::Invalid;
};
