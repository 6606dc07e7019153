/*
 * Names the challenge screen and carries no values of its own.
 */
#pragma once
#include "Ports/UiParam.h"

struct ChallengeWorldMainUiParam : UiParam {
    static constexpr UiId screen = UiId::ChallengeWorldMainUi;
};
