/*
 * Runs a real GameLogic beneath the test screens, so that a test can open them on a player's own
 * data. SetUp puts the scene objects, the clock and the offline mode in place first and starts the
 * game last, through Restart. TearDown ends the game before the screens it works with go away.
 */
#pragma once
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/GameLogic.h"
#include "Ports/IPlayerManager.h"
#include "tests/View/GUI/Base/Screens.h"

// The screens of a new game without a server.
class OfflineScreensTest : public ScreensTest {
protected:
    void SetUp() override
    {
        ScreensTest::SetUp();
        world::Create("SFX Root");
        world::Create("Clock")->Add<ClockManager>();
        FrontInfo::ClearOnlineMode();
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        Restart();
    }
    void TearDown() override
    {
        game = nullptr;
        DateUtil::getServerZones = nullptr;
        ScreensTest::TearDown();
    }
    // The game ends, and goes on with what was saved.
    void Restart()
    {
        // The old game is destroyed before the new one is built; a direct assignment would
        // construct the second while the first still lives.
        game = nullptr;
        game = std::make_unique<GameLogic>();
        game->Init();
    }
    void Wait(double seconds = 0.25)
    {
        for (double t = 0; t < seconds; t += 0.05)
            Frame(0.05);
    }
    static PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

    std::unique_ptr<GameLogic> game;
};
