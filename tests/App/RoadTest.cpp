// The way of a player through the game, as he goes it: by touches alone.
#include "tests/App/Road.h"

#include "Engine/Draw/Screen.h"
#include "Engine/Ui/UICamera.h"

#include <cstdlib>
#include <gtest/gtest.h>
#include <random>

TEST(RoadTest, FromTheTitleThroughFightsAndHomeAgain)
{
    Road road;
    road.Start();
    road.Tap("_enterExploreBtn");
    road.TapStage(10101);
    road.Fight();
    road.Tap("Next");    // its popup comes up over the map
    road.Fight();
    road.CloseLevelUp();
    road.Tap("Tutorial");    // takes him home
    road.WaitFor(UiId::HomeMainUi, 10);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// The opening leads on to the realm, and never comes again.
TEST(RoadTest, ANewPlayerSeesTheOpeningOnce)
{
    constexpr double opening = 90;
    Road road;
    road.hasSeenOpening = false;
    int fights = 0;
    road.onFrame = [&, wasFighting = false]() mutable {
        const bool isFighting = road.IsOpen(UiId::BattleMainUi);
        fights += isFighting && !std::exchange(wasFighting, isFighting);
    };
    road.Begin();
    road.WaitFor(UiId::BattleMainUi, opening);
    road.WaitFor(UiId::HomeMainUi, opening);
    EXPECT_GE(fights, 1);
    fights = 0;
    road.Restart();
    EXPECT_EQ(0, fights);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, WhoSkipsTheOpeningIsAtHomeAtOnce)
{
    constexpr double atOnce = 5;
    Road road;
    road.hasSeenOpening = false;
    road.Begin();
    road.Tap("Skip");
    road.Tap("_cancelBt");    // he thinks again
    road.Tap("Skip");
    road.Tap("_okBt");
    road.WaitFor(UiId::HomeMainUi, atOnce);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// Taps twice and everywhere, the back key at any moment: while a scene loads, in the fight, at its end.
static std::function<void()> RoughHands(unsigned seed)
{
    return [random = std::mt19937(seed)]() mutable {
        const auto below = [&](int limit) { return int(random() % unsigned(limit)); };
        const Vec2 place{float(below(screen::Width())), float(below(screen::Height()))};
        for (int touches = below(4) == 0 ? 2 : 0; touches > 0; touches--) {
            UICamera::Press(1, place);
            UICamera::Release(1);
        }
        if (below(60) == 0)
            UICamera::Key("Escape");
    };
}

// He may quit by that, but he is never stuck. ROAD_ROUNDS=100 for a longer try.
TEST(RoadTest, RoughHandsDoNoHarm)
{
    const char* const wanted = std::getenv("ROAD_ROUNDS");
    const unsigned rounds = wanted ? unsigned(std::atoi(wanted)) : 5;
    Road road;
    const auto beRough = [&](unsigned seed, double seconds) {
        road.onFrame = RoughHands(seed);
        road.Wait(seconds);
        road.onFrame = nullptr;
        road.GoHome();
        for (const std::string& error : road.GetErrors()) {
            const bool isOfMachine = error.find("No browser") != error.npos;
            EXPECT_TRUE(isOfMachine) << error << " after " << seed;
        }
        return !testing::Test::HasFailure();
    };
    road.hasSeenOpening = false;
    road.Begin();
    ASSERT_TRUE(beRough(0, 60));
    for (unsigned seed = 1; seed <= rounds; seed++) {
        road.Tap("_enterExploreBtn");
        road.TapStage(10101);
        road.Tap("_battleReadyBt");
        road.Tap("Start");
        ASSERT_TRUE(beRough(seed, 40));
        ASSERT_TRUE(beRough(seed, 20));    // among all the screens that home leads to
    }
}
