// The player's way through the live title, with a game server beside the client.
#include "Framework/Settings/DeveloperConfig.h"
#include "Net/Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"
#include "tests/App/Road.h"
#include "tests/App/ServerProcess.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

static int GetGold() { return IPlayerManager::Get().GetPlayerData().gold; }

TEST(ServerRoadTest, ThePlayerKeepsWhatHeWonAtTheServer)
{
    const ServerProcess server;
    bool& canSkipTutorials = DeveloperConfig::Instance().misc.tutorialSkipBt;    // else only players without a server can
    canSkipTutorials = true;
    Road road;
    road.onFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };    // replies take their time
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
    canSkipTutorials = false;
}
