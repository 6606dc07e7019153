#pragma once
#include "Entity/DefaultResult.h"
#include "Entity/Reward.h"
#include "Entity/ValueChange.h"

// What became of a stage after a battle, a sweep or a reset of its daily count.
struct StageResultBase : DefaultResult {
    int clearCount = 0, clearGrade = 0, clearPoint = 0;
    int playCountForDailyLimit = 0;
    int64_t lastClearTimeForDailyLimit = 0;
    int resetCount = 0;
    FIELDS_ON(StageResultBase, DefaultResult, clearCount, clearGrade, clearPoint, playCountForDailyLimit,
        lastClearTimeForDailyLimit, resetCount)
};

struct ExitStageResult : StageResultBase {
    int nowClearGrade = 0;                                          // of this battle
    std::optional<IntChangeOldNow> newClearGrade, newClearPoint;    // there is a new best
    std::vector<Reward> firstClearRewards, newGradeRewards, defaultRewards, monsterRewards, specialRewards;
    FIELDS_ON(ExitStageResult, StageResultBase, nowClearGrade, newClearGrade, newClearPoint, firstClearRewards, newGradeRewards,
        defaultRewards, monsterRewards, specialRewards)
};

// Several battles at once. Lists of lists have an entry for each.
struct SweepStageResult : StageResultBase {
    using RewardLists = std::vector<std::vector<Reward>>;
    std::vector<Reward> additionalRewards;
    std::vector<Reward> extRewards;    // for the sweep as a whole
    RewardLists defaultRewards;        // once the reply is handled, those of monsters and abilities, too
    RewardLists monsterRewards, specialRewards, AbilityRewards;
    FIELDS_ON(SweepStageResult, StageResultBase, additionalRewards, extRewards, defaultRewards, monsterRewards, specialRewards,
        AbilityRewards)
};
