/*
 * Lookups in two tables of rules: the days of the weekly dungeons and the running sums of weights.
 */
#include "Framework/Math/QvUtilRules.h"

#include "Framework/Log/ExceptionUtil.h"

#include <algorithm>

int QvUtil::GetWeeklyDungeonTabIdxForDay(int dayOfWeek)
{
    for (int tab = 0; tab < 3; tab++)
        if (std::ranges::find(WeeklyDungeonDaysForTab[tab], dayOfWeek) != std::end(WeeklyDungeonDaysForTab[tab]))
            return tab;
    ExceptionUtil::Throw("Invalid dayOfWeek:{0}", dayOfWeek);
}

bool QvUtil::IsWeeklyDungeonOpen(int openingDay, int dayOfWeek)
{
    // Tested first, because the tab lookup throws for -1.
    constexpr int never = -1;
    return openingDay != never
        && std::ranges::count(WeeklyDungeonDaysForTab[GetWeeklyDungeonTabIdxForDay(openingDay)], dayOfWeek) > 0;
}

int QvUtil::BinarySearchEx(const std::vector<int>& accumTable, int diceVal)
{
    // With sums 10 and 40, a dice of 10 already hits entry 1. A dice equal to the total would run
    // past the end, so lower_bound keeps it at entry 1.
    const bool isTotal = !accumTable.empty() && diceVal == accumTable.back();
    const auto hit = isTotal ? std::ranges::lower_bound(accumTable, diceVal) : std::ranges::upper_bound(accumTable, diceVal);
    return int(hit - accumTable.begin());
}
