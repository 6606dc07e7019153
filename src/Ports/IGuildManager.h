#pragma once
#include "Framework/Port.h"

#include <memory>
#include <string>
#include <vector>

struct GetGuildStatusResult;
struct GuildMember;
struct GuildNoti;
struct UnifiedChanged;

// The player's guild, as the network knows its keeper.
class IGuildManager : public Port<IGuildManager> {
public:
    virtual ~IGuildManager() = default;

    virtual bool isJoined() const { return false; }    // the player is in a guild
    virtual bool HasRedMark() const { return false; }
    virtual int dayNo() const { return 0; }    // 0: not known yet

    virtual std::string guildName() const { return {}; }
    virtual std::vector<std::shared_ptr<GuildMember>> members() const { return {}; }    // empty until they have been asked for
    virtual int64_t joinTime() const { return 0; }    // when the player last joined one or left it

    virtual int GetMyNobility() const { return 0; }    // the player's rank in it

    virtual void OnGuildNotice(const GuildNoti&) {}    // a member came or went, or something changed
    virtual void OnGuildStatus(const GetGuildStatusResult&) {}
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}
};
