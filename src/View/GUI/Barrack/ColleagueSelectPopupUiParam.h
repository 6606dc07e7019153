/*
 * Carries the hero who needs a colleague into the popup, and the number of the one chosen back
 * out.
 */
#pragma once
#include "Ports/UiParam.h"

struct Character;
using ICharacter = const Character;

struct ColleagueSelectPopupUiResult : UiResult {
    int64_t charNo = 0;    // 0: nobody
};

struct ColleagueSelectPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ColleagueSelectPopupUi;
    using Result = ColleagueSelectPopupUiResult;
    std::shared_ptr<ICharacter> character;    // who looks for a colleague
};
