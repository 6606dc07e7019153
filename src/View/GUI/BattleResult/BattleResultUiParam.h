#pragma once
#include "Logic/StageId.h"
#include "Ports/UiParam.h"

struct BattleContext;
struct ExitArenaResult;
struct ExitLostTowerResult;
struct ExitStageResult;
struct Item;

// The result of a battle for a stage, in the arena or in the lost tower: one of the three replies is there.
struct BattleResultUiParam : UiParam {
    static constexpr UiId screen = UiId::BattleResultMainUi;

    StageId stageId;
    std::shared_ptr<BattleContext> battleCtx;
    std::shared_ptr<ExitStageResult> netResult;
    std::shared_ptr<ExitArenaResult> arenaExitResult;
    std::shared_ptr<ExitLostTowerResult> lostTowerExitResult;
    std::vector<std::shared_ptr<Item>> disassembled;    // gear that was broken at once, as the player wants it in a streak
};
