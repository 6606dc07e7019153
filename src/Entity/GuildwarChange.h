#pragma once
#include "Entity/Guildwar.h"

// Changes of the guild war, in replies and in pushes. What is absent did not change. A change whose seqNo is lower than that
// of the last one came too late.

struct GwarTechLevelChange {
    int techId = 0, lv = 0;
    FIELDS(GwarTechLevelChange, techId, lv)
};

struct GuildwarPlayerDataChange {
    int teamIdx = 0;    // of the player
    std::optional<FloatChange> lastMana, lastSupply, lastTechPnt;
    std::optional<IntChange> friendlyPnt;
    std::optional<std::vector<int64_t>> lastWeaponTime;
    std::optional<IntChange> x, y;
    bool changePosByMove = false;          // set by the client: the player walked, he was not thrown out
    std::optional<IntChange> addTechId;    // learned, at level 0
    std::optional<GwarTechLevelChange> techLevel;
    std::optional<IntChange> attackWinCount, defenseWinCount;
    std::optional<std::vector<int64_t>> nominatedCharIds;
    int seqNo = 0;
    FIELDS(GuildwarPlayerDataChange, teamIdx, lastMana, lastSupply, lastTechPnt, friendlyPnt, lastWeaponTime, x, y,
        changePosByMove, addTechId, techLevel, attackWinCount, defenseWinCount, nominatedCharIds, seqNo)
};

struct GuildwarTeamDataChange {
    int teamIdx = 0;
    std::shared_ptr<GuildwarResource> resource;    // all of it
    float totalPoint = 0;
    std::optional<std::vector<GuildwarSpotBuff>> mobBuffs;
    FIELDS(GuildwarTeamDataChange, teamIdx, resource, totalPoint, mobBuffs)
};

struct GuildwarSpotFightNumChange {
    std::vector<int> fightTeams, fightTeamNums;
    FIELDS(GuildwarSpotFightNumChange, fightTeams, fightTeamNums)
};

struct GuildwarSpotDataChange {
    int x = 0, y = 0;
    std::optional<IntChange> lv;
    std::optional<FloatChange> exp, expDelta, stability, stabilityDelta;
    int occupationCount = 0;    // always there
    std::optional<IntChange> building;
    std::optional<GuildwarSpotFightNumChange> fightNum;
    std::optional<IntChange> state;
    std::optional<LongChange> lastOccupationTime;
    std::optional<IntChangeOldNow> occuTeam;
    std::optional<IntChange> winnerTeam;
    std::optional<std::vector<GuildwarSpotHpChange>> hps;
    std::optional<IntChange> standCnt;
    std::optional<std::vector<GuildwarSpotBuff>> buffs;
    std::optional<IntChange> pluderageTeam, pluderageNum;
    std::optional<std::vector<GuildwarSpotPlayerCharacter>> nominatedChars;
    std::optional<std::vector<std::optional<IntChange>>> attackSiegeIds;    // by place
    std::optional<IntChange> defenseSiegeId;
    int seqNo = 0;
    FIELDS(GuildwarSpotDataChange, x, y, lv, exp, expDelta, stability, stabilityDelta, occupationCount, building, fightNum, state,
        lastOccupationTime, occuTeam, winnerTeam, hps, standCnt, buffs, pluderageTeam, pluderageNum, nominatedChars,
        attackSiegeIds, defenseSiegeId, seqNo)
};

struct GuildwarPosStatusChange {
    int guildIdx = 0;
    int64_t playerUId = 0;
    std::optional<IntChange> x, y;
    FIELDS(GuildwarPosStatusChange, guildIdx, playerUId, x, y)
};

struct GuildwarDeplomacyChange {
    std::vector<int> agreements, friendlyPnts;
    std::vector<QuestChange> quests;
    FIELDS(GuildwarDeplomacyChange, agreements, friendlyPnts, quests)
};

struct GuildwarStatusChange {
    std::shared_ptr<GuildwarPlayerDataChange> playerData;
    std::shared_ptr<GuildwarOperationStatus> operation;
    std::optional<std::vector<GuildwarTeamDataChange>> teamDataArray;
    std::optional<std::vector<GuildwarSpotDataChange>> spotDataArray;
    std::vector<RankingData> workers;
    std::optional<IntChange> deplomacySeq;
    std::optional<std::vector<GuildwarDeplomacyChange>> deplomacies;    // by nation
    std::optional<LongChange> lastStabilityTime, monsterRegenTimeMS, potalMobRegenTimeMS;
    FIELDS(GuildwarStatusChange, playerData, operation, teamDataArray, spotDataArray, workers, deplomacySeq, deplomacies,
        lastStabilityTime, monsterRegenTimeMS, potalMobRegenTimeMS)
};

// Many replies carry this record; only its own file works out how to read it.
extern template const TypeInfo* TypeOf<std::shared_ptr<GuildwarStatusChange>>();
