#pragma once
#include "Framework/Port.h"

#include <string>

// What the game has notifications for.
namespace LocalPushId {
    enum : int {
        SteminaFull = 10000,
        NewAttention,    // tomorrow's reward of a new player
        Test,
        DailyMissionId1 = 204040,    // missions of DailyMissionDB that have their hours; three days each: + 0, 1, 2
        DailyMissionId2 = 204050,
        DailyMissionId3 = 204060,
        DailyMissionId4 = 204070
    };
}

// Notifications that the phone shows by itself later, while nobody plays.
class ILocalPush : public Port<ILocalPush> {
public:
    virtual ~ILocalPush() = default;

    // Replaces the one with the same number.
    virtual void RegisterLocalPush(const std::string& /*title*/, const std::string& /*msg*/, int /*pushId*/, int64_t /*afterSec*/)
    {
    }
    virtual void UnregisterLocalPush(int /*pushId*/) {}
    virtual void SetLocalPushDailyMission(bool /*on*/) {}
};
