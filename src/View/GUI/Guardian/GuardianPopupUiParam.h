/*
 * Carries a charId to the screen GuardianEvolutionPopupUi, which it names itself.
 */
#pragma once
#include "Ports/UiParam.h"

struct GuardianPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuardianEvolutionPopupUi;
    int charId = 0;
};
