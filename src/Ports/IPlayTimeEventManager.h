#pragma once
#include "Engine/Base/Registry.h"
#include "Entity/RewardTables.h"
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

#include <memory>

struct PlayTimeStatus {
    int64_t accPlayTime = 0;         // that the server knows of
    std::vector<int> rewardCheck;    // by reward; -1: not taken yet
    FIELDS(PlayTimeStatus, accPlayTime, rewardCheck)
};

// Rewards for minutes played while an event runs. Times in milliseconds.
class IPlayTimeEventManager : public Port<IPlayTimeEventManager> {
public:
    virtual ~IPlayTimeEventManager() = default;

    virtual bool IsEventActive() const { return false; }
    virtual int64_t GetPlayTime() const { return 0; }
    virtual std::shared_ptr<TimedEvent> GetEvent() const { return nullptr; }
    virtual std::shared_ptr<PlayTimeStatus> GetStatus() const { return nullptr; }    // screens note there what was taken
    virtual std::vector<EventPlayTimeRewardInfo> GetRewardInfos() const { return {}; }
    virtual bool HasRewardsToClaim() const { return false; }
    virtual void OnPlayTimeStatus(std::shared_ptr<PlayTimeStatus>) {}
};
