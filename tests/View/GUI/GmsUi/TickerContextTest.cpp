/*
 * Feeds chosen times to TickerContext::CheckTime and checks when a notice fires and when it is
 * over. The context remembers what it has fired, so the calls must go forward in time and their
 * order is part of each test.
 */
#include "View/GUI/GmsUi/TickerContext.h"

#include <gtest/gtest.h>

namespace {
    using enum TickerContext::CheckTimeResult;
    constexpr int64_t second = 1000, minute = 60 * second, begin = 1'000'000'000;

    // Times are in milliseconds from an arbitrary start. The last argument is when the client
    // learns of the notice, counted from its beginning.
    TickerContext MakeNotice(int repeatMin, int repeatCnt, int64_t heardAfter)
    {
        return {std::make_shared<TickerNotice>(TickerNotice{
                    .beginTime = begin, .endTime = begin + 60 * minute, .repeatMin = repeatMin, .repeatCnt = repeatCnt}),
            begin + heardAfter};
    }

    TEST(TickerContextTest, ANoticeRepeatsAndThenIsOver)
    {
        TickerContext notice = MakeNotice(10, 3, 5 * second);
        EXPECT_EQ(notice.CheckTime(begin - 1), None);
        EXPECT_EQ(notice.CheckTime(begin + 6 * second), ItsFireTime);
        EXPECT_EQ(notice.CheckTime(begin + 10 * minute), None);
        EXPECT_EQ(notice.CheckTime(begin + 10 * minute + 10 * second), ItsFireTime);
        EXPECT_EQ(notice.CheckTime(begin + 20 * minute + 10 * second), ItsFireTime);
        // Three firings use up the repeats, so it is over long before its end time at 60 minutes.
        EXPECT_EQ(notice.CheckTime(begin + 20 * minute + 11 * second), HasExpired);
    }

    TEST(TickerContextTest, WhatWasDueBeforeTheClientHeardOfItIsNotShown)
    {
        TickerContext notice = MakeNotice(10, 3, 15 * second);
        // Heard after 15 seconds, the first showing is already past, so the next one comes ten
        // minutes later. A notice without repeats has no next one and is still shown at once.
        EXPECT_EQ(notice.CheckTime(begin + 16 * second), None);
        EXPECT_EQ(notice.CheckTime(begin + 10 * minute + 10 * second), ItsFireTime);

        TickerContext single = MakeNotice(0, 0, 20 * second);
        EXPECT_EQ(single.CheckTime(begin + 21 * second), ItsFireTime);
        EXPECT_EQ(single.CheckTime(begin + 22 * second), HasExpired);
    }
}
