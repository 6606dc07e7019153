#pragma once
#include "Framework/Port.h"

struct GuildwarStatusChange;

// The guild war, as the network knows its keeper.
class IGuildwarManager : public Port<IGuildwarManager> {
public:
    virtual ~IGuildwarManager() = default;

    virtual void OnGuildwarNoti(const GuildwarStatusChange&) {}

    // While its map is open. The second tick is the diplomacy clock's.
    virtual void OnEvery100ms() {}
    virtual void OnEverySecond() {}
};
