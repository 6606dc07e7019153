#pragma once
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/GameLogic.h"
#include "Ports/IPlayerManager.h"
#include "tests/Engine/Scene/SceneTest.h"

// A new game without a server, with its true content.
class OfflineGameTest : public SceneTest {
protected:
    OfflineGameTest()
    {
        FrontInfo::ClearOnlineMode();
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        ClockManager::hasGameLogic = [] { return true; };
        clock = world::Create("Clock")->Add<ClockManager>();
        clock->UpdateClock();
        Restart();
    }
    ~OfflineGameTest() override
    {
        _game = nullptr;
        DateUtil::getServerZones = nullptr;
        ClockManager::hasGameLogic = nullptr;
    }

    // The game ends, and goes on with what was saved.
    void Restart()
    {
        _game = nullptr;
        _game = std::make_unique<GameLogic>();
        _game->Init();
    }
    // It stands still there until the next frame.
    void SetTime(DateTime utc)
    {
        FrontInfo::SetOnlineForUnitTest();    // only then it takes a time
        clock->SetServerTime(utc.GetMilliseconds());
        clock->UpdateClock();
        FrontInfo::ClearOnlineMode();
    }
    void PassSecond() { _game->OnLazyUpdate(LazyUpdateType::Every1s); }    // without a frame
    static PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

    Ref<ClockManager> clock;

private:
    std::unique_ptr<GameLogic> _game;
};
