/*
 * Opens the weekly dungeon's screen, fights a battle from there and checks that closing the result
 * leads back to it, and not home.
 */
#include "Framework/Settings/DeveloperConfig.h"
#include "View/GUI/Base/GuiManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

TEST(RoadTest, AWeeklyDungeonLeadsBackToWhereItsDoorsAre)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = DeveloperConfig::Get().misc.dungeonFree = true;
    road.Start();
    road.Wait(3);
    road.GoHome();    // from what greets him
    GuiManager::Get().LoadMainUi(UiId::WeeklyDungeonUi, {}, UiPush::Push);
    road.WaitFor(UiId::WeeklyDungeonUi, 5);
    road.Wait(3);
    // This is a fixed point on the screen and not a button's name, so it depends on the layout and
    // on the wait before it.
    road.Press({505, 525});    // the stage beside the door of the day
    road.WaitFor(UiId::WDBattleReadyPopupUi, 5);
    road.Tap("_startBt");
    road.Tap("Start");
    road.WaitFor(UiId::BattleResultMainUi, 400);
    road.Tap("Ok");
    road.WaitFor(UiId::WeeklyDungeonUi, 20);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
