/*
 * Turns the tick count of a DateTime into calendar parts and back with the calendar of
 * std::chrono, where the parts start from DaysOf, the whole days since 1970.
 */
#include "Framework/Time/DateTime.h"

#include "Framework/Time/DateUtil.h"

#include <chrono>

using namespace std::chrono;

using Ticks = duration<int64_t, std::ratio<1, TimeSpan::second>>;

// Rounds down instead of toward zero: one tick before 1970 is day -1, 31 December 1969, and not
// day 0.
static sys_days DaysOf(DateTime time) { return floor<days>(sys_time<Ticks>(Ticks(time.ticks))); }
static year_month_day CalendarOf(DateTime time) { return DaysOf(time); }
static DateTime AtMidnight(sys_days date) { return {date.time_since_epoch().count() * TimeSpan::day}; }

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second)
{
    // The day is added to the first of the month and may run over: 31 April becomes 1 May. The
    // month itself has to be 1 to 12.
    const sys_days date = std::chrono::year(year) / month / 1;
    return AtMidnight(date + days(day - 1)) + TimeSpan::FromSeconds((hour * 60 + minute) * 60 + second);
}

DateTime DateTime::UtcNow() { return {duration_cast<Ticks>(system_clock::now().time_since_epoch()).count()}; }
DateTime DateTime::Now() { return DateUtil::ToDeviceTime(UtcNow()); }

int DateTime::GetYear() const { return int(CalendarOf(*this).year()); }
int DateTime::GetMonth() const { return int(unsigned(CalendarOf(*this).month())); }
int DateTime::GetDay() const { return int(unsigned(CalendarOf(*this).day())); }
int DateTime::GetDayOfYear() const { return (DaysOf(*this) - sys_days(CalendarOf(*this).year() / 1 / 1)).count() + 1; }
int DateTime::GetDayOfWeek() const { return int(weekday(DaysOf(*this)).c_encoding()); }
DateTime DateTime::GetDate() const { return AtMidnight(DaysOf(*this)); }
