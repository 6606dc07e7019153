/*
 * Hands a hero to the skill popup and brings back the gains, keyed by the index in the hero's
 * skillLvs.
 */
#pragma once
#include "Ports/UiParam.h"

#include <map>

struct Character;
using ICharacter = const Character;

struct MaxSkillPopUpUiResult : UiResult {
    std::map<int, int> levels;    // to be gained, by skill
};

struct MaxSkillPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::MaxSkillPopUpUi;
    using Result = MaxSkillPopUpUiResult;
    std::shared_ptr<ICharacter> character;
};
