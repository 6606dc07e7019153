// The player's way through the live title, with a game server beside the client.
#include "Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"
#include "tests/App/Road.h"
#include "tests/App/ServerProcess.h"

#include <gtest/gtest.h>

static int GetGold() { return IPlayerManager::Get().GetPlayerData().gold; }

TEST(ServerRoadTest, ThePlayerKeepsWhatHeWonAtTheServer)
{
    const ServerProcess server;
    Road road;
    road.onFrame = PlayAtServer;
    road.Start();
    const int goldBefore = GetGold();
    road.Tap("_enterExploreBtn");
    road.TapStage(10101);
    road.Fight();
    road.GoHome();
    const int gold = GetGold();
    EXPECT_GT(gold, goldBefore);
    road.Restart();
    EXPECT_EQ(GetGold(), gold);
    road.Tap("_enterExploreBtn");
    road.TapStage(10201);    // the next one is open
    road.WaitFor(UiId::BattleReadyPopupUi, 10);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
