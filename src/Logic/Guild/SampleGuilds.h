#pragma once
#include "Entity/Guild.h"

// The guilds of a game without a server. The player begins in one of them; the others he can find and join.
namespace SampleGuilds {
    constexpr int64_t startId = 1000;    // where he begins

    void AddMembers(GuildStatus& guild, int count);

    std::vector<GuildIntroStatus> Find(const std::string& name, int joinType, int tendency);    // 0: any
    std::shared_ptr<GuildStatus> Visit(int64_t id);                                             // with its members; or none
    GuildSettingStatus GetSettings(int64_t id);                                                 // whom it takes
    std::string GetName(int64_t playerNo);                                                      // of that player's guild
    bool IsOldMember(int64_t guildId, int64_t playerNo);    // he was there before the player invited anybody
    bool IsLeader(int64_t playerNo);                        // of one of them
    bool IsNameTaken(const std::string& name);
}
