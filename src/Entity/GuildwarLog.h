#pragma once
#include "Engine/Base/Registry.h"

// What has happened in a guild war, for the list of its news.

namespace GWarLogType {
    enum : int { None /* all */, OccupationBase, BossKill, Ranking, Alliance, Hostility, QuestSpot };
}

struct GuildwarSpotLog {
    int lv = 0, spotId = 0;
    std::string guildName;    // who held it before
    FIELDS(GuildwarSpotLog, lv, spotId, guildName)
};
struct GuildwarBossKillLog {
    int spotId = 0, buffType = 0;
    FIELDS(GuildwarBossKillLog, spotId, buffType)
};
struct GuildwarRankingLog {
    int rank = 0;
    FIELDS(GuildwarRankingLog, rank)
};
struct GuildwarRelationLog {    // with whom
    std::string guildName;
    int64_t guildUId = 0;
    FIELDS(GuildwarRelationLog, guildName, guildUId)
};
struct GuildwarQuestSpotLog {
    int spotId = 0;
    FIELDS(GuildwarQuestSpotLog, spotId)
};

struct GuildwarLog {
    int64_t uid = 0;
    std::string guildName;
    int guildIdx = 0;    // the team
    int logType = 0;     // a GWarLogType: only its record is there
    std::optional<GuildwarSpotLog> spot;
    std::optional<GuildwarBossKillLog> bossKill;
    std::optional<GuildwarRankingLog> ranking;
    std::optional<GuildwarRelationLog> alliance, hostility;
    std::optional<GuildwarQuestSpotLog> questSpot;
    int64_t time = 0;
    FIELDS(GuildwarLog, uid, guildName, guildIdx, logType, spot, bossKill, ranking, alliance, hostility, questSpot, time)
};
