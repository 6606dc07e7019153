#pragma once
#include "Framework/Port.h"

struct GetGuildStatusResult;
struct GuildNoti;
struct UnifiedChanged;

// The player's guild, as the network knows its keeper.
class IGuildManager : public Port<IGuildManager> {
public:
    virtual ~IGuildManager() = default;

    virtual bool isJoined() const { return false; }    // the player is in a guild
    virtual bool HasRedMark() const { return false; }
    virtual int dayNo() const { return 0; }    // 0: not known yet

    virtual int GetMyNobility() const { return 0; }    // the player's rank in it

    virtual void OnGuildNotice(const GuildNoti&) {}    // a member came or went, or something changed
    virtual void OnGuildStatus(const GetGuildStatusResult&) {}
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}
};
