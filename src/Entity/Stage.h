#pragma once
#include "Engine/Base/Registry.h"

// How far the player got in one stage.
struct Stage {
    int sheetId = 0;
    int clearCount = 0;
    int clearGrade = 0;    // 0 to 3 stars, the best so far
    int clearPoint = 0;
    int playCountForDailyLimit = 0;
    int64_t lastClearTimeForDailyLimit = 0;    // its day is the one that counts
    int resetCount = 0;                        // how often the player paid for more plays
    FIELDS(Stage, sheetId, clearCount, clearGrade, clearPoint, playCountForDailyLimit, lastClearTimeForDailyLimit, resetCount)
};
using IStage = const Stage;

struct StageListStatus {
    std::vector<std::shared_ptr<Stage>> stages;    // those that were played
    int lastEnteredSheetId = 0;
    FIELDS(StageListStatus, stages, lastEnteredSheetId)
};
