#pragma once
#include "Framework/Port.h"

#include <memory>

struct WorldRaidStatus;

// The raid that all guilds fight together, and the player's entries.
class IWorldRaidManager : public Port<IWorldRaidManager> {
public:
    virtual ~IWorldRaidManager() = default;

    virtual std::shared_ptr<WorldRaidStatus> GetRaidStatus() const { return nullptr; }
    virtual void SetRaidStatus(const std::shared_ptr<WorldRaidStatus>&) {}
    virtual int GetDayNo() const { return 0; }    // the arena's; 0: not known yet
    virtual void SetDayNoWithArenaDayNo(int) {}
    virtual bool CanGetReward() const { return false; }
    virtual int GetEnterActiveCount() const { return 0; }
    virtual int GetEnterActiveMaxCount() const { return 0; }
};
