#pragma once
#include "Entity/Reward.h"
#include "Protocol/BattleCommands.h"

// The monster rush, which goes on wave after wave, and expeditions, which take heroes away for hours.

struct ExitMonsterRushParam : ExitStageParam {
    int lastFloor = 0;    // the last wave that the party reached
    FIELDS_ON(ExitMonsterRushParam, ExitStageParam, lastFloor)
};

struct NetExitMonsterRush : NetExitStage<ExitMonsterRushParam> {
    NetExitMonsterRush(int lastFloor, VictoryType victoryType, StageId stageId, int clearPoint,
        std::shared_ptr<SvCombatLog> combatLog, std::vector<int> rewardPoints)
        : NetExitStage(RestUri2::ExitMonsterRush, victoryType, stageId, clearPoint, std::move(combatLog), std::move(rewardPoints))
    {
        param.lastFloor = lastFloor;
    }
    void DoRequestOffline() override;
};

// A player in the ranking of the monster rush or of the lost tower.
struct FloorRankingData {
    int rank = 0;    // counted from 0; -1: not placed yet
    std::string name;
    int portrait = 0, badge = 0, nobility = 0;
    int64_t uid = 0;
    std::string guildName;
    int lv = 0;
    int bestFloor = 0;    // -1: not placed yet
    int64_t score = 0;
    FIELDS(FloorRankingData, rank, name, portrait, badge, nobility, uid, guildName, lv, bestFloor, score)
};

struct MonsterRushRankingData : FloorRankingData {
    int mainCharId = 0;    // the hero that stands for the player
    FIELDS_ON(MonsterRushRankingData, FloorRankingData, mainCharId)
};

struct GetMonsterRushRankingResult : DefaultResult {
    std::vector<MonsterRushRankingData> Rankings;
    int myRanking = -1;    // -1: none
    FIELDS_ON(GetMonsterRushRankingResult, DefaultResult, Rankings, myRanking)
};

struct NetGetMonsterRushRanking : NetProtocolGeneric<DefaultParam, GetMonsterRushRankingResult> {
    NetGetMonsterRushRanking() : NetProtocolGeneric(RestUri2::GetMonsterRushRanking) {}
    void DoRequestOffline() override;
};

// ---- Expeditions ----

struct EnterExpeditionParam : DefaultParam {
    int sheetId = 0;
    int type = 0;    // an ExpeditionType
    std::vector<int64_t> characterNos;
    FIELDS_ON(EnterExpeditionParam, DefaultParam, sheetId, type, characterNos)
};

struct NetExpeditionEnter : NetProtocolGeneric<EnterExpeditionParam, DefaultResult> {
    NetExpeditionEnter(int sheetId, int type, std::vector<int64_t> characterNos) : NetProtocolGeneric(RestUri2::EnterExpedition)
    {
        param.sheetId = sheetId;
        param.type = type;
        param.characterNos = std::move(characterNos);
    }
    void DoRequestOffline() override;
};

struct ExitExpeditionParam : DefaultParam {
    int sheetId = 0;
    FIELDS_ON(ExitExpeditionParam, DefaultParam, sheetId)
};

struct ExpeditionResult : DefaultResult {
    std::vector<Reward> rewards;
    FIELDS_ON(ExpeditionResult, DefaultResult, rewards)
};

struct NetExpeditionExit : NetProtocolGeneric<ExitExpeditionParam, ExpeditionResult> {
    explicit NetExpeditionExit(int sheetId) : NetProtocolGeneric(RestUri2::ExitExpedition) { param.sheetId = sheetId; }
    void DoRequestOffline() override;
};
