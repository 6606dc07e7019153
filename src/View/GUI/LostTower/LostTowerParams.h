#pragma once
#include "DB/BattleVocabulary.h"
#include "DB/LostTowerDB.h"
#include "Ports/UiParam.h"
#include "Protocol/LostTowerCommands.h"

// Which of a floor's three parties the player wants to fight. "Cancel": none.
struct LostTowerBattleDifficultySelectionUiResult : UiResult {
    StageDifficultyType Difficulty{};
};
struct LostTowerBattleDifficultySelectionUiParam : UiParam {
    static constexpr UiId screen = UiId::LostTowerBattleDifficultySelectionUi;
    using Result = LostTowerBattleDifficultySelectionUiResult;
    std::vector<LostTowerEnemy> Enemies;    // by difficulty
    LostTowerFloorAction NextFloorAction = LostTowerFloorAction::None;
};

// One of those parties, hero by hero.
struct LostTowerPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::LostTowerPopupUi;
    LostTowerEnemy _enemy;
};

struct LostTowerSlateSelectionUiParam : UiParam {
    static constexpr UiId screen = UiId::LostTowerSlateSelectionUi;
};
struct LostTowerTreasureSelectionUiParam : UiParam {
    static constexpr UiId screen = UiId::LostTowerTreasureSelectionUi;
};

struct LostTowerRankingMainUiParam : UiParam {
    static constexpr UiId screen = UiId::LostTowerRankingMainUi;
    GetLostTowerRankingResult rankingResult;
};
