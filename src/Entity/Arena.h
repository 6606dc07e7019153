#pragma once
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"

// What the arena's commands bring for the arena's manager. Ranks count from 0; below 0 there is none.

struct ArenaStatus {
    int dayNo = 0, rank = 0, renewCnt = 0;
    std::vector<ArenaEnemy> enemies;    // whom the player may fight
    FIELDS(ArenaStatus, dayNo, rank, renewCnt, enemies)
};

struct ArenaLog {
    int64_t id = 0;
    int enemyCharId = 0, badge = 0, enemyLv = 0;
    std::string enemyName;
    int64_t enemyUid = 0;
    std::string enemyGuildName;
    int enemyNobility = 0;
    bool attack = false;    // the player attacked
    int64_t time = 0;
    std::vector<int> rank;    // the player's, before and after
    bool win = false;
    FIELDS(ArenaLog, id, enemyCharId, badge, enemyLv, enemyName, enemyUid, enemyGuildName, enemyNobility, attack, time, rank, win)
};

// This reply carries no changes.
struct GetArenaLogResult : DefaultParam {
    std::vector<ArenaLog> logs;
    FIELDS_ON(GetArenaLogResult, DefaultParam, logs)
};

struct ArenaRankingPlayer : ArenaEnemy {
    std::vector<int> result;    // wins and losses
    FIELDS_ON(ArenaRankingPlayer, ArenaEnemy, result)
};

struct GetArenaRankingResult : DefaultResult {
    int myRank = -1;
    std::vector<int> myResult;    // wins and losses
    std::vector<ArenaRankingPlayer> ranking;
    FIELDS_ON(GetArenaRankingResult, DefaultResult, myRank, myResult, ranking)
};
