#pragma once
#include "Entity/Reward.h"

struct GuildRaidPlayerData {
    int64_t lastPlayingTime = 0;
    FIELDS(GuildRaidPlayerData, lastPlayingTime)
};

// The raid that the guilds fight together, its boss, and what the player and his guild did in it.
struct WorldRaidStatus {
    std::string worldRaidUId, preWorldRaidUId;    // this raid and the one before
    int raidId = 0;
    int64_t targetTime = 0;
    int bossRegenCount = 0, bossLv = 0;
    int64_t bossKillTime = 0, bossMaxHP = 0, bossCurHP = 0;
    int bossIdx = 0;
    int64_t myAccScore = 0;
    int battleCnt = 0;
    int64_t totalScore = 0;
    int64_t startTime = 0, endActivityTime = 0, endTime = 0;
    std::shared_ptr<GuildRaidPlayerData> playerData;
    int myGuildRanking = -1, localRanking = -1;    // from 0; -1: none
    bool canGetReward = false;
    int preMyGuildRanking = -1, prevBattleCnt = 0, prevLocalRanking = -1;
    FIELDS(WorldRaidStatus, worldRaidUId, preWorldRaidUId, raidId, targetTime, bossRegenCount, bossLv, bossKillTime, bossMaxHP,
        bossCurHP, bossIdx, myAccScore, battleCnt, totalScore, startTime, endActivityTime, endTime, playerData, myGuildRanking,
        localRanking, canGetReward, preMyGuildRanking, prevBattleCnt, prevLocalRanking)
};

ENUM(WorldRaidRewardType, int, REWARD_TYPE_BOSS_KILL = 1, REWRAD_TYPE_GUILD_RANKING, REWRAD_TYPE_LOCAL_RANKING,
    REWRAD_TYPE_GUILD_DAILY_RANKING)

struct WorldRaidRewardInfo {
    int worldRaidId = 0;
    WorldRaidRewardType rewardType{};
    std::vector<int> ranking;    // from and to
    std::vector<Reward> rewards;
    FIELDS(WorldRaidRewardInfo, worldRaidId, rewardType, ranking, rewards)
};
