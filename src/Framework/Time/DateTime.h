/*
 * Provides a duration and a point on a wall clock, both a bare count of 100 ns steps, so that
 * sums, differences and comparisons are plain integer arithmetic. One DateTime minus another is a
 * TimeSpan, and a DateTime plus a TimeSpan is a DateTime again. Hours, minutes and seconds of a
 * DateTime come from the TimeSpan since its midnight, while year, month and day need the calendar.
 */
#pragma once
#include <compare>
#include <cstdint>

// A duration in steps of 100 ns. Its parts are cut toward zero: minus 90 minutes has -1 hours and -30 minutes.
struct TimeSpan {
    // An int64_t holds about 29,000 years of these steps in either direction; sums beyond that
    // overflow.
    int64_t ticks = 0;

    static constexpr int64_t millisecond = 10'000, second = 1000 * millisecond, minute = 60 * second, hour = 60 * minute,
                             day = 24 * hour;
    static constexpr TimeSpan FromMilliseconds(int64_t count) { return {count * millisecond}; }
    static constexpr TimeSpan FromSeconds(int64_t count) { return {count * second}; }
    static constexpr TimeSpan FromMinutes(int64_t count) { return {count * minute}; }
    static constexpr TimeSpan FromHours(int64_t count) { return {count * hour}; }
    static constexpr TimeSpan FromDays(int64_t count) { return {count * day}; }

    // Days are not wrapped, while the smaller parts are: 30 hours give 1 day and 6 hours, but
    // GetTotalHours gives 30.
    constexpr int GetDays() const { return int(ticks / day); }
    constexpr int GetHours() const { return int(ticks / hour % 24); }
    constexpr int GetMinutes() const { return int(ticks / minute % 60); }
    constexpr int GetSeconds() const { return int(ticks / second % 60); }
    constexpr int64_t GetTotalHours() const { return ticks / hour; }
    constexpr int64_t GetTotalMilliseconds() const { return ticks / millisecond; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
    constexpr TimeSpan operator-() const { return {-ticks}; }
};

// A date and time of day on some wall clock, in steps of 100 ns since 1970. Which zone it means is up to whoever made it.
struct DateTime {
    int64_t ticks = 0;

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime FromMilliseconds(int64_t sinceEpoch) { return {sinceEpoch * TimeSpan::millisecond}; }
    static DateTime Now();    // the device's wall clock
    static DateTime UtcNow();

    int GetYear() const;
    int GetMonth() const;
    int GetDay() const;
    int GetDayOfYear() const;
    int GetDayOfWeek() const;    // Sunday is 0
    DateTime GetDate() const;    // at midnight
    // GetDate rounds down, so this is at least 0 and less than a day even before 1970, and the
    // parts below don't turn negative.
    TimeSpan GetTimeOfDay() const { return *this - GetDate(); }
    int GetHour() const { return GetTimeOfDay().GetHours(); }
    int GetMinute() const { return GetTimeOfDay().GetMinutes(); }
    int GetSecond() const { return GetTimeOfDay().GetSeconds(); }
    // 1.234 seconds after midnight are 1,234 ms in total, which leaves 234.
    int GetMillisecond() const { return int(GetTimeOfDay().GetTotalMilliseconds() % 1000); }
    constexpr int64_t GetMilliseconds() const { return ticks / TimeSpan::millisecond; }    // since 1970

    constexpr auto operator<=>(const DateTime&) const = default;
    constexpr DateTime operator+(TimeSpan span) const { return {ticks + span.ticks}; }
    constexpr DateTime operator-(TimeSpan span) const { return {ticks - span.ticks}; }
    // Both sides should mean the same zone, unless the offset between two zones is what is wanted,
    // as in DateUtil::deviceUtcOffsetMsec.
    constexpr TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
};
