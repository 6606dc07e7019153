#pragma once
#include "Framework/Time/DateTime.h"

#include <functional>
#include <string>
#include <string_view>

// Times in milliseconds since 1970 UTC, as the server counts them, to wall clocks and texts, and back.
namespace DateUtil {
    constexpr int64_t DayInMillisec = 86'400'000, HourInMillisec = 3'600'000, MinuteInMillisec = 60'000;

    // ---- The device's zone ----

    int64_t GetDeviceTimeForOffline();    // the device's clock as a timestamp
    int64_t deviceUtcOffsetMsec();        // read once; a change of summer time in a run is not seen
    TimeSpan deviceUtcOffsetTimeSpan();
    int deviceUtcOffsetHour();
    DateTime ToDeviceTime(DateTime utc);    // by the rules of the zone for that day
    DateTime TimestampToLocalDateTimeForOffline(int64_t timestamp);
    int64_t LocalDateTimeToTimestampForOffline(DateTime localDateTime);
    void ForgetDeviceZone();    // the next question reads it again

    // ---- The server's zone ----

    // What the server said at login. Whoever keeps the player's status fills this in.
    struct ServerZones {
        int timeZoneSeconds = 0, gwarTimeZoneSeconds = 0;
    };
    inline std::function<ServerZones()> getServerZones;

    DateTime TimestampToServerDateTime(int64_t timestamp);
    int64_t ServerDataTimeToTimestamp(DateTime serverDateTime);
    // Year × 1000 + day of the year, where a day begins at the given time of the server's zone.
    int GetDaySequenceForRenewTime(int64_t timestamp, int renewHour, int renewMin);
    TimeSpan DiffGWarServerTimeFromServerTime();

    // ---- Reading ----

    // "9:05", "09:05:30" (today), "2018-05-01", "2018/5/1 9:05". Anything else throws std::invalid_argument.
    DateTime ParseDateTime(std::string_view text);

    enum class CronDayofWeek { Monday, Tuesday, Wednesday, Thursday, Friday, Saturday, Sunday, Invaid = -1 };
    CronDayofWeek DatimeDayofWeekConvertCronDayofWeek(int dayofWeek);    // from Sunday 0

    // ---- Texts ----
    // What is left is rounded up: "0:01" until it is over. The short form leaves out hours while there are none.

    std::string FormatTimeLeft_HMMSS(int64_t millisecLeft, bool useShotFormat);
    std::string FormatTimeLeft_HHMMSS(int64_t millisecLeft, bool useShotFormat);
    std::string FormatTimeLeft_HHMMSS(TimeSpan span, bool useShotFormat);
    std::string FormatTimeLeft_HMM(int64_t millisecLeft);
    std::string FormatTimeAccum_HMMSS(int64_t millisec, bool useShotFormat);
    std::string FormatTime_HMMSS(int64_t timestamp);    // timestamps are shown in the device's zone
    std::string FormatTime_HMMSS(DateTime dateTime);
    std::string FormatTime_HHMMSS(DateTime dateTime);
    std::string FormatTime_HHMMSS(int64_t tick);    // of a duration, without its whole days
    std::string FormatTime_YYYYMMDD_HMMSS(DateTime localTime);
    std::string FormatTime_HMM(int64_t timestamp);
    std::string FormatTime_HMM(DateTime localTime);
    std::string FormatTime_HMM(TimeSpan span);
    std::string FormatTime_HHMM(TimeSpan span);
    std::string FormatTime_MMSSmmm(int64_t timestamp);
}

namespace TimeStampConst {
    constexpr int64_t Day = 86'400'000, Hour = 3'600'000, Minute = 60'000, Second = 1'000;
}
namespace TimeSpanConst {
    constexpr TimeSpan OneSecond{TimeSpan::second}, OneMinute{TimeSpan::minute}, OneHour{TimeSpan::hour}, OneDay{TimeSpan::day},
        OneWeek{7 * TimeSpan::day};
}
namespace TimeUtil {
    constexpr int64_t FloorToHour(int64_t timestamp) { return timestamp - timestamp % TimeStampConst::Hour; }
    constexpr int64_t ToIntSec(TimeSpan sp) { return sp.ticks / TimeSpan::second; }
}
