/*
 * Tests everything that tells or scales time, without waiting for any of it. ClockTest replaces
 * the tick source of the ClockManager with a number that Pass moves on, and server times are set
 * by hand. TimeTest runs scene frames of a chosen length and looks at the shared clocks. Between
 * them stand the texts that show server times and the points gained over time, which are worked
 * out from plain numbers.
 */
#include "Framework/Time/ClockManager.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/QvTextSymbols.h"
#include "Framework/Time/BackoffWaitTime.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Framework/Time/TimeSystem.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    constexpr int64_t hour = DateUtil::HourInMillisec;

    class ClockTest : public SceneTest {
    protected:
        ClockTest()
        {
            ClockManager::hasGameLogic = [] { return true; };
            // The hooks are static and must be in place before the clock is created. This one
            // refers to the test itself, so the destructor has to clear it or later tests would
            // call into a dead object.
            ClockManager::readTick = [this] { return tick; };
            FrontInfo::SetOnlineForUnitTest();
            clock = world::Create("Clock")->Add<ClockManager>();
        }
        ~ClockTest() override
        {
            ClockManager::hasGameLogic = nullptr;
            ClockManager::readTick = nullptr;
            ClockManager::requestServerTime = nullptr;
            FrontInfo::ClearOnlineMode();
        }
        void Pass(int64_t ms)
        {
            // The clock sees the new tick only in UpdateClock, so both steps belong together.
            tick += ms;
            clock->UpdateClock();
        }
        int64_t tick = 1000;
        Ref<ClockManager> clock;
    };

    TEST_F(ClockTest, RunsOnTheTickCountThroughItsWrap)
    {
        // The count stands 500 below its highest value: the first 100 stay below it, the next 500
        // go 100 past it. The checks after the wrap allow for one millisecond.
        tick = 0x7fffffff - 500;
        clock->SetServerTime(1'000'000);
        Pass(100);
        EXPECT_EQ(ClockManager::serverTime(), 1'000'100);
        Pass(500);    // the count begins anew after 0x7fffffff
        EXPECT_NEAR(double(ClockManager::serverTime()), 1'000'600, 1);
        Pass(400);
        EXPECT_NEAR(double(ClockManager::serverTime()), 1'001'000, 1);
    }

    TEST_F(ClockTest, FollowsTheDeviceOffline)
    {
        FrontInfo::ClearOnlineMode();
        clock->SetServerTime(1'000'000);
        Pass(100);
        // Offline the server time set above has no effect. The device's clock runs on between the
        // two readings, hence the wide tolerance.
        EXPECT_NEAR(double(ClockManager::serverTime()), double(DateUtil::GetDeviceTimeForOffline()), 1000);
    }

    TEST_F(ClockTest, DaysBeginAtTheResetHourOfTheServer)
    {
        clock->SetServerUtcOffset(hour);
        // 3:59:59 UTC is 4:59:59 on a server one hour ahead and 12:59:59 in Korea. One second
        // later both reset hours, 5 and 13, are reached, so both day numbers go up by one.
        clock->SetServerTime(DateTime::Of(2018, 3, 9, 3, 59, 59).GetMilliseconds());
        Pass(0);
        const int before = clock->GetDayNo(5), beforeKor = clock->GetDayNo_WithKor(13);
        Pass(1000);
        EXPECT_EQ(clock->GetDayNo(5), before + 1);
        EXPECT_EQ(clock->GetDayNo_WithKor(13), beforeKor + 1);
    }

    TEST_F(ClockTest, AsksTheServerWhenItDiffersFromTheDevice)
    {
        int asked = 0, done = 0;
        ClockManager::requestServerTime = [&](auto answer) { asked++, answer(5'000'000); };
        const auto onDone = [&] { done++; };
        clock->DoTimeSync(onDone);
        EXPECT_EQ(done, 0);    // the server never told a time
        // Two seconds apart is near enough: the callback runs without a request. At six seconds
        // the server is asked first, and its answer replaces the time.
        clock->SetServerTime(DateUtil::GetDeviceTimeForOffline() + 2000);
        clock->DoTimeSync(onDone);
        EXPECT_EQ(std::pair(asked, done), std::pair(0, 1));
        clock->SetServerTime(DateUtil::GetDeviceTimeForOffline() + 6000);
        clock->DoTimeSync(onDone);
        EXPECT_EQ(std::pair(asked, done), std::pair(1, 2));
        Pass(10);
        EXPECT_EQ(ClockManager::serverTime(), 5'000'010);
    }

    TEST_F(ClockTest, CountsTimePlayedButNoJumps)
    {
        clock->SetServerTime(1'000'000);
        Pass(3000);
        // A single step of 20 seconds is taken for a jump and not counted. With the 1000 passed
        // while counting is off left out as well, 3000 + 500 remain.
        Pass(20'000);
        clock->EnableAccumulatingActivatingTime(false);
        Pass(1000);
        clock->EnableAccumulatingActivatingTime(true);
        Pass(500);
        EXPECT_EQ(clock->activatingTime(), 3500);
    }

    TEST_F(ClockTest, TextsShowServerTimesOnTheDevicesClock)
    {
        // The server is one hour ahead of the device, so 05:00 there is 4:00 here. Tags match in
        // any case, and the blanks inside them go.
        clock->SetServerUtcOffset(DateUtil::deviceUtcOffsetMsec() + hour);
        EXPECT_EQ(QvTextSymbols::InterpretText("Reset at [localtime] 05:00 [/LOCALTIME] daily"), "Reset at 4:00 daily");
        EXPECT_EQ(QvTextSymbols::InterpretText("[LocalTime]24:00[/LocalTime]"), "23:00");
        // A time that cannot be read stays in the text with a mark; a tag that is never closed
        // leaves the text as it was.
        EXPECT_EQ(QvTextSymbols::InterpretText("[LocalTime]abc[/LocalTime]!"), "abc(Error)!");
        for (const char* plain : {"", "[ff0000]red[-]", "[LocalTime]5:00"})
            EXPECT_EQ(QvTextSymbols::InterpretText(plain), plain);
        clock->SetServerUtcOffset(DateUtil::deviceUtcOffsetMsec());
        // Without a difference 24:00 stays and does not turn into 0:00.
        EXPECT_EQ(QvTextSymbols::InterpretText("[LocalTime]24:00[/LocalTime]"), "24:00");
    }

    TEST(TimeStepPnt, GainsAPointPerStepUpToTheMaximum)
    {
        // 90 seconds have passed since 1000: one full step of 60 gives the sixth point and moves
        // the time to 61,000. 30 seconds are left to the next point, and the three after it take
        // 180 more, so 210 to the maximum.
        const auto some = TimeStepPntUtil::NormalizeTimeStepPnt(5, 1000, 10, 60'000, 91'000);
        EXPECT_EQ(some.newPnt, 6);
        EXPECT_EQ(some.newTime, 61'000);
        EXPECT_EQ(some.timeLeftToNext, 30'000);
        EXPECT_EQ(some.timeLeftToMax, 210'000);
        const auto even = TimeStepPntUtil::NormalizeTimeStepPnt(5, 1000, 10, 60'000, 121'000);
        EXPECT_EQ(std::pair(even.newPnt, even.timeLeftToNext), std::pair(7, int64_t(0)));
        // Points above the maximum are cut to it, and the time moves up to now.
        const auto above = TimeStepPntUtil::NormalizeTimeStepPnt(15, 1000, 10, 60'000, 91'000);
        EXPECT_EQ(std::pair(above.newPnt, above.newTime), std::pair(10, int64_t(91'000)));
        const auto ahead = TimeStepPntUtil::NormalizeTimeStepPnt(5, 20'000'000'000, 10, 60'000, 10'000'000'000);
        EXPECT_EQ(ahead.newPnt, 10) << "stored while the date was wrong";
        // The float variant keeps the started step: 90 / 60 = 1.5 points on top of 5.
        const auto fraction = TimeStepPntUtil::NormalizeTimeStepPntWithFloat(5, 1000, 10, 60'000, 91'000);
        EXPECT_FLOAT_EQ(fraction.newPnt, 6.5f);
    }

    class TimeTest : public SceneTest {
    protected:
        TimeTest() { time = world::Create("Time")->Add<TimeSystem>(); }
        // The scale belongs to the shared clocks and would slow or stop the tests that follow.
        ~TimeTest() override { clocks.timeScale = 1; }
        Ref<TimeSystem> time;
    };

    TEST_F(TimeTest, StandsStillUntilEveryPauseIsOver)
    {
        std::string heard;
        const auto handler = TimeSystem::onPaused.Add([&](bool paused) { heard += paused ? "p" : "r"; });
        time->Pause();
        time->Pause();
        time->Resume();
        // Two pauses need two resumes. Listeners hear only the first pause and the last resume.
        EXPECT_EQ(clocks.timeScale, 0);
        time->Resume();
        EXPECT_EQ(clocks.timeScale, 1);
        EXPECT_EQ(heard, "pr");
        TimeSystem::onPaused.Remove(handler);
    }

    TEST_F(TimeTest, FactorsMultiplyAndAReasonForcesNormalSpeed)
    {
        time->_instantTimeScale = 0.5f;
        time->SetBattleSpeedHigh();
        Frames(1);
        // The battle speed adds a factor of 1.5 to the 0.5. Forcing normal speed takes out that
        // factor alone, so 0.5 remains.
        EXPECT_FLOAT_EQ(clocks.timeScale, 0.75f);
        time->SetForceNormalSpeed(TimeSystem::ForceNormalSpeedFlags::ByBattlePause, true);
        Frames(1);
        EXPECT_FLOAT_EQ(clocks.timeScale, 0.5f);
    }

    TEST_F(TimeTest, EverySecondHasTwentySteps)
    {
        int steps = 0, seconds = 0;
        while (steps < 60) {
            Frames(1, 0.05);
            // A frame may pass without a new step, so a second counts only when the step count has
            // moved; otherwise it could be counted twice.
            seconds += steps != TimeEx::fixedTickCnt && TimeEx::isEachSecond;
            steps = TimeEx::fixedTickCnt;
        }
        EXPECT_EQ(seconds, 3);
    }

    TEST_F(TimeTest, WaitsGrowWithEveryFailure)
    {
        Frames(30, 0.3);
        BackoffWaitTime gate(1);
        // The first entry is free; after that each failure doubles the wait. The tolerance covers
        // the one frame of 0.1 by which the loop may notice late.
        for (const double wait : {0.0, 2.0, 4.0}) {
            const double start = clocks.unscaled;
            while (!gate.TryEnter())
                Frames(1, 0.1);
            EXPECT_NEAR(clocks.unscaled - start, wait, 0.11);
            // Whoever is inside keeps others out until Exit, whose false reports a failure.
            EXPECT_FALSE(gate.TryEnter());
            gate.Exit(false);
        }
    }
}
