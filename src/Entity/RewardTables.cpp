/*
 * Turns an event's calendar start, duration and repeat interval into the times of its current and
 * next round. The other answers all build on GetStartTime.
 */
#include "Entity/RewardTables.h"

#include "Framework/Time/ClockManager.h"

#include <limits>

namespace {
    constexpr int64_t never = std::numeric_limits<int64_t>::max();
}

int64_t QVDateTime::convertToTimeStamp() const
{
    return ClockManager::LocalDateTimeToTimestamp(DateTime::Of(year, month, day, hour, minute, second));
}

int64_t EventInfo::GetStartTime(int64_t now) const
{
    // Widened before multiplying: 30 days in milliseconds no longer fit an int.
    const int64_t first = startDateTime.convertToTimeStamp(), period = int64_t(repeatTimeSec) * 1000;
    // With first 10000, period 5000 and now 23000, the remainder is 3000 and the round began at
    // 20000.
    return now < first || period <= 0 ? first : now - (now - first) % period;
}

int64_t EventInfo::GetLastTargetStartTime(int64_t now) const
{
    const int64_t start = GetStartTime(now);
    return now < start ? never : start;
}

int64_t EventInfo::GetLastTargetEndTime(int64_t now) const
{
    const int64_t start = GetLastTargetStartTime(now);
    // Adding a duration to never would overflow, so it is passed on as it is.
    return start == never ? never : start + int64_t(durationTimeSec) * 1000;
}

int64_t EventInfo::GetNextTargetStartTime(int64_t now) const
{
    const int64_t start = GetLastTargetStartTime(now);
    return start == never || repeatTimeSec <= 0 ? start : start + int64_t(repeatTimeSec) * 1000;
}
