#include "Ports/ISceneLoadingManager.h"
#include "Ports/ITutorialManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

static constexpr int firstFight = 101;

static int GetRunning() { return ITutorialManager::Get().GetCurrTaskId(); }

// A new player touches what he is shown, and stands in his first fight. He hears it once.
TEST(RoadTest, ANewPlayerIsLedToHisFirstFight)
{
    Road road;
    road.skipsTutorials = false;
    road.Start();
    road.Wait(2);
    ASSERT_EQ(firstFight, GetRunning());
    road.FollowTutorial();
    road.WaitFor(UiId::BattleMainUi, 20);
    EXPECT_TRUE(ITutorialManager::Get().IsEndTutorial(firstFight));
    road.Restart();
    road.Wait(2);
    EXPECT_EQ(-1, GetRunning());
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// He ends the game in the middle of it: it waits for him, until he skips it.
TEST(RoadTest, ATutorialGoesOnTheNextTime)
{
    Road road;
    road.skipsTutorials = false;
    road.Start();
    road.Wait(2);
    road.Restart();
    road.Wait(2);
    EXPECT_EQ(firstFight, GetRunning());
    road.skipsTutorials = true;
    road.Wait(3);
    EXPECT_EQ(-1, GetRunning());
    road.skipsTutorials = false;
    road.Restart();
    road.Wait(2);
    EXPECT_EQ(-1, GetRunning());
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
