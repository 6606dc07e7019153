#pragma once
#include "Logic/StageId.h"
#include "Ports/UiParam.h"

// The popup before a battle: by the kind of stage.
struct ReadyPopupChoice {
    UiId uiId{};
    UiParamPtr param;
};
ReadyPopupChoice DetermineBattleReadyUiIdAndUiParam(StageId stageId, bool doBattleStreak = false);
void OpenReadyPopup(StageId stageId);
