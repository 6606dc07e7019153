/*
 * Checks when the daily, weekly and monthly purchase limits start over if the reset is at five in
 * the morning.
 */
#include "Logic/Shop/ShopUtil.h"

#include <gtest/gtest.h>

namespace {
    // 5 January 2026 is a Monday.
    DateTime January(int day, int hour, int minute = 0)
    {
        return DateTime::Of(2026, 1, day) + TimeSpan::FromHours(hour) + TimeSpan::FromMinutes(minute);
    }

    TEST(ShopUtil, PurchasesCountAnewFromTheHourOfTheReset)
    {
        using namespace ShopUtil;
        constexpr int monday = 1, five = 5;
        // The reset hour belongs to the new day: at 4:59 the next reset is a minute away, at 5:00
        // it is tomorrow's.
        EXPECT_EQ(CalculateDailyLimitTime(January(5, 4, 59), five), January(5, 5));
        EXPECT_EQ(CalculateDailyLimitTime(January(5, 5), five), January(6, 5));
        // On the Monday itself the hour decides: at four the reset is still ahead on the 5th, at
        // six the next is on the 12th.
        EXPECT_EQ(CalculateWeeklyLimitTime(January(5, 4), monday, five), January(5, 5));
        EXPECT_EQ(CalculateWeeklyLimitTime(January(5, 6), monday, five), January(12, 5));
        // Looks back instead of ahead. On Monday the 12th at four the last reset was a week ago,
        // on Wednesday the 14th it was the 12th.
        EXPECT_EQ(CalculateLastWeeklyLimitTime(January(12, 4), monday, five), January(5, 5));
        EXPECT_EQ(CalculateLastWeeklyLimitTime(January(14, 4), monday, five), January(12, 5));
        EXPECT_EQ(CalculateMonthlyLimitTime(January(31, 23), five), DateTime::Of(2026, 2, 1) + TimeSpan::FromHours(five));
        // The month goes by the calendar: even before five on 1 January the answer is 1 February.
        EXPECT_EQ(CalculateMonthlyLimitTime(January(1, 0), five), DateTime::Of(2026, 2, 1) + TimeSpan::FromHours(five));
    }
}
