#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"

#include <functional>

struct GetMyGwarGuildRankingResult;
struct GuildwarStatus;
struct GwarDailyQuestDef;

// A guild in a round of the guild war.
struct GuildwarTeamInfo {
    int64_t guildUId = 0;
    std::string guildName;
    std::vector<int> badgeUnits;
    int nationalFlag = 0, gulidTier = 0;
    std::string guildLeader;
    int guildMemberCnt = 0, guildMemberMaxCnt = 0;
    int guildRankingValue = 0;    // from 0; -1: no points yet. The best guilds of the seasons count from 1.
    int64_t guildPointValue = 0;
    int teamFlagValue = 0;    // its team on the map
};

// A guild in the season's ranking.
struct GuildwarRankingTeamInfo {
    int64_t guildUId = 0;
    int guildRankingValue = 0, guildPrevRankingValue = 0;
    std::string guildLeader, guildName;
    int nationCode = 0, classNumber = 0;
    int64_t score = 0;
    int guildMemberCnt = 0;
    std::vector<int> badgeUnits, matchRecords;
};

struct GuildwarMyGuildMemberRankingInfo {
    int rank = 0;
    std::string name;
    int lv = 0, attendCount = 0;
    int64_t score = 0;
};

// What the screens between the rounds show of the guild war.
class IGuildwarSeasonManager : public Port<IGuildwarSeasonManager> {
public:
    virtual ~IGuildwarSeasonManager() = default;

    virtual std::vector<GuildwarTeamInfo> GetMatchingsTeamInfo() const
    {
        return {};
    }    // of this round, the player's guild first
    virtual GuildwarTeamInfo GetPrevSeasonBestTeamInfo() const { return {}; }
    virtual GuildwarTeamInfo GetCurrSeasonBestTeamInfo() const { return {}; }
    virtual int GetMyTeamTier() const { return 0; }
    virtual int GetTotalRoundCnt() const { return 0; }
    virtual int GetCurrentRoundNo() const { return 0; }
    virtual int GetCurrentSeasonNo() const { return 0; }
    virtual bool canGetReward() const { return false; }    // of the season
    virtual std::shared_ptr<GuildwarStatus> GetGuildwarStatus() const { return nullptr; }
    virtual void UpdateGuildwarStatus(int /*season*/, int /*round*/, int /*totalRoundCnt*/, std::shared_ptr<GuildwarStatus>) {}

    // For which round the season's page last asked.
    virtual int lastRound() const { return 0; }
    virtual void SetLastRound(int) {}

    // ---- The guild that was last looked at, and its members ----

    virtual std::vector<GuildwarMyGuildMemberRankingInfo> GetMyGuildMemberRankingsInfo() const { return {}; }
    virtual GuildwarMyGuildMemberRankingInfo GetMyGuildBestMemberRankingInfo() const { return {}; }
    virtual GuildwarRankingTeamInfo GetMyGuildwarRankingTeamInfo() const { return {}; }
    virtual int GetMyRankingInfoNation() const { return 0; }
    virtual int GetMyGuildTendency() const { return 0; }
    virtual int64_t GetMyGuildCreateTime() const { return 0; }
    virtual void UpdateMyGuildwarRankingInfo(const GetMyGwarGuildRankingResult&) {}

    // ---- Missions ----

    virtual Quests GetGwarMissonQuests() const { return {}; }
    virtual void DoProcessLeagueMission(Quests) {}    // replaces them
    virtual bool HasResolvedQuest() const { return false; }
    virtual Quests GetResolvedQuestList() const { return {}; }

    // What a reply last changed of the diplomacy's quests.
    virtual std::vector<QuestChange> GetUnifiedChangedDiplomacyQuests() const { return {}; }
    virtual void SetOnUnifiedChangedDiplomacyQuests(std::function<void(const std::vector<QuestChange>&)>) {}
};

// The same missions as the war's map counts them: one after the other.
class IGWarQuestDataManager : public Port<IGWarQuestDataManager> {
public:
    virtual ~IGWarQuestDataManager() = default;

    virtual void DoProcessGWarQuest(Quests) {}                                    // replaces them
    virtual std::shared_ptr<Quest> GetCurrentQuest() const { return nullptr; }    // null: nothing to show
    virtual const GwarDailyQuestDef* GetCurrentQuestDef() const { return nullptr; }
    virtual int GetCurrentCoinCount() const { return 0; }
};
