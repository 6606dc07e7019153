#pragma once
#include "DB/BattleVocabulary.h"
#include "Entity/CompleteQuest.h"
#include "Entity/DropItem.h"
#include "Entity/StageResult.h"
#include "Logic/StageId.h"
#include "Net/NetProtocolGeneric.h"

// Stages: entering one, leaving it, winning a cleared one several times at once, and taking what a chapter has earned.

struct EnterStageParam : DefaultParam {
    int sheetId = 0;
    int partyType = 0;    // a CharacterPartyType
    FIELDS_ON(EnterStageParam, DefaultParam, sheetId, partyType)
};

struct EnterStageResult : DefaultResult {
    std::vector<DropItem> dropItems;    // for BattleContext::dropItemInfoes
    FIELDS_ON(EnterStageResult, DefaultResult, dropItems)
};

struct NetEnterBattle : NetProtocolGeneric<EnterStageParam, EnterStageResult> {
    NetEnterBattle(StageId stageId, int partyType) : NetProtocolGeneric(RestUri2::EnterStage)
    {
        param.sheetId = stageId;
        param.partyType = partyType;
    }
    void DoRequestOffline() override;
    static NetErrorResult DefaultErrorProcess(const NetError& error, StageId stageId);    // tells that there is no stamina
};

// ---- The end of a battle ----

struct ExitStageParam : DefaultParam {
    int exitType = 0;    // a VictoryType
    int clearGrade = -1;
    int clearPoint = -1;              // of a victory: its stars plus 1
    std::vector<int> rewardPoints;    // the ten scores of a special stage
    FIELDS_ON(ExitStageParam, DefaultParam, exitType, clearGrade, clearPoint, rewardPoints)
};

namespace StageExit {
    void TellWorld(const ExitStageParam& param, StageId stageId, const ExitStageResult& result);
    void AnswerOffline(const ExitStageParam& param, StageId stageId, ExitStageResult& result);
}

// A battle that was not won saves no tutorial and leaves the list of stages alone.
template<class ParamT> struct NetExitStage : NetProtocolGeneric<ParamT, ExitStageResult> {
    void HandleResult() override { StageExit::TellWorld(this->param, _stageId, this->result); }
    void DoRequestOffline() override { StageExit::AnswerOffline(this->param, _stageId, this->result); }

protected:
    NetExitStage(std::string_view path, VictoryType victoryType, StageId stageId, int clearPoint,
        std::shared_ptr<SvCombatLog> combatLog, std::vector<int> rewardPoints)
        : NetProtocolGeneric<ParamT, ExitStageResult>(path),
          _stageId(stageId)
    {
        this->param.exitType = int(victoryType);
        this->param.clearPoint = clearPoint;
        this->param.combatLog = std::move(combatLog);
        this->param.rewardPoints = std::move(rewardPoints);
        this->allowTutorialSave = victoryType == VictoryType::Win;
    }

private:
    StageId _stageId;
};

struct NetExitBattle : NetExitStage<ExitStageParam> {
    NetExitBattle(VictoryType victoryType, StageId stageId, int clearPoint, std::shared_ptr<SvCombatLog> combatLog,
        std::vector<int> rewardPoints = {})
        : NetExitStage(RestUri2::ExitStage, victoryType, stageId, clearPoint, std::move(combatLog), std::move(rewardPoints))
    {
    }
};

// ---- Without a battle ----

struct SweepStageParam : DefaultParam {
    int sheetId = 0, num = 0;
    int64_t itemNo = 0;             // the tickets that pay for it; 0: stamina does
    bool noCheckRequire = false;    // for developers
    FIELDS_ON(SweepStageParam, DefaultParam, sheetId, num, itemNo, noCheckRequire)
};

struct NetBattleSweep : NetProtocolGeneric<SweepStageParam, SweepStageResult> {
    NetBattleSweep(StageId stageId, int repeatCnt, bool useTicket, bool retry = false, bool noCheckRequire = false);
    void HandleResult() override;
    void DoRequestOffline() override;

    bool _retry;                              // it repeats the sweep before
    int _rewardCntForOfflineTest = 1;         // further items for each battle
    bool _dontMergeForOfflineTest = false;    // rewards stay one by one
};

struct ResetDailyLimitStageParam : DefaultParam {
    int stageId = 0;
    FIELDS_ON(ResetDailyLimitStageParam, DefaultParam, stageId)
};

struct ResetDailyLimitStageResult : DefaultResult {
    int playCountForDailyLimit = 0;
    int64_t lastClearTimeForDailyLimit = 0;
    int resetCount = 0;
    FIELDS_ON(ResetDailyLimitStageResult, DefaultResult, playCountForDailyLimit, lastClearTimeForDailyLimit, resetCount)
};

// Buys today's entries of a dungeon anew.
struct NetStageResetDailyLimit : NetProtocolGeneric<ResetDailyLimitStageParam, ResetDailyLimitStageResult> {
    explicit NetStageResetDailyLimit(StageId stageId) : NetProtocolGeneric(RestUri2::ResetDailyLimitStage)
    {
        param.stageId = stageId;
    }
    void HandleResult() override;
    void DoRequestOffline() override;
};

// ---- What the stars and first clears of a chapter have earned ----

struct NetCompleteStageAccReward : NetProtocolGeneric<CompleteQuestParam, DefaultResult> {
    explicit NetCompleteStageAccReward(std::vector<int> sheetId) : NetProtocolGeneric(RestUri2::CompleteStageAccReward)
    {
        param.sheetId = std::move(sheetId);
    }
    void DoRequestOffline() override;
};

struct NetCompleteStageClearReward : NetProtocolGeneric<CompleteQuestParam, DefaultResult> {
    explicit NetCompleteStageClearReward(std::vector<int> sheetId) : NetProtocolGeneric(RestUri2::CompleteStageClearReward)
    {
        param.sheetId = std::move(sheetId);
    }
    void DoRequestOffline() override;
};
