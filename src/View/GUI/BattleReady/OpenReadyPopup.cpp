/*
 * Maps the type of a stage to the popup shown before its battle and builds the parameter which
 * that popup expects. Id and parameter are made in one place and travel as a pair, so they must be
 * changed together.
 */
#include "View/GUI/BattleReady/OpenReadyPopup.h"

#include "DB/StageDB.h"
#include "Logic/Stage/StageUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"

ReadyPopupChoice DetermineBattleReadyUiIdAndUiParam(StageId stageId, bool doBattleStreak)
{
    const StageDef& stage = StageDB::Get().GetDef(stageId);
    const int lobbyId = StageUtil::StageIdToSpecialLobbyId(stage.id);
    switch (stage.type) {
    case StageType::Boss: return {UiId::BossBattleReadyPopupUi, BossBattleReadyPopupUiParam(lobbyId)};
    case StageType::Special: return {UiId::SDBattleReadyPopupUi, SDBattleReadyPopupUiParam{._specialLobbyId = lobbyId}};
    case StageType::Weekly: return {UiId::WDBattleReadyPopupUi, WDBattleReadyPopupUiParam{.stageId = stageId}};
    // Stage types not named above end up here, and doBattleStreak is used in this case alone.
    default: return {UiId::BattleReadyPopupUi, BattleReadyPopupUiParam{.stageId = stageId, .doBattleStreak = doBattleStreak}};
    }
}

void OpenReadyPopup(StageId stageId)
{
    const ReadyPopupChoice choice = DetermineBattleReadyUiIdAndUiParam(stageId);
    GuiManager::Get().ShowPopup(choice.uiId, choice.param);
}
