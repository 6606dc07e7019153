#pragma once
#include "Framework/Port.h"

struct GetGuildStatusResult;
struct GuildNoti;
struct UnifiedChanged;

// The player's guild, as the network knows its keeper.
class IGuildManager : public Port<IGuildManager> {
public:
    virtual ~IGuildManager() = default;

    virtual void OnGuildNotice(const GuildNoti&) {}    // a member came or went, or something changed
    virtual void OnGuildStatus(const GetGuildStatusResult&) {}
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}
};
