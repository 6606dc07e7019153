/*
 * Checks coroutines and delayed calls that belong to a component: when each kind of wait ends, and
 * what ends the routine itself. They append to the string heard, from which a test reads how far
 * they came. Start runs a routine at once up to its first wait; after that the frames, the clocks
 * or an operation's isDone carry it on.
 */
#include "Engine/Scene/Routine.h"

#include "Engine/Scene/Scenes.h"
#include "tests/Engine/Scene/SceneTest.h"

#include <limits>

namespace {
    class Walker : public Component {};

    class RoutineTest : public SceneTest {
    protected:
        const Ref<Object> object = world::Create("Walker");
        Walker& walker = object->Add<Walker>();
        std::string heard;
    };

    // The operation is taken by value, so the coroutine shares in owning it across its waits. The
    // string is only referred to and has to outlive the routine.
    Routine Steps(std::string& heard, std::shared_ptr<AsyncOp> operation)
    {
        heard += "a";
        co_await NextFrame();
        heard += "b";
        co_await Seconds(0.2);
        heard += "c";
        co_await RealSeconds(0.1);
        heard += "d";
        co_await Done(operation);
        heard += "e";
        co_await EndOfFrame();
        heard += "f";
    }

    TEST_F(RoutineTest, GoesOnWhenItsWaitIsOver)
    {
        const auto operation = std::make_shared<AsyncOp>();
        const auto id = routines::Start(&walker, Steps(heard, operation));
        EXPECT_EQ(heard, "a");
        Frames(1);
        EXPECT_EQ(heard, "ab");
        clocks.timeScale = 0;
        Frames(10);
        EXPECT_EQ(heard, "ab") << "seconds stand still with the game";
        // Two frames of 0.05 at double speed make up the 0.2 game seconds. The next two, with the
        // game stopped, make up the 0.1 real ones.
        clocks.timeScale = 2;
        Frames(2);
        EXPECT_EQ(heard, "abc");
        clocks.timeScale = 0;
        Frames(2);
        EXPECT_EQ(heard, "abcd");
        operation->isDone = true;
        EXPECT_TRUE(routines::IsRunning(id));
        // Marks the moment of drawing: "e|f" shows that Done is noticed before it and EndOfFrame
        // goes on after it.
        const auto handler = loop::onDraw.Add([&] { heard += "|"; });
        Frames(1);
        loop::onDraw.Remove(handler);
        EXPECT_EQ(heard, "abcde|f");
        EXPECT_FALSE(routines::IsRunning(id));
    }

    TEST_F(RoutineTest, CallsBackLater)
    {
        // Without a delay the call is made before After returns, so there is nothing to stop and
        // the id is 0.
        EXPECT_EQ(routines::After(&walker, 0, [&] { heard += "now"; }), 0u);
        EXPECT_EQ(heard, "now");
        routines::After(&walker, std::numeric_limits<float>::max(), [&] { heard += "never"; });
        routines::After(&walker, 0.1, [&] { heard += " later"; });
        routines::After(nullptr, 0.1, [&] { heard += " nobody's"; });
        const auto stopped = routines::After(&walker, 0.1, [&] { heard += " stopped"; });
        routines::Stop(stopped);
        Frames(1);
        EXPECT_EQ(heard, "now");
        Frames(5);
        EXPECT_EQ(heard, "now later nobody's");
    }

    TEST_F(RoutineTest, DiesWithItsOwner)
    {
        // The order matters: walker is a plain reference used at the start of each round, so its
        // object may be destroyed only in the last.
        const std::pair<const char*, std::function<void()>> ends[] = {
            {"switched off", [&] { walker.SetEnabled(false); }},
            {"inactive", [&] { object->SetActive(false); }},
            {"destroyed", [&] { world::DestroyNow(object); }},
        };
        for (const auto& [name, end] : ends) {
            // The callback owns a copy, so a count of 1 proves that it was destroyed and not just
            // skipped.
            const auto held = std::make_shared<int>();
            walker.SetEnabled(true);
            routines::NextFrame(&walker, [&, held] { heard += name; });
            end();
            Frames(2);
            EXPECT_EQ(held.use_count(), 1) << "what it held is released: " << name;
        }
        EXPECT_EQ(heard, "");
    }

    TEST_F(RoutineTest, BegunWhileSwitchedOffItSurvivesTheSwitchingOn)
    {
        walker.SetEnabled(false);
        routines::NextFrame(&walker, [&] { heard += "a"; });
        walker.SetEnabled(true);
        Frames(1);
        EXPECT_EQ(heard, "a");
    }

    Routine Failing()
    {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }
    Routine SwitchingOff(Component& owner, std::string& heard)
    {
        co_await NextFrame();
        // The routine still runs on to its next wait, so "a" is written, but it is not resumed
        // after that.
        owner.SetEnabled(false);
        heard += "a";
        co_await NextFrame();
        heard += "never";
    }
    TEST_F(RoutineTest, MayFailOrEndItself)
    {
        const auto failing = routines::Start(&walker, Failing());
        routines::Start(&walker, SwitchingOff(walker, heard));
        Frames(4);
        EXPECT_EQ(TakeErrors(), std::vector<std::string>{"broken"});
        EXPECT_FALSE(routines::IsRunning(failing));
        EXPECT_EQ(heard, "a");
    }
}
