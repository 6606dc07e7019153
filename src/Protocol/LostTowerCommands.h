/*
 * Requests of the lost tower, from its status through battles, slates, boxes and healing to the
 * ranking. Most derive from LostTowerCommand: its constructor puts the day known to
 * ILostTowerManager into a param that has a place for it, and its HandleResult hands the status in
 * the reply back to that manager. The manager is thus the state the commands share. Entering a
 * battle and completing achievements name the day too, but they fill it in themselves and store no
 * status.
 */
#pragma once
#include "DB/BattleVocabulary.h"
#include "Entity/CompleteQuest.h"
#include "Entity/LostTower.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/Party.h"
#include "Protocol/ExpeditionCommands.h"

// The lost tower. Nearly every reply brings the whole status, and nearly every request names the tower's day.

ENUM(LostTowerSlateType, int, Red, Blue, Green)

struct LostTowerParam : DefaultParam {
    // Read from the manager when the command is built, not when it is sent.
    int dayNo = 0;
    FIELDS_ON(LostTowerParam, DefaultParam, dayNo)
};

struct GetLostTowerStatusResult : DefaultResult {
    // LostTowerCommand reads this member of the result, so replies that carry more extend this
    // struct instead of DefaultResult.
    std::shared_ptr<LostTowerStatus> status;
    FIELDS_ON(GetLostTowerStatusResult, DefaultResult, status)
};

// The base of those that change the tower: they send its day, and the manager gets the status.
template<class ParamT, class ResultT = GetLostTowerStatusResult> struct LostTowerCommand : NetProtocolGeneric<ParamT, ResultT> {
    // An override that does more must still call this, or the manager keeps the old status. this->
    // is needed because the base depends on the template parameters.
    void HandleResult() override { ILostTowerManager::Get().SetLostTowerStatus(this->result.status); }

protected:
    // Protected, so that it serves only as the base of a concrete command.
    explicit LostTowerCommand(std::string_view path) : NetProtocolGeneric<ParamT, ResultT>(path)
    {
        // Compiled in when ParamT has a dayNo. For other param types the assignment drops out, so
        // one template serves both kinds.
        if constexpr (requires { this->param.dayNo; })
            this->param.dayNo = ILostTowerManager::Get().GetDayNo();
    }
};

struct NetGetLostTowerStatus : LostTowerCommand<DefaultParam> {
    NetGetLostTowerStatus() : LostTowerCommand(RestUri2::GetLostTowerStatus) {}
    void DoRequestOffline() override;
};

// ---- Battles ----

struct EnterLostTowerParam : LostTowerParam {
    // Holds a StageDifficultyType as an int.
    int battleLv = 0;              // the difficulty
    std::vector<int64_t> party;    // by slot
    int64_t leaderNo = 0, guardianNo = 0;
    FIELDS_ON(EnterLostTowerParam, LostTowerParam, battleLv, party, leaderNo, guardianNo)
};

struct EnterLostTowerResult : DefaultResult {
    std::shared_ptr<ArenaBattlePlayer> enemy;
    FIELDS_ON(EnterLostTowerResult, DefaultResult, enemy)
};

// Its reply brings an enemy and no status, so it cannot use LostTowerCommand, whose HandleResult
// needs one.
struct NetEnterLostTowerBattle : NetProtocolGeneric<EnterLostTowerParam, EnterLostTowerResult> {
    NetEnterLostTowerBattle(StageDifficultyType difficulty, const Party& party);
    void DoRequestOffline() override;
    // Static, so it overrides nothing and is not called through the base; whoever wants this
    // handling has to name it.
    static NetErrorResult DefaultErrorProcess(const NetError& error);
};

struct ExitLostTowerParam : LostTowerParam {
    int exitType = 0;                               // a VictoryType
    std::vector<LostTowerCharInfo> party, enemy;    // how the heroes stand at the end
    int remainTime = 0;                             // seconds
    FIELDS_ON(ExitLostTowerParam, LostTowerParam, exitType, party, enemy, remainTime)
};

struct ExitLostTowerResult : GetLostTowerStatusResult {
    int ancientCoin = 0;
    int64_t score = 0, addScore = 0;
    FIELDS_ON(ExitLostTowerResult, GetLostTowerStatusResult, ancientCoin, score, addScore)
};

// The lists and the log are taken by value and moved into param, which spares a copy when the
// caller moves them in.
struct NetExitLostTowerBattle : LostTowerCommand<ExitLostTowerParam, ExitLostTowerResult> {
    NetExitLostTowerBattle(VictoryType victoryType, std::vector<LostTowerCharInfo> party, std::vector<LostTowerCharInfo> enemy,
        int timeSecLeft, std::shared_ptr<SvCombatLog> combatLog);
    void HandleResult() override;
    void DoRequestOffline() override;
};

// Needs no argument beyond the day, which the base fills in.
struct NetExitLostTowerFloor : LostTowerCommand<LostTowerParam> {
    NetExitLostTowerFloor() : LostTowerCommand(RestUri2::ExitLostTowerFloor) {}
    void DoRequestOffline() override;
};

// ---- Slates, treasure boxes, healing ----

struct SelectLostTowerBuffParam : LostTowerParam {
    int buffType = 0;    // a LostTowerSlateType
    FIELDS_ON(SelectLostTowerBuffParam, LostTowerParam, buffType)
};

struct SelectLostTowerBuffResult : GetLostTowerStatusResult {
    int buffValue = 0, addBuff = 0;    // what it is now, and what it gained
    FIELDS_ON(SelectLostTowerBuffResult, GetLostTowerStatusResult, buffValue, addBuff)
};

struct NetLostTowerSelectBuff : LostTowerCommand<SelectLostTowerBuffParam, SelectLostTowerBuffResult> {
    explicit NetLostTowerSelectBuff(LostTowerSlateType buffType) : LostTowerCommand(RestUri2::SelectLostTowerBuff)
    {
        param.buffType = int(buffType);
    }
    // Takes over the error for a floor that has no buff to choose.
    NetErrorResult OnNetError(const NetError& error) override;
    void DoRequestOffline() override;
};

struct LostTowerIndexParam : LostTowerParam {
    // Which product or which reward tier, depending on the command that sends it.
    int index = 0;
    FIELDS_ON(LostTowerIndexParam, LostTowerParam, index)
};

struct BuyTreasureBoxProductResult : GetLostTowerStatusResult {
    std::vector<Reward> basicRewards, bonusRewards;
    FIELDS_ON(BuyTreasureBoxProductResult, GetLostTowerStatusResult, basicRewards, bonusRewards)
};

// index picks the product; its rewards come back beside the new status.
struct NetLostTowerBuyTreasure : LostTowerCommand<LostTowerIndexParam, BuyTreasureBoxProductResult> {
    explicit NetLostTowerBuyTreasure(int index) : LostTowerCommand(RestUri2::BuyTreasureProduct) { param.index = index; }
    void DoRequestOffline() override;
};

struct TreasureBoxAccRewardResult : GetLostTowerStatusResult {
    std::vector<Reward> rewards;
    FIELDS_ON(TreasureBoxAccRewardResult, GetLostTowerStatusResult, rewards)
};

// The reward of a tier, for many boxes.
struct NetLostTowerGetTreasureBoxAccReward : LostTowerCommand<LostTowerIndexParam, TreasureBoxAccRewardResult> {
    explicit NetLostTowerGetTreasureBoxAccReward(int index) : LostTowerCommand(RestUri2::TreasureBoxAccReward)
    {
        param.index = index;
    }
    // Raises the status event again once the base has stored the status.
    void HandleResult() override;
    void DoRequestOffline() override;
};

struct RecoveryLostTowerParam : LostTowerParam {
    // The number of an item the player holds, not an item id.
    int64_t itemNo = 0;
    FIELDS_ON(RecoveryLostTowerParam, LostTowerParam, itemNo)
};

struct NetRecoveryLostTower : LostTowerCommand<RecoveryLostTowerParam> {
    explicit NetRecoveryLostTower(int64_t hpItemNo) : LostTowerCommand(RestUri2::RecoverytLostTower) { param.itemNo = hpItemNo; }
    void DoRequestOffline() override;
};

// Inherits itemNo, but the command below sets charNo and the day, so itemNo keeps its 0.
struct RevivalLostTowerParam : RecoveryLostTowerParam {
    int64_t charNo = 0;
    FIELDS_ON(RevivalLostTowerParam, RecoveryLostTowerParam, charNo)
};

struct NetRevivalLostTower : LostTowerCommand<RevivalLostTowerParam> {
    explicit NetRevivalLostTower(int64_t charNo) : LostTowerCommand(RestUri2::RevivalLostTower) { param.charNo = charNo; }
    void DoRequestOffline() override;
};

// ---- The tower as a whole ----

struct ResetLostTowerParam : DefaultParam {
    // This param does not build on LostTowerParam as its neighbours do, so it adds no dayNo.
    int64_t itemNo = 0;
    FIELDS_ON(ResetLostTowerParam, DefaultParam, itemNo)
};

struct NetResetLostTower : LostTowerCommand<ResetLostTowerParam> {
    explicit NetResetLostTower(int64_t itemNo) : LostTowerCommand(RestUri2::ResetLostTower) { param.itemNo = itemNo; }
    void DoRequestOffline() override;
};

// Uses the general quest param, which has a dayNo of its own. The reply carries no status for the
// manager, so the command stays outside LostTowerCommand and has to fill in the day itself.
struct NetLostTowerCompleteAchievement : NetProtocolGeneric<CompleteQuestParam, DefaultResult> {
    explicit NetLostTowerCompleteAchievement(std::vector<int> sheetId)
        : NetProtocolGeneric(RestUri2::CompleteLostTowerAchievement)
    {
        param.sheetId = std::move(sheetId);
        param.dayNo = ILostTowerManager::Get().GetDayNo();
    }
    void DoRequestOffline() override;
};

using LostTowerRankingData = FloorRankingData;    // bestFloor counts from 0 here

struct GetLostTowerRankingResult : DefaultResult {
    std::vector<LostTowerRankingData> Rankings;
    int myRanking = -1;    // -1: none
    FIELDS_ON(GetLostTowerRankingResult, DefaultResult, Rankings, myRanking)
};

// Only fetches the list; the status in the manager is not replaced.
struct NetLostTowerGetRanking : NetProtocolGeneric<DefaultParam, GetLostTowerRankingResult> {
    NetLostTowerGetRanking() : NetProtocolGeneric(RestUri2::GetLostTowerRanking) {}
    void DoRequestOffline() override;
};
