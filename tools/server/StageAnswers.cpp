// Stages: only the server remembers which one the player has entered.
#include "Ports/IPartyManager.h"
#include "Protocol/BattleCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

static StageId enteredStage = StageId::Invalid;

AT_START([] {
    Add<EnterStageParam>(RestUri2::EnterStage, [](const EnterStageParam& param) {
        enteredStage = param.sheetId;
        IPartyManager::Get().SetCurrPartyType(param.partyType);
        return NetEnterBattle(enteredStage, param.partyType);
    });
    Add<ExitStageParam>(RestUri2::ExitStage, [](const ExitStageParam& param) {
        return NetExitBattle(VictoryType(param.exitType), enteredStage, param.clearPoint, nullptr, param.rewardPoints);
    });
    Add<SweepStageParam>(RestUri2::ClearStage, [](const auto&) { return NetBattleSweep(StageId::Invalid, 0, false); });
    Add(NetStageResetDailyLimit(StageId::Invalid));
    Add(NetCompleteStageAccReward(std::vector<int>{}));
    Add(NetCompleteStageClearReward(std::vector<int>{}));
})
