#pragma once
#include "Framework/Port.h"

#include <string>

// Notifications that the phone shows by itself later, while nobody plays.
class ILocalPush : public Port<ILocalPush> {
public:
    // The kinds that the game sends.
    static constexpr int Stamina = 10000, NewUserAttendance = 10001;

    virtual ~ILocalPush() = default;

    virtual void RegisterLocalPush(
        int /*pushId*/, const std::string& /*title*/, const std::string& /*text*/, int64_t /*afterSeconds*/)
    {
    }
    virtual void UnregisterLocalPush(int /*pushId*/) {}
    virtual void SetLocalPushDailyMission(bool /*isOn*/) {}
};
