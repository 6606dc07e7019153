/*
 * Checks how frame times turn into fixed steps and scaled game time, and when LazyClock reports
 * its ticks. StepCounter counts its callbacks and checks inside each step that the game clock
 * stands exactly on that step.
 */
#include "tests/Engine/Scene/SceneTest.h"

#include <cmath>

namespace {
    class StepCounter : public Component {
    public:
        int steps = 0, frames = 0;
        std::function<void()> onStep;

        void OnFixedStep() override
        {
            steps++;
            EXPECT_FLOAT_EQ(clocks.gameDelta, 0.05f);
            EXPECT_EQ(clocks.game, clocks.lastFixedStep);
            if (onStep)
                onStep();
        }
        void OnFrame() override { frames++; }
    };

    class ClocksTest : public SceneTest {
    protected:
        StepCounter& counter = world::Create("Counter")->Add<StepCounter>();
    };

    TEST_F(ClocksTest, StepsFollowScaledTime)
    {
        Frames(200, 0.05);
        EXPECT_EQ(counter.steps, 200) << "one step for each frame of its length";
        // One real second at 1.5 is 1.5 seconds of game time, or 30 more steps of 0.05.
        clocks.timeScale = 1.5f;
        Frames(60, 1.0 / 60);
        EXPECT_EQ(counter.steps, 230);
        clocks.timeScale = 0;
        Frames(60, 1.0 / 60);
        EXPECT_EQ(counter.steps, 230);
        EXPECT_EQ(counter.frames, 320) << "frames go on while time stands still";
        EXPECT_EQ(clocks.gameDelta, 0);
        // Unscaled time is 10 + 1 + 1, game time 10 + 1.5 + 0.
        EXPECT_NEAR(clocks.unscaled, 12, 1e-6);
        EXPECT_NEAR(clocks.game, 11.5, 1e-6);
    }

    TEST_F(ClocksTest, AStallIsNotFollowedByABurst)
    {
        // Game time takes only 0.5 of the 10 seconds, hence ten steps.
        Frames(1, 10);
        EXPECT_EQ(counter.steps, 10);
        EXPECT_NEAR(clocks.game, 0.5, 1e-6);
        EXPECT_EQ(clocks.unscaled, 10);
    }

    TEST_F(ClocksTest, AStepCanStopTheTime)
    {
        // The frame has room for four steps, but the first one stops the clock and the other three
        // are dropped.
        counter.onStep = [] { clocks.timeScale = 0; };
        Frames(1, 0.2);
        EXPECT_EQ(counter.steps, 1);
        EXPECT_NEAR(clocks.game, 0.05, 1e-9);
        EXPECT_NEAR(clocks.gameDelta, 0.05, 1e-6);
    }

    TEST(LazyClock, TicksOnceAFrameAndDropsWhatItMissed)
    {
        LazyClock clock;
        EXPECT_EQ(clock.Advance(0.001), LazyClock::Ms50);
        EXPECT_EQ(clock.Advance(0.01), 0) << "not due yet";
        EXPECT_EQ(clock.Advance(100), LazyClock::Ms50 | LazyClock::Ms100);
        EXPECT_EQ(clock.Advance(100), 0);
        int seconds = 0, minutes = 0;
        // A call yields at most one tick of 50 ms, however much time has passed. The 1200 calls, a
        // second apart, therefore count as 60 seconds.
        for (int i = 0; i < 1200; i++) {
            const auto due = clock.Advance(200 + i);
            seconds += bool(due & LazyClock::S1);
            minutes += bool(due & LazyClock::S60);
        }
        EXPECT_EQ(seconds, 60);
        EXPECT_EQ(minutes, 1);
    }
}
