/*
 * Works out when guild wars take place on a given clock, how long ago something was, and which day
 * the weekly dungeon follows. The war's hours are stored in its own time zone; CalcGWarTimeRange
 * shifts them, and GetGuildBattleFieldTime makes them a text. Only the latter checks the index,
 * which counts from 1; the other two throw on a wrong one.
 */
#include "Logic/Common/GameSchedule.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "DB/MiscDB.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"

#include <algorithm>

DateUtil::TimeRange DateUtil::CalcGWarTimeRange(int gwarTimeIdx, int64_t utcOffsetMsc)
{
    // For a war zone at UTC+9 and a device at UTC+1 the shift is -480 minutes: 20 to 22 o'clock
    // becomes 12 to 14.
    const int64_t fromWarZone = utcOffsetMsc - int64_t(getServerZones().gwarTimeZoneSeconds) * 1000;
    const TimeSpan shift = TimeSpan::FromMinutes(fromWarZone / MinuteInMillisec);
    const std::vector<int>& hours = MiscDB::Get().gwarOpenHours().at(size_t(gwarTimeIdx - 1));
    return {TimeSpan::FromHours(hours.at(0)) + shift, TimeSpan::FromHours(hours.at(1)) + shift};
}

DateUtil::TimeRange DateUtil::CalcGWarLocalTimeRange(int gwarTimeIdx)
{
    return CalcGWarTimeRange(gwarTimeIdx, deviceUtcOffsetMsec());
}

std::string DateUtil::GetGuildBattleFieldTime(int gwarTimeIdx)
{
    if (gwarTimeIdx < 1 || gwarTimeIdx > int(MiscDB::Get().gwarOpenHours().size()))
        return "-";    // a guild may have no hours
    // A shift can lead into the day before: -3:00 is shown as 21:00.
    const auto ofTheDay = [](TimeSpan time) { return FormatTime_HHMM(time < TimeSpan() ? time + TimeSpanConst::OneDay : time); };
    const TimeRange range = CalcGWarLocalTimeRange(gwarTimeIdx);
    if (range.close - range.open >= TimeSpanConst::OneDay)
        return Tr("온종일");
    return ofTheDay(range.open) + "~" + ofTheDay(range.close);
}

std::string DateUtil::TimeAgoToString(TimeSpan ts)
{
    const std::pair<int, const char*> units[] = {
        {ts.GetDays(), "{0} 일전"}, {ts.GetHours(), "{0} 시간전"}, {ts.GetMinutes(), "{0} 분전"}};
    // The largest unit that reaches 1 wins, so a day and five hours reads as one day.
    for (const auto& [count, key] : units)
        if (count >= 1)
            return Format(Tr(key), count);
    return Tr("{0} 초전", std::max(0, ts.GetSeconds()));
}

int QvUtil::DetermineWeeklyDungeonDayOfWeek()
{
    const DateTime now = DateUtil::TimestampToServerDateTime(ClockManager::serverTime());
    // The day changes at the reset hour: with a reset at 5, Tuesday 3:00 still counts as Monday.
    return (now - TimeSpan::FromHours(MiscDB::Get().resetWeeklyHour())).GetDayOfWeek();
}
