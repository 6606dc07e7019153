/*
 * Converts between timestamps in milliseconds, wall clocks and texts, for the device's zone and
 * the server's. The device's offset is read through ToDeviceTime and kept in deviceOffset until
 * ForgetDeviceZone; the formatters that take a timestamp use this kept value, whereas ToDeviceTime
 * looks up the offset of the moment it is given. The server's zone comes from getServerZones,
 * which has to be filled in before the functions that need it are called. Reading goes from
 * ReadNumbers through ReadDate and ReadTimeOfDay to ParseDateTime, which turns their empty results
 * into an exception.
 */
#include "Framework/Time/DateUtil.h"

#include "Engine/Base/Numbers.h"
#include "Framework/Text/Format.h"

#include <ctime>
#include <stdexcept>
#include <vector>

using namespace TimeStampConst;

// ---- The device's zone ----

static std::optional<int64_t> deviceOffset;

int64_t DateUtil::GetDeviceTimeForOffline() { return DateTime::UtcNow().GetMilliseconds(); }

DateTime DateUtil::ToDeviceTime(DateTime utc)
{
    const time_t seconds = time_t(utc.GetMilliseconds() / Second);
    tm local{};
    localtime_r(&seconds, &local);
    // tm_gmtoff is the offset in seconds east of UTC at that moment, summer time included. Adding
    // it to utc, rather than rebuilding the time from the fields of local, keeps the milliseconds.
    return utc + TimeSpan::FromSeconds(local.tm_gmtoff);
}

int64_t DateUtil::deviceUtcOffsetMsec()
{
    if (!deviceOffset) {
        const DateTime now = DateTime::UtcNow();
        // The wall clock minus UTC is the offset itself: 32,400,000 ms for UTC+9.
        deviceOffset = (ToDeviceTime(now) - now).GetTotalMilliseconds();
    }
    return *deviceOffset;
}
TimeSpan DateUtil::deviceUtcOffsetTimeSpan() { return TimeSpan::FromMilliseconds(deviceUtcOffsetMsec()); }
int DateUtil::deviceUtcOffsetHour() { return int(deviceUtcOffsetMsec() / Hour); }
void DateUtil::ForgetDeviceZone() { deviceOffset.reset(); }

DateTime DateUtil::TimestampToLocalDateTimeForOffline(int64_t timestamp)
{
    return ToDeviceTime(DateTime::FromMilliseconds(timestamp));
}

int64_t DateUtil::LocalDateTimeToTimestampForOffline(DateTime local)
{
    tm parts{};
    // mktime counts years from 1900 and months from 0.
    parts.tm_year = local.GetYear() - 1900;
    parts.tm_mon = local.GetMonth() - 1;
    parts.tm_mday = local.GetDay();
    parts.tm_hour = local.GetHour();
    parts.tm_min = local.GetMinute();
    parts.tm_sec = local.GetSecond();
    // A negative value lets mktime work out whether summer time applies at that time.
    parts.tm_isdst = -1;
    // mktime knows whole seconds, so the milliseconds are added afterwards.
    return int64_t(mktime(&parts)) * Second + local.GetMillisecond();
}

// ---- The server's zone ----

static DateUtil::ServerZones GetZones()
{
    if (!DateUtil::getServerZones)
        throw std::logic_error("The server's time zone is known only after login");
    return DateUtil::getServerZones();
}

DateTime DateUtil::TimestampToServerDateTime(int64_t timestamp)
{
    // The zone comes from getServerZones, whereas the ClockManager method of the same name uses
    // the offset given to SetServerUtcOffset.
    return DateTime::FromMilliseconds(timestamp) + TimeSpan::FromSeconds(GetZones().timeZoneSeconds);
}

int64_t DateUtil::ServerDataTimeToTimestamp(DateTime serverDateTime)
{
    return (serverDateTime - TimeSpan::FromSeconds(GetZones().timeZoneSeconds)).GetMilliseconds();
}

int DateUtil::GetDaySequenceForRenewTime(int64_t timestamp, int renewHour, int renewMin)
{
    // Taking off the renewal time first lets the day change at midnight. With renewal at 5:00,
    // 04:59 on 1 January 2024 becomes 23:59 on 31 December 2023 and gives 2023365; one minute
    // later gives 2024001.
    const DateTime day = TimestampToServerDateTime(timestamp - renewHour * Hour - renewMin * Minute);
    // The numbers grow with the days but leave gaps between years, so compare them and don't
    // subtract them to count days.
    return day.GetYear() * 1000 + day.GetDayOfYear();
}

TimeSpan DateUtil::DiffGWarServerTimeFromServerTime()
{
    const ServerZones zones = GetZones();
    // Positive when the gwar zone is ahead: 32,400 against 28,800 seconds gives 60 minutes.
    return TimeSpan::FromMinutes((zones.gwarTimeZoneSeconds - zones.timeZoneSeconds) / 60);
}

// ---- Reading ----

// "2018-5-1" with '-' or "9:05:30" with ':': its numbers, or none when it is anything else.
static std::optional<std::vector<int>> ReadNumbers(std::string_view text, char separator)
{
    std::vector<int> numbers;
    while (true) {
        const std::string_view part = text.substr(0, text.find(separator));
        const auto number = ParseInt(part);
        // The upper bound keeps years to four digits, and a leading plus is refused even if
        // ParseInt reads it.
        if (!number || *number < 0 || *number > 9999 || part[0] == '+')
            return std::nullopt;
        numbers.push_back(int(*number));
        // Without a further separator, find gives npos and the part is the whole remaining text,
        // which ends the loop.
        if (part.size() == text.size())
            return numbers;
        text.remove_prefix(part.size() + 1);
    }
}

static std::optional<DateTime> ReadDate(std::string_view text)
{
    const auto parts = ReadNumbers(text, text.find('/') != text.npos ? '/' : '-');
    if (!parts || parts->size() != 3)
        return std::nullopt;
    const int year = (*parts)[0], month = (*parts)[1], day = (*parts)[2];
    if (month < 1 || month > 12 || day < 1)
        return std::nullopt;
    const DateTime date = DateTime::Of(year, month, day);
    // DateTime::Of lets days run over, so 31 April comes back as 1 May; month 5 is not 4, and the
    // text is refused.
    return date.GetMonth() == month ? std::optional(date) : std::nullopt;
}

static std::optional<TimeSpan> ReadTimeOfDay(std::string_view text)
{
    const auto parts = ReadNumbers(text, ':');
    if (!parts || parts->size() < 2 || parts->size() > 3)
        return std::nullopt;
    // Seconds may be left out and then count as 0.
    const int hour = (*parts)[0], minute = (*parts)[1], second = parts->size() > 2 ? (*parts)[2] : 0;
    if (hour > 23 || minute > 59 || second > 59)
        return std::nullopt;
    return TimeSpan::FromSeconds((hour * 60 + minute) * 60 + second);
}

DateTime DateUtil::ParseDateTime(std::string_view text)
{
    // A time alone is tried first and is set on today's date by the device's wall clock.
    if (const auto time = ReadTimeOfDay(text))
        return DateTime::Now().GetDate() + *time;
    // Without a blank or 'T' the search gives npos, which min turns into the length, so that the
    // whole text is the date.
    const size_t gap = std::min(text.find_first_of(" T"), text.size());
    const auto date = ReadDate(text.substr(0, gap));
    // A date alone means midnight. Once there is a gap a valid time has to follow, so "2018-05-01
    // " with nothing behind the blank throws.
    const auto time = gap < text.size() ? ReadTimeOfDay(text.substr(gap + 1)) : TimeSpan{};
    if (!date || !time)
        throw std::invalid_argument("String was not recognized as a valid DateTime.");
    return *date + *time;
}

DateUtil::CronDayofWeek DateUtil::DatimeDayofWeekConvertCronDayofWeek(int dayofWeek)
{
    // Adding 6 turns the week by one day: Sunday 0 becomes 6 and Monday 1 becomes 0.
    return dayofWeek < 0 || dayofWeek > 6 ? CronDayofWeek::Invaid : CronDayofWeek((dayofWeek + 6) % 7);
}

// ---- Texts ----

static DateTime ToLocal(int64_t timestamp) { return DateTime::FromMilliseconds(timestamp + DateUtil::deviceUtcOffsetMsec()); }

// The first text gets hours, minutes and seconds, the second minutes and seconds, so their
// placeholders must match. Hours are not wrapped at 24: 90,000,000 ms show as 25:00:00.
static std::string FormatDuration(int64_t ms, bool mayBeShort, const char* withHours, const char* withoutHours)
{
    if (ms >= Hour || !mayBeShort)
        return Format(withHours, ms / Hour, ms / Minute % 60, ms / Second % 60);
    return Format(withoutHours, ms / Minute, ms / Second % 60);
}

std::string DateUtil::FormatTimeLeft_HMMSS(int64_t millisecLeft, bool useShotFormat)
{
    // FormatDuration cuts to whole seconds, so adding 999 rounds up: 1 ms and 1,000 ms both show
    // one second, 0 shows none.
    return FormatDuration(millisecLeft + 999, useShotFormat, "{0}:{1:00}:{2:00}", "{0}:{1:00}");
}
std::string DateUtil::FormatTimeLeft_HHMMSS(int64_t millisecLeft, bool useShotFormat)
{
    return FormatDuration(millisecLeft + 999, useShotFormat, "{0:00}:{1:00}:{2:00}", "{0:00}:{1:00}");
}
std::string DateUtil::FormatTimeLeft_HHMMSS(TimeSpan span, bool useShotFormat)
{
    // Rounds up by ticks, finer than the millisecond overload: a span of a single tick already
    // shows one second.
    const int64_t wholeSeconds = TimeUtil::ToIntSec(span + TimeSpan{TimeSpan::second - 1});
    return FormatDuration(wholeSeconds * Second, useShotFormat, "{0:00}:{1:00}:{2:00}", "{0:00}:{1:00}");
}
std::string DateUtil::FormatTimeLeft_HMM(int64_t millisecLeft)
{
    // Rounds up to whole minutes: 59 minutes and 1 ms become 3,600,000 ms and show as "1:00".
    const int64_t left = millisecLeft + 59'999;
    return Format("{0}:{1:00}", left / Hour, left / Minute % 60);
}
std::string DateUtil::FormatTimeAccum_HMMSS(int64_t millisec, bool useShotFormat)
{
    // Counts the running second as well: 0 to 999 ms show one second and 1,000 ms show two, where
    // FormatTimeLeft_HMMSS shows one for 1,000 ms.
    return FormatDuration(millisec + 1000, useShotFormat, "{0}:{1:00}:{2:00}", "{0}:{1:00}");
}

std::string DateUtil::FormatTime_HMMSS(int64_t timestamp) { return FormatTime_HMMSS(ToLocal(timestamp)); }
std::string DateUtil::FormatTime_HMMSS(DateTime time)
{
    return Format("{0}:{1:00}:{2:00}", time.GetHour(), time.GetMinute(), time.GetSecond());
}
std::string DateUtil::FormatTime_HHMMSS(DateTime time)
{
    return Format("{0:00}:{1:00}:{2:00}", time.GetHour(), time.GetMinute(), time.GetSecond());
}
std::string DateUtil::FormatTime_HHMMSS(int64_t tick)
{
    // The count is in milliseconds here, not in the 100 ns steps of DateTime; 25 hours show as
    // 01:00:00.
    return Format("{0:00}:{1:00}:{2:00}", tick / Hour % 24, tick / Minute % 60, tick / Second % 60);
}
std::string DateUtil::FormatTime_YYYYMMDD_HMMSS(DateTime time)
{
    return Format("{0}/{1:00}/{2:00} ", time.GetYear(), time.GetMonth(), time.GetDay()) + FormatTime_HMMSS(time);
}
std::string DateUtil::FormatTime_HMM(int64_t timestamp) { return FormatTime_HMM(ToLocal(timestamp)); }
std::string DateUtil::FormatTime_HMM(DateTime time) { return Format("{0}:{1:00}", time.GetHour(), time.GetMinute()); }
// GetHours leaves out whole days, so a span of 25 hours and 30 minutes shows as "1:30".
std::string DateUtil::FormatTime_HMM(TimeSpan span) { return Format("{0}:{1:00}", span.GetHours(), span.GetMinutes()); }
std::string DateUtil::FormatTime_HHMM(TimeSpan span) { return Format("{0:00}:{1:00}", span.GetHours(), span.GetMinutes()); }
std::string DateUtil::FormatTime_MMSSmmm(int64_t timestamp)
{
    const DateTime time = ToLocal(timestamp);
    return Format("{0:00}:{1:00}:{2:000}", time.GetMinute(), time.GetSecond(), time.GetMillisecond());
}
