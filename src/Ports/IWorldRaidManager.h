#pragma once
#include "Framework/Port.h"

#include <memory>

struct WorldRaidStatus;

// The raid that the guilds fight together, as the server told of it last.
class IWorldRaidManager : public Port<IWorldRaidManager> {
public:
    virtual ~IWorldRaidManager() = default;

    virtual std::shared_ptr<WorldRaidStatus> raidStatus() const { return nullptr; }
    virtual void SetRaidStatus(std::shared_ptr<WorldRaidStatus>) {}
    virtual bool canGetReward() const { return false; }

    virtual int dayNo() const { return 0; }    // the arena's; 0: not known yet
    virtual void SetDayNoWithArenaDayNo(int) {}

    virtual int GetEnterActiveCount() const { return 0; }    // how often the player may fight now
    virtual int GetEnterActiveMaxCount() const { return 0; }
};
