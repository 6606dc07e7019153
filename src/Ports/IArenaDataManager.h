#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"
#include "Ports/RankedPlayer.h"

struct ArenaRankingRewardDef;
struct ArenaStatus;
struct GetArenaLogResult;
struct GetArenaRankingResult;

using ArenaUserData = RankedPlayer;
struct ArenaRankingUserData : RankedPlayer {
    int winValue = 0, loseValue = 0;
};

// A fight that is over.
struct ArenaUserRecordData {
    std::string playerName;    // the opponent
    int portraitId = 0;        // one of his heroes
    int64_t logId = 0, lastPlayedTime = 0;
    bool hasWon = false;    // the player
    std::string guildName;
    int increaseValue = 0;    // places that the player climbed
    int lv = 0;
    int64_t uid = 0;
    int badge = 0, nobility = 0;
};

// The player's arena: whom he may fight, how he stands, and what he has earned.
class IArenaDataManager : public Port<IArenaDataManager> {
public:
    virtual ~IArenaDataManager() = default;

    // ---- Of the last replies ----

    virtual std::vector<ArenaUserData> GetMatchingUserData() const { return {}; }
    virtual std::vector<ArenaRankingUserData> GetRankingUserData() const { return {}; }
    virtual std::vector<ArenaUserRecordData> GetRecordData() const { return {}; }    // the newest first
    virtual const ArenaRankingUserData& GetMyRankData() const
    {
        static const ArenaRankingUserData nobody;
        return nobody;
    }
    int GetRankingValue() const { return GetMyRankData().ranking; }
    virtual int GetArenaDayNo() const { return 0; }    // 0: not known yet
    int arenaDayNo() const { return GetArenaDayNo(); }
    virtual int GetArenaReNewCount() const { return 0; }    // how often the player asked for other opponents
    virtual std::vector<const ArenaRankingRewardDef*> GetArenaRankingRewardDefList() const { return {}; }

    // ---- Quests ----

    virtual Quests GetJoinRewards() const { return {}; }              // for taking part today
    virtual Quests GetRankingMissionRewards() const { return {}; }    // for the best place ever
    virtual int GetJoinPointValue() const { return 0; }
    virtual int GetTopRankingValue1B() const { return 0; }
    virtual bool IsArenaJoinRewardable() const { return false; }
    virtual bool IsArenaMissionRewardable() const { return false; }

    // ---- Entries ----

    virtual int GetEnterActiveCount() const { return 0; }
    virtual int GetEnterActiveMaxCount() const { return 0; }
    bool IsArenaMaxPlayableCount() const { return GetEnterActiveCount() == GetEnterActiveMaxCount(); }

    // ---- What the commands bring ----

    virtual void UpdateArenaStatus(const ArenaStatus&) {}
    virtual void UpdateArenaRanking(const GetArenaRankingResult&) {}
    virtual void UpdateArenaRecord(const GetArenaLogResult&) {}

    virtual void RefreshMyParty() {}    // the player has changed who defends him
};
