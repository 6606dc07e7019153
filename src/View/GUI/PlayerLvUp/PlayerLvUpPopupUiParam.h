/*
 * Carries the levels before and after a level-up to their popup; both constructors keep it open
 * across a change of scenes.
 */
#pragma once
#include "Ports/UiParam.h"

// Levels are counted from 0.
struct PlayerLvUpPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::PlayerLvUpPopupUi;
    int currLv = 0, nextLv = 0;    // before and after

    PlayerLvUpPopupUiParam() { dontCloseOnSceneChange = true; }
    PlayerLvUpPopupUiParam(int currLv, int nextLv) : PlayerLvUpPopupUiParam()
    {
        this->currLv = currLv;
        this->nextLv = nextLv;
    }
};
