#include "Framework/Settings/DeveloperConfig.h"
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
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
