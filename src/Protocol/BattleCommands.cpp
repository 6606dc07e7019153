/*
 * Turns the outcome of stage requests into what the player sees and what the world keeps. A failed
 * entry becomes a log line, with an instant message if the request was invalid. Exits, sweeps and
 * daily resets hand the stage's new state to IWorldManager::OnExitStage. A sweep first folds its
 * separate reward lists into one list for each battle.
 */
#include "Protocol/BattleCommands.h"

#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Entity/Home.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Net/NetLog.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IWorldManager.h"

#include <iterator>

// ---- Entering ----

NetErrorResult NetEnterBattle::DefaultErrorProcess(const NetError& error, StageId stageId)
{
    if (error.code != ErrorCode::InvalidRequest) {
        NetLog::Warn(error.description);
        return NetErrorResult::None;
    }
    NetLog::Error(error.description);
    const StageDef& stage = StageDB::Get().GetDef(stageId);
    const int kind = stage.feeKind();
    // A range test, so it relies on the stamina kinds lying next to each other from Food to
    // EvilCrystal. Other fees get the general retry message.
    const bool isStamina = kind >= EntranceFeeType::Food && kind <= EntranceFeeType::EvilCrystal;
    const bool isHungry = isStamina && PlayerUtil::CalcCurrentSteminaForFeeType(kind) < stage.fee;
    INetScreens::Get().ShowInstantError(Tr(isHungry ? "행동력이_부족합니다" : "다시_시도해_주세요."), 1);
    return NetErrorResult::Discard;
}

// ---- Leaving ----

void StageExit::TellWorld(const ExitStageParam& param, StageId stageId, const ExitStageResult& result)
{
    if (VictoryType(param.exitType) == VictoryType::Win && stageId != StageId::Invalid)
        IWorldManager::Get().OnExitStage(stageId, result, result.newClearGrade, result.newClearPoint);
}

// ---- Sweeping ----

NetBattleSweep::NetBattleSweep(StageId stageId, int repeatCnt, bool useTicket, bool retry, bool noCheckRequire)
    : NetProtocolGeneric(RestUri2::ClearStage),
      _retry(retry)
{
    param.sheetId = stageId;
    param.num = repeatCnt;
    param.noCheckRequire = noCheckRequire;
    const auto ticket = useTicket ? IItemManager::Get().FindStackItem(GameConst::BattleSweepItemId) : nullptr;
    param.itemNo = ticket ? ticket->itemNo : 0;
}

// The screens show one list for each battle.
void NetBattleSweep::HandleResult()
{
    // Battle i's further rewards go to the end of defaultRewards[i]: with three default lists and
    // two monster lists, battles 0 and 1 grow and battle 2 stays as it is.
    for (auto* further : {&result.monsterRewards, &result.AbilityRewards}) {
        for (size_t i = 0; i < std::min(result.defaultRewards.size(), further->size()); i++)
            std::ranges::copy((*further)[i], std::back_inserter(result.defaultRewards[i]));
        further->clear();
    }
    // Merging waits until the lists are joined, so that equal rewards from different sources can
    // combine.
    if (!_dontMergeForOfflineTest) {
        for (std::vector<Reward>& rewards : result.defaultRewards)
            rewards = RewardUtil::MergeRewards({rewards});
        result.extRewards = RewardUtil::MergeRewards({result.extRewards});
    }
    if (result.clearCount > 0)
        IWorldManager::Get().OnExitStage(param.sheetId, result);
}

void NetStageResetDailyLimit::HandleResult()
{
    // The answer to a reset has only the daily counters. Clear count, grade and points are filled
    // in from the known stage, or the world would be handed their defaults.
    const auto stage = IWorldManager::Get().GetStage(param.stageId);
    StageResultBase reset;
    reset.changed = result.changed;
    reset.clearCount = stage->clearCount;
    reset.clearGrade = stage->clearGrade;
    reset.clearPoint = stage->clearPoint;
    reset.playCountForDailyLimit = result.playCountForDailyLimit;
    reset.lastClearTimeForDailyLimit = result.lastClearTimeForDailyLimit;
    reset.resetCount = result.resetCount;
    IWorldManager::Get().OnExitStage(param.stageId, reset);
}
