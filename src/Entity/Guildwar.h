#pragma once
#include "Entity/Guild.h"
#include "Entity/Quest.h"
#include "Entity/Ranking.h"

// The guild war as the server knows it. Teams are numbered; a tile's place in a list by tile is x + y times the map's
// columns.

namespace GuildwarSpotState {
    enum : int { Normal, Battle, Shield };
}

struct GwarPlayerData {
    float lastMana = 0, lastSupply = 0, lastTechPnt = 0;    // as they were when the team's resources last changed
    int friendlyPnt = 0;                                    // for diplomacy
    std::vector<int64_t> lastWeaponTime;                    // by technology id - 1
    int teamIdx = 0;
    int x = 0, y = 0;
    std::vector<int> techIds, techLevels;    // learned, in parallel
    int attackWinCount = 0, defenseWinCount = 0;
    std::vector<int64_t> nominatedCharIds;    // heroes that the player placed on spots
    int seqNo = 0;
    FIELDS(GwarPlayerData, lastMana, lastSupply, lastTechPnt, friendlyPnt, lastWeaponTime, teamIdx, x, y, techIds, techLevels,
        attackWinCount, defenseWinCount, nominatedCharIds, seqNo)
};

// What a team's players gain in a minute, and up to where.
struct GuildwarResource {
    float incMana = 0, incSupply = 0, incTechPnt = 0, incStability = 0, incGrowth = 0;
    float maxMana = 0, maxSupply = 0, maxTechPnt = 0;
    float lastTotalPoint = 0, addVictoryPnt = 0, changeRes = 0;
    int64_t lastUpdateTime_Resource = 0;
    int totalStability = 0, diplomacyStability = 0;
    FIELDS(GuildwarResource, incMana, incSupply, incTechPnt, incStability, incGrowth, maxMana, maxSupply, maxTechPnt,
        lastTotalPoint, addVictoryPnt, changeRes, lastUpdateTime_Resource, totalStability, diplomacyStability)
};

struct GuildwarSpotBuff {
    int teamIdx = 0;    // whom it serves
    int techId = 0;     // where it comes from
    float buffVal = 0;
    int64_t lastTime = 0;
    FIELDS(GuildwarSpotBuff, teamIdx, techId, buffVal, lastTime)
};

struct GuildwarTeamData {
    int64_t guildUId = 0;
    std::string guildName;
    std::vector<int> badgeUnits;
    int nationId = 0, tier = 0;
    std::string leaderName;
    int memberCnt = 0, ranking = 0, point = 0;
    std::vector<GuildTower> tower;
    std::shared_ptr<GuildwarResource> resource;
    std::vector<GuildwarSpotBuff> mobBuffs;
    FIELDS(GuildwarTeamData, guildUId, guildName, badgeUnits, nationId, tier, leaderName, memberCnt, ranking, point, tower,
        resource, mobBuffs)
};

// What a team still has to overcome at a spot.
struct GuildwarSpotHpChange {
    int teamIdx = 0;
    int64_t oldHp = 0, newHp = 0;    // newHp is never below 0
    FIELDS(GuildwarSpotHpChange, teamIdx, oldHp, newHp)

    GuildwarSpotHpChange() = default;
    GuildwarSpotHpChange(int teamIdx, int64_t hp) : teamIdx(teamIdx), newHp(hp < 0 ? 0 : hp) {}
    void OnFieldsRead() { newHp = newHp < 0 ? 0 : newHp; }
};

// A hero on a spot.
struct GuildwarSpotPlayerCharacter {
    int64_t charUId = 0;    // 0: an empty place
    int charId = 0, lv = 0, grade = 0;
    FIELDS(GuildwarSpotPlayerCharacter, charUId, charId, lv, grade)
};

struct GuildwarSpotData {
    int x = 0, y = 0;
    int occuTeam = 0;    // -1: nobody holds it
    int state = GuildwarSpotState::Normal;
    int building = 0;
    std::vector<GuildwarSpotHpChange> hps;    // by team
    int standCnt = 0;
    int pluderageTeam = 0, pluderageNum = 0;    // who plunders it, and how often
    int lv = 0;
    float exp = 0, expDelta = 0;
    int64_t lastUpdateTime = 0;
    float stability = 0, stabilityDelta = 0;
    int occupationCount = 0;    // sent back with attacks, so that late ones are noticed
    int64_t lastOccupationTime = 0;
    std::vector<int> fightTeams, fightTeamNums;    // who fights there, and with how many
    std::vector<RankingData> workers;
    std::vector<GuildwarSpotBuff> buffs;
    std::vector<GuildwarSpotPlayerCharacter> nominatedChars;
    std::vector<int> attackSiegeIds;
    int defenseSiegeId = 0;
    int growthPoint = 0;
    int seqNo = 0;
    FIELDS(GuildwarSpotData, x, y, occuTeam, state, building, hps, standCnt, pluderageTeam, pluderageNum, lv, exp, expDelta,
        lastUpdateTime, stability, stabilityDelta, occupationCount, lastOccupationTime, fightTeams, fightTeamNums, workers, buffs,
        nominatedChars, attackSiegeIds, defenseSiegeId, growthPoint, seqNo)

    int GetHeroCountOnSpot() const;
};

// Somebody who is at a spot.
struct GuildwarSpotPlayerEntry {
    int64_t uid = 0;
    std::string playerName;
    int lv = 0, portrait = 0, badge = 0, nobility = 0;
    std::string guildName;
    bool side = false;
    int battlePower = 0;
    int64_t hpDelta = 0;
    std::vector<GuildwarSpotPlayerCharacter> characters;
    FIELDS(GuildwarSpotPlayerEntry, uid, playerName, lv, portrait, badge, nobility, guildName, side, battlePower, hpDelta,
        characters)
};

struct GuildwarSpotDetailData : GuildwarSpotData {
    std::vector<GuildwarSpotPlayerEntry> players;
    FIELDS_ON(GuildwarSpotDetailData, GuildwarSpotData, players)
};

struct GuildwarPosStatus {
    int guildIdx = 0;    // the team
    int64_t playerUId = 0;
    int x = 0, y = 0;
    FIELDS(GuildwarPosStatus, guildIdx, playerUId, x, y)
};

// The tile that the guild is to attack next.
struct GuildwarOperationStatus {
    int x = 0, y = 0;
    FIELDS(GuildwarOperationStatus, x, y)
};

struct GuildwarDeplomacyQuest {
    int sheetId = 0, target = 0;
    FIELDS(GuildwarDeplomacyQuest, sheetId, target)
};

// How one nation stands to the others.
struct GuildwarDeplomacyStatus {
    std::vector<int> agreements, friendlyPnts;
    std::vector<std::vector<GuildwarDeplomacyQuest>> quests;
    std::shared_ptr<QuestListStatus> nowQuestListStatus;    // those that are open
    FIELDS(GuildwarDeplomacyStatus, agreements, friendlyPnts, quests, nowQuestListStatus)
};

// A siege weapon as the map shows it.
struct GuildwarSpotSiegeInfo {
    int teamIdx = 0, power = 0;
    int64_t time = 0;
    FIELDS(GuildwarSpotSiegeInfo, teamIdx, power, time)
};

struct GuildwarStatus {
    int roundId = 0;
    std::shared_ptr<GwarPlayerData> playerData;
    std::vector<GuildwarPosStatus> playerPosStatuses;
    std::vector<std::shared_ptr<GuildwarTeamData>> teamDataArray;    // by team
    std::vector<std::shared_ptr<GuildwarSpotData>> spotDataArray;    // by tile
    std::shared_ptr<GuildwarTeamData> prevSeasonBestTeamData, currSeasonBestTeamData;
    std::shared_ptr<GuildwarOperationStatus> operation;
    int deplomacySeq = 0;
    int64_t openTimeMS = 0;
    std::vector<GuildwarDeplomacyStatus> deplomacies;    // by nation
    int64_t lastStabilityTime = 0;
    int64_t monsterRegenTimeMS = 0, potalMobRegenTimeMS = 0;    // when monsters last came back, on the map and at portals
    bool canGetReward = false;                                  // of the season
    int todayBattleCnt = 0, seasonBattleCnt = 0;
    int prevBattleCnt = 0, prevRanking = 0, prevTier = 0;    // of the season before
    FIELDS(GuildwarStatus, roundId, playerData, playerPosStatuses, teamDataArray, spotDataArray, prevSeasonBestTeamData,
        currSeasonBestTeamData, operation, deplomacySeq, openTimeMS, deplomacies, lastStabilityTime, monsterRegenTimeMS,
        potalMobRegenTimeMS, canGetReward, todayBattleCnt, seasonBattleCnt, prevBattleCnt, prevRanking, prevTier)
};

extern template const TypeInfo* TypeOf<std::shared_ptr<GuildwarStatus>>();
