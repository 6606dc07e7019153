/*
 * Checks at fixed dates whether a weekly or monthly arena season is open and how long it still
 * lasts, with no clock involved. The time left is added to the moment of asking, so the tests
 * compare end dates and not durations.
 */
#include "Logic/Rival/ArenaSeason.h"

#include <gtest/gtest.h>

using ArenaSeason::Moment;

// The 5th of March 2018 was a Monday.
static DateTime At(int day, int hour, int minute = 0) { return DateTime::Of(2018, 3, day, hour, minute); }

TEST(ArenaSeason, WeeksCountDownToTheirEndAndRestUntilTheNextSeason)
{
    constexpr Moment friday5{4, 5}, monday5{0, 5}, tuesday22{1, 22};
    // The 10th is a Saturday and lies within the break, the 7th is a Wednesday and does not.
    EXPECT_TRUE(ArenaSeason::IsWeeklyBreak(friday5, monday5, At(10, 12)));
    EXPECT_FALSE(ArenaSeason::IsWeeklyBreak(friday5, monday5, At(7, 12)));
    EXPECT_EQ(At(7, 12, 30) + ArenaSeason::GetWeeklyTimeLeft(friday5, monday5, At(7, 12, 30)), At(11, 5));
    // Past the end of a season that begins earlier in the week, it is the next week's end.
    EXPECT_EQ(At(8, 12) + ArenaSeason::GetWeeklyTimeLeft(monday5, tuesday22, At(8, 12)), At(13, 22));
}

TEST(ArenaSeason, MonthsMayEndInTheNextOne)
{
    constexpr Moment first{1, 0}, twentieth{20, 12}, twentyFifth{25, 0}, fifth{5, 0};
    EXPECT_TRUE(ArenaSeason::IsMonthlyOpen(first, twentieth, At(10, 0)));
    EXPECT_EQ(At(10, 0) + ArenaSeason::GetMonthlyTimeLeft(first, twentieth, At(10, 0)), At(20, 12));
    EXPECT_FALSE(ArenaSeason::IsMonthlyOpen(first, twentieth, At(25, 0)));
    // From the 25th to the 5th wraps around the end of the month: the 27th is open, and in
    // December the end falls into the next year.
    EXPECT_TRUE(ArenaSeason::IsMonthlyOpen(twentyFifth, fifth, At(27, 0)));
    const DateTime december = DateTime::Of(2018, 12, 27);
    EXPECT_EQ(december + ArenaSeason::GetMonthlyTimeLeft(twentyFifth, fifth, december), DateTime::Of(2019, 1, 5));
    EXPECT_EQ(At(3, 0) + ArenaSeason::GetMonthlyTimeLeft(twentyFifth, fifth, At(3, 0)), At(5, 0));
    EXPECT_ANY_THROW(ArenaSeason::IsMonthlyOpen({29, 0}, fifth, At(1, 0)));
}
