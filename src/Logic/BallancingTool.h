#pragma once
#include "Framework/Files/Preference.h"

// Measures a stage: a streak that ends after so many battles, whatever came of them. The streak keeps their results.
//   embervale --balance 20
struct BallancingTool {
    static inline bool useTool = false;
    static inline PrefInt battleStreakCnt{"BallancingTool.battleStreakCnt"};

    static bool IsMeasuring() { return useTool && battleStreakCnt.GetValue() > 0; }
    static bool IsTestCompleted();
};
