/*
 * Holds guild war standings as records without logic. GuildwarSeasonStatus is the outermost one:
 * it points to three single guild rows and gathers further results by season and by round. Guild
 * rows sit behind shared pointers, so a place can be without one.
 */
#pragma once
#include "Engine/Base/Registry.h"

#include <memory>

// Rankings of the guild war, within a season and over all of them.

struct GWarGuildRankingData {
    int64_t guildUId = 0;
    int rank = 0, lastRank = 0;
    int tier = 0;
    std::string name, leaderName;
    int nationCode = 0, lv = 0;
    int64_t score = 0;
    std::vector<int> badgeUnits, matchRecords;
    FIELDS(
        GWarGuildRankingData, guildUId, rank, lastRank, tier, name, leaderName, nationCode, lv, score, badgeUnits, matchRecords)
};

struct GWarMemberRankingData {
    int rank = 0;
    std::string name;
    int lv = 0, attendCount = 0;
    int64_t score = 0;
    FIELDS(GWarMemberRankingData, rank, name, lv, attendCount, score)
};

struct GuildwarSeasonRanking {    // of the guild that was asked for
    int season = 0, tier = 0, rank = 0, point = 0;
    FIELDS(GuildwarSeasonRanking, season, tier, rank, point)
};

struct GuildwarRoundRanking {
    int round = 0;
    // A gap is a null pointer and still counts in the size, so a loop has to test each element
    // before it reads it.
    std::vector<std::shared_ptr<GWarGuildRankingData>> teamDataArray;    // with gaps
    FIELDS(GuildwarRoundRanking, round, teamDataArray)
};

struct GuildwarSeasonStatus {
    // All three start out null and need a test before use.
    std::shared_ptr<GWarGuildRankingData> prevSeasonBestTeamData, currSeasonBestTeamData, myRanking;
    std::vector<GuildwarSeasonRanking> seasonRanking;
    std::vector<GuildwarRoundRanking> roundRanking;
    FIELDS(GuildwarSeasonStatus, prevSeasonBestTeamData, currSeasonBestTeamData, myRanking, seasonRanking, roundRanking)
};
