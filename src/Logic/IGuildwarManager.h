#pragma once
#include "Framework/Port.h"

struct GuildwarStatusChange;

// The guild war, as the network knows its keeper.
class IGuildwarManager : public Port<IGuildwarManager> {
public:
    virtual ~IGuildwarManager() = default;

    virtual void OnGuildwarNoti(const GuildwarStatusChange&) {}
};
