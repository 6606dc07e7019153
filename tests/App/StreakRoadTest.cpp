#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Option/BattleOption.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

TEST(RoadTest, AStreakGoesFromBattleToBattle)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    road.GoHome();    // from what greets him
    OpenReadyPopup(StageId(10101));
    road.Fight();
    road.Tap("Retry");
    road.Tap("BattleReady");
    road.Tap("_battleStreakBt");
    road.Tap("_okBt");
    for (int battle = 0; battle < 3; battle++) {
        road.WaitFor(UiId::BattleMainUi, 60);
        road.WaitFor(UiId::BattleResultMainUi, 400);
    }
    road.Tap("Home");
    road.WaitFor(UiId::HomeMainUi, 30);
    EXPECT_FALSE(BattleStreakStatus::IsProgressing());    // or the next dungeon that he looks at begins by itself
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// Their popups stay below the party and begin the next battle by themselves: once each.
TEST(RoadTest, AStreakInADungeonFightsOneBattleAtATime)
{
    for (const int stage : {11101, 500101, 510101}) {
        Road road;
        DeveloperConfig::Get().misc.contentsUnlock = DeveloperConfig::Get().misc.dungeonFree = true;
        DeveloperConfig::Get().misc.battleTreakAlways = true;
        road.Start();
        road.Wait(3);
        road.GoHome();    // from what greets him
        BattleOption::Get().streakOption.ignoreFail = true;
        OpenReadyPopup(StageId(stage));
        road.Tap("_startBt");
        road.Tap("_battleStreakBt");
        road.Tap("_okBt");
        for (size_t battle = 1; battle <= 3; battle++) {
            road.WaitFor(UiId::BattleMainUi, 60);
            road.WaitFor(UiId::BattleResultMainUi, 400);
            EXPECT_EQ(battle, BattleStreakStatus::GetBattleResults().size()) << stage;
        }
        EXPECT_TRUE(road.GetErrors().empty()) << stage << road.GetErrors().front();
    }
}

// The boss's popup stands below the one that he began from.
TEST(RoadTest, AStreakPassesOtherDungeons)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = DeveloperConfig::Get().misc.battleTreakAlways = true;
    road.Start();
    road.Wait(3);
    road.GoHome();    // from what greets him
    OpenReadyPopup(StageId(11101));
    OpenReadyPopup(StageId(10101));
    road.Tap("_battleReadyBt");
    road.Tap("_battleStreakBt");
    road.Tap("_okBt");
    for (int battle = 0; battle < 2; battle++) {
        road.WaitFor(UiId::BattleMainUi, 60);
        road.WaitFor(UiId::BattleResultMainUi, 400);
    }
    EXPECT_EQ(2, BattleStreakStatus::GetSuccessCount());
}
