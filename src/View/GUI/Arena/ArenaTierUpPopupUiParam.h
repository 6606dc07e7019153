#pragma once
#include "Ports/UiParam.h"

// The player has reached a higher tier of the arena. The champion is the first of all.
struct ArenaTierUpPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ArenaTierUpPopupUi;
    int oldTier = 0, newTier = 0;
    bool isOldChampion = false, isNewChampion = false;
};
