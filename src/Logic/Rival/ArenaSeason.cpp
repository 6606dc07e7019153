/*
 * Works out from two moments in MiscDB, each a day and an hour, whether the arena's season is on
 * and how much of it is left. Get picks the weekly or the monthly functions by the period and asks
 * for the time left only once the season is found open.
 */
#include "Logic/Rival/ArenaSeason.h"

#include "DB/MiscDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Time/DateUtil.h"

static TimeSpan Span(int64_t days, int64_t hours, int64_t minutes = 0, int64_t seconds = 0)
{
    return {days * TimeSpan::day + hours * TimeSpan::hour + minutes * TimeSpan::minute + seconds * TimeSpan::second};
}

// ---- Weekly ----

bool ArenaSeason::IsWeeklyBreak(Moment begin, Moment end, DateTime now)
{
    const int day = int(DateUtil::DatimeDayofWeekConvertCronDayofWeek(now.GetDayOfWeek()));
    if (day == end.day)
        return now.GetHour() < end.hour || now.GetHour() >= begin.hour;
    if (begin.day > end.day)
        return day > begin.day || day < end.day;
    return begin.day < end.day && day > begin.day && day < end.day;
}

TimeSpan ArenaSeason::GetWeeklyTimeLeft(Moment begin, Moment end, DateTime now)
{
    const int day = int(DateUtil::DatimeDayofWeekConvertCronDayofWeek(now.GetDayOfWeek()));
    int days = begin.day < end.day ? end.day - day : end.day + 6 - day;
    if (day == end.day) {
        if (now.GetHour() >= end.hour && now.GetHour() < begin.hour)
            return {};
        days = now.GetHour() >= begin.hour ? 7 : 0;
    }
    // Negative parts borrow from the days: with begin day 1 and the end on day 3 at 5, day 0 at
    // 20:30 gives 3 days less 15:30, so 2 days and 8:30.
    const TimeSpan left = Span(days, end.hour - now.GetHour(), -now.GetMinute(), -now.GetSecond());
    // With the same end, day 5 at 20:30 gives minus 2 days and 15:30; a week more makes it 4 days
    // and 8:30.
    return left.ticks < 0 ? left + Span(7, 0) : left;    // this week's end is over
}

// ---- Monthly ----

static void CheckDays(ArenaSeason::Moment begin, ArenaSeason::Moment end)
{
    // Days up to 28 exist in every month, so the end can be built for February, too.
    Require(begin.day > 0 && begin.day < 29, "ArenaSeasonStartDay is out of range, ArenaSeasonStartDay: {0}", begin.day);
    Require(end.day > 0 && end.day < 29, "ArenaSeasonEndDay is out of range, ArenaSeasonEndDay: {0}", end.day);
}

bool ArenaSeason::IsMonthlyOpen(Moment begin, Moment end, DateTime now)
{
    CheckDays(begin, end);
    const int64_t from = Span(begin.day, begin.hour).ticks, to = Span(end.day, end.hour).ticks;
    // Day and time of day as one offset, built like from and to so that they compare: the 12th at
    // 06:30 is 12 days and 6:30.
    const int64_t present = Span(now.GetDay(), 0).ticks + (now - now.GetDate()).ticks;
    // An end before the begin means a season across the turn of the month: from the 25th to the
    // 20th, the 27th and the 3rd are open and the 22nd is not. The exact moments of begin and end
    // are both closed.
    return to <= from ? present < to || present > from : from < present && present < to;
}

TimeSpan ArenaSeason::GetMonthlyTimeLeft(Moment begin, Moment end, DateTime now)
{
    CheckDays(begin, end);
    const TimeSpan left = DateTime::Of(now.GetYear(), now.GetMonth(), end.day, end.hour) - now;
    if (begin.day < end.day || left.ticks > 0)
        return left;
    // The end lies in the next month, and after December in January of the next year; as a number,
    // the flag adds that year.
    const bool isDecember = now.GetMonth() == 12;
    return DateTime::Of(now.GetYear() + isDecember, isDecember ? 1 : now.GetMonth() + 1, end.day, end.hour) - now;
}

// ---- What is shown ----

ArenaSeason::Clock ArenaSeason::Get(DateTime now)
{
    enum { weekly = 1, monthly = 2 };
    const auto momentOf = [](const std::vector<int>& parameter) {
        // Fewer than two numbers give day 0, which the monthly check refuses.
        return parameter.size() < 2 ? Moment() : Moment{parameter[0], parameter[1]};
    };
    const Moment begin = momentOf(MiscDB::Get().arenaSeasonBeginTime()), end = momentOf(MiscDB::Get().arenaSeasonEndTime());
    switch (MiscDB::Get().arenaSeasonPeriod()) {
    case weekly:
        if (IsWeeklyBreak(begin, end, now))
            return {.isClosed = true};
        return {.left = GetWeeklyTimeLeft(begin, end, now)};
    case monthly:
        if (IsMonthlyOpen(begin, end, now))
            return {.left = GetMonthlyTimeLeft(begin, end, now)};
        return {.left = TimeSpan(), .isClosed = true};
    default: return {};
    }
}
