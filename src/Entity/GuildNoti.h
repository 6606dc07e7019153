#pragma once
#include "Entity/DefaultResult.h"
#include "Entity/Guild.h"
#include "Entity/GuildChange.h"
#include "Entity/GuildwarChange.h"
#include "Entity/GuildwarLog.h"

// What the server tells unasked of the player's guild and of the guild war.

struct GuildNoti : GuildChange {
    std::shared_ptr<GuildMember> joinMember;
    std::string terminateMemberName;    // who left, or was removed
    int64_t terminateMemberUid = 0;
    FIELDS_ON(GuildNoti, GuildChange, joinMember, terminateMemberName, terminateMemberUid)
};

struct GuildwarResult {
    std::string resultText;
    FIELDS(GuildwarResult, resultText)
};
struct GuildwarNoti {
    std::optional<GuildwarResult> result;    // the war is over
    std::vector<GuildwarLog> logs;
    std::shared_ptr<GuildwarStatusChange> guildwarChange;
    std::vector<GuildwarPosStatusChange> posStatusChanges;
    FIELDS(GuildwarNoti, result, logs, guildwarChange, posStatusChanges)
};

// The push "noti". Its payload stands beside its name.
struct Guild_Noti {
    std::string cmd;
    std::shared_ptr<GuildNoti> guildNoti;
    std::optional<GuildwarNoti> guildwarNoti;
    FIELDS(Guild_Noti, cmd, guildNoti, guildwarNoti)
};
