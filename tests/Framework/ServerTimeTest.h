#pragma once
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "tests/Engine/Scene/SceneTest.h"

// Tests that say what time the server's clock shows. Its zone is UTC.
class ServerTimeTest : public SceneTest {
protected:
    ServerTimeTest()
    {
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        ClockManager::hasGameLogic = [] { return true; };
        ClockManager::readTick = [] { return int64_t(0); };    // time passes only when a test says so
        FrontInfo::SetOnlineForUnitTest();
        clock = world::Create("Clock")->Add<ClockManager>();
        SetTime(DateTime::Of(2018, 3, 9, 12));
    }
    ~ServerTimeTest() override
    {
        DateUtil::getServerZones = nullptr;
        ClockManager::hasGameLogic = nullptr;
        ClockManager::readTick = nullptr;
        FrontInfo::ClearOnlineMode();
    }
    void SetTime(DateTime utc)
    {
        clock->SetServerTime(utc.GetMilliseconds());
        clock->UpdateClock();
    }

    Ref<ClockManager> clock;
};
