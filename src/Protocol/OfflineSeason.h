#pragma once
#include "Entity/GuildwarSeason.h"

struct GuildwarStatus;
struct GuildwarTeamData;

// Without a server: the season of the guild war. It has ten rounds, in which a thousand kingdoms collect points. All that the
// screens tell of it comes from here.
namespace OfflineSeason {
    constexpr int ROUNDS = 10;

    void RefuseOutsideHours();    // that the player's kingdom has chosen

    int GetRound();                                    // the one that is on
    std::vector<GWarGuildRankingData> GetRanking();    // all kingdoms, the best first
    GWarGuildRankingData GetOwn();
    GWarGuildRankingData GetLastChampion();
    std::vector<int64_t> GetMembers(int64_t kingdom);    // their numbers. The first leads it, if it isn't the player's
    int GetTier();                                       // of the player's kingdom, by the rounds that are over

    std::shared_ptr<GuildwarTeamData> Describe(const GWarGuildRankingData& kingdom);    // with the season's points
    std::vector<std::shared_ptr<GuildwarTeamData>> MakeRivals(int count);               // who stand near the player's kingdom

    void FollowKingdom(GuildwarTeamData& own);    // which changes while the war is on

    // Eight kingdoms meet in a round. Those without a base on this map meet on another one.
    std::vector<std::shared_ptr<GuildwarTeamData>> FindKingdomsOfOtherMap(const GuildwarStatus& war);

    void CountFight();
    // The war's day is over: its points count, and whoever fought is rewarded. The tenth round ends the season.
    void EndRound(const GuildwarStatus& war);
    bool IsSettled(const GuildwarStatus& war);    // that has been done

    bool CanTakeReward();    // for the last season
    void SendReward();
}
