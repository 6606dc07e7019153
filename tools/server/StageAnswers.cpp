// Stages. The end of a battle doesn't say where it was.
#include "Entity/UnifiedChanged.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IPartyManager.h"
#include "Protocol/ExpeditionCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

AT_START([] {
    // The party type from the request becomes the current one before the battle is entered, so
    // whatever asks the party manager from then on finds the client's choice.
    Add<EnterStageParam>(RestUri2::EnterStage, [](const EnterStageParam& param) {
        IPartyManager::Get().SetCurrPartyType(param.partyType);
        return NetEnterBattle(param.sheetId, param.partyType);
    });
    // The stage is read from the book when the request arrives, not when this is registered, so it
    // is the one held there at that moment.
    Add<ExitStageParam>(RestUri2::ExitStage, [](const ExitStageParam& param) {
        return NetExitBattle(
            VictoryType(param.exitType), OfflineBook::Get().enteredStage, param.clearPoint, nullptr, param.rewardPoints);
    });
    // Takes the stage from the book as ExitStage does, but the last floor comes from the client.
    Add<ExitMonsterRushParam>(RestUri2::ExitMonsterRush, [](const ExitMonsterRushParam& param) {
        return NetExitMonsterRush(param.lastFloor, VictoryType(param.exitType), OfflineBook::Get().enteredStage, param.clearPoint,
            nullptr, param.rewardPoints);
    });
    Add<SweepStageParam>(RestUri2::ClearStage, [](const auto&) { return NetBattleSweep(StageId::Invalid, 0, false); });
    Add(NetStageResetDailyLimit(StageId::Invalid));
    Add(NetCompleteStageAccReward(std::vector<int>{}));
    Add(NetCompleteStageClearReward(std::vector<int>{}));
})
