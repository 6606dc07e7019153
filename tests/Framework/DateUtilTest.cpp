/*
 * Tests calendar arithmetic, the texts for times and the conversions between UTC, device and
 * server. Tests that depend on a zone set it themselves: Zone changes the device's for one scope,
 * and getServerZones supplies the server's. Most of them share one moment late in the UTC evening,
 * which is already the next day in Korea.
 */
#include "Framework/Time/DateUtil.h"

#include <gtest/gtest.h>

using namespace DateUtil;

namespace {
    // The device's zone for one test.
    struct Zone {
        explicit Zone(const char* name)
        {
            setenv("TZ", name, 1);
            tzset();
            // The zone is remembered after its first use, so a change of TZ shows only once both
            // the C library and DateUtil have been told.
            ForgetDeviceZone();
        }
        ~Zone()
        {
            unsetenv("TZ");
            tzset();
            ForgetDeviceZone();
        }
    };
    const int64_t march = DateTime::Of(2018, 3, 9, 23, 30, 15).GetMilliseconds();

    TEST(DateTime, KnowsTheCalendar)
    {
        const DateTime day = DateTime::Of(2020, 12, 31, 23, 59, 58);
        EXPECT_EQ(day.GetDayOfYear(), 366);
        EXPECT_EQ(day.GetDayOfWeek(), 4);
        EXPECT_EQ((day + TimeSpanConst::OneMinute).GetYear(), 2021);
        // Dates before 1970 have negative timestamps, where rounding towards zero would give the
        // wrong day.
        EXPECT_EQ(DateTime::Of(1969, 7, 20).GetDay(), 20);
        // Both parts carry the sign: -90 minutes are -1 hour and -30 minutes.
        EXPECT_EQ(TimeSpan::FromMinutes(-90).GetHours(), -1);
        EXPECT_EQ(TimeSpan::FromMinutes(-90).GetMinutes(), -30);
    }

    TEST(DateUtil, TimeLeftIsRoundedUp)
    {
        // One started millisecond counts as a full second, or a full minute where no seconds are
        // shown: 3,599,001 ms give 1:00:00. The flag drops hours that are zero. Time left may
        // exceed 24 hours, but a time of day starts over, so 25:01:01 becomes 01:01:01.
        const std::pair<std::string, std::string> cases[] = {
            {FormatTimeLeft_HMMSS(0, true), "0:00"},
            {FormatTimeLeft_HMMSS(1, true), "0:01"},
            {FormatTimeLeft_HMMSS(HourInMillisec - 999, true), "1:00:00"},
            {FormatTimeLeft_HHMMSS(59'000, true), "00:59"},
            {FormatTimeLeft_HHMMSS(59'000, false), "00:00:59"},
            {FormatTimeLeft_HHMMSS(TimeSpan::FromHours(30) + TimeSpan{1}, true), "30:00:01"},
            {FormatTimeLeft_HMM(1), "0:01"},
            {FormatTimeLeft_HMM(HourInMillisec), "1:00"},
            {FormatTimeAccum_HMMSS(0, true), "0:01"},
            {FormatTime_HHMMSS(DayInMillisec + HourInMillisec + 61'000), "01:01:01"},
        };
        for (const auto& [text, expected] : cases)
            EXPECT_EQ(text, expected);
    }

    TEST(DateUtil, TimestampsAreShownInTheDevicesZone)
    {
        // POSIX turns the sign round: KST-9 is nine hours ahead of UTC.
        const Zone seoul("KST-9");
        EXPECT_EQ(FormatTime_HMM(march), "8:30");
        EXPECT_EQ(FormatTime_YYYYMMDD_HMMSS(TimestampToLocalDateTimeForOffline(march)), "2018/03/10 8:30:15");
        EXPECT_EQ(LocalDateTimeToTimestampForOffline(TimestampToLocalDateTimeForOffline(march)), march);
        EXPECT_EQ(deviceUtcOffsetHour(), 9);
    }

    TEST(DateUtil, TheServersDayBeginsAtTheRenewTime)
    {
        // The two offsets are those of the server and of the guild war, in seconds; 1 - 9 gives
        // the -8 hours below.
        getServerZones = [] { return ServerZones{9 * 3600, 1 * 3600}; };
        // On the server it is 8:30:15 on 10 March, day 31 + 28 + 10 = 69. A renewal at 8:30 has
        // passed; with one at 8:31 it is still day 68.
        EXPECT_EQ(GetDaySequenceForRenewTime(march, 8, 30), 2018069);
        EXPECT_EQ(GetDaySequenceForRenewTime(march, 8, 31), 2018068);
        EXPECT_EQ(ServerDataTimeToTimestamp(TimestampToServerDateTime(march)), march);
        EXPECT_EQ(DiffGWarServerTimeFromServerTime(), TimeSpan::FromHours(-8));
        getServerZones = nullptr;
        EXPECT_THROW(TimestampToServerDateTime(march), std::logic_error);
    }

    TEST(DateUtil, ReadsDatesAndTimes)
    {
        EXPECT_EQ(ParseDateTime("2018-05-01"), DateTime::Of(2018, 5, 1));
        EXPECT_EQ(ParseDateTime("2018/5/1 9:05"), DateTime::Of(2018, 5, 1, 9, 5));
        EXPECT_EQ(ParseDateTime("21:30:05").GetTimeOfDay(), TimeSpan::FromSeconds(77'405));
        // Nothing is repaired or ignored: 24:00, a 30 February, a lone number and trailing
        // characters are all refused.
        for (const char* text : {"", "abc", "25:00", "24:00", "9", "2018-02-30", "2018-13-01", "2018-05-01 x", "-1:00"})
            EXPECT_THROW(ParseDateTime(text), std::invalid_argument) << text;
        EXPECT_EQ(DatimeDayofWeekConvertCronDayofWeek(0), CronDayofWeek::Sunday);
        EXPECT_EQ(DatimeDayofWeekConvertCronDayofWeek(7), CronDayofWeek::Invaid);
    }
}
