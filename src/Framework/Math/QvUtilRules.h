#pragma once
#include "Framework/Math/Random.h"

#include <cstdint>
#include <vector>

// Arithmetic of the game's rules. Rates are whole numbers in percent or in ten-thousandths; results are cut toward zero.
namespace QvUtil {
    constexpr int SafePercent(int val, int max) { return int(int64_t(val) * 100 / max); }
    constexpr int SafePertth(int val, int max) { return int(int64_t(val) * 10000 / max); }
    constexpr int64_t SafePertth(int64_t val, int64_t max) { return val * 10000 / max; }
    constexpr int SafePercentMul(int oldVal, int percent) { return int(int64_t(oldVal) * percent / 100); }
    constexpr int64_t SafePercentMul(int64_t oldVal, int percent) { return oldVal * percent / 100; }
    constexpr int SafePertthMul(int oldVal, int pertth) { return int(int64_t(oldVal) * pertth / 10000); }
    constexpr int64_t SafePertthMul(int64_t oldVal, int pertth) { return oldVal * pertth / 10000; }

    // A skill's area type in the low byte, which actors it takes in above.
    constexpr int EncodeAreaFlags(int areaType, int actorIncType) { return areaType + actorIncType * 256; }
    constexpr void DecodeAreaFlags(int areaFlags, int& areaType, int& actorIncType)
    {
        areaType = areaFlags & 255;
        actorIncType = areaFlags >> 8 & 15;
    }

    // When each of the three weekly dungeons is open: 0 Sunday to 6 Saturday. On Sunday all are, and the first is shown.
    constexpr int WeeklyDungeonDaysForTab[3][3] = {{0, 1, 4}, {0, 2, 5}, {0, 3, 6}};
    int GetWeeklyDungeonTabIdxForDay(int dayOfWeek);
    bool IsWeeklyDungeonOpen(int openingDay, int dayOfWeek);    // a dungeon is known by the first of its days in the week

    inline int NextRandomInt(int maxVal) { return Random::Below(maxVal); }
    // The table holds running sums of weights. Which entry does a dice below the total hit?
    int BinarySearchEx(const std::vector<int>& accumTable, int diceVal);
}
