#pragma once
#include "Entity/Character.h"
#include "Ports/UiParam.h"

enum class DungeonConditionFlags : int;

// The screen of one hero: an owned one, or any character. Opened by HeroMainUi::Open.
struct HeroMainUiParam : UiParam {
    static constexpr UiId screen = UiId::HeroMainUi;
    std::shared_ptr<ICharacter> hero;
    int charId = 0;                              // without a hero
    int mainTabIdx = 0, subTabIdx = 0;           // info, growth, gear, evolution
    bool allowNavigation = true;                 // arrows to the neighbours
    DungeonConditionFlags dungeonCondition{};    // under which its power is shown
};

// The barracks, with a hero's card in view.
struct BarrackMainUiParam : UiParam {
    static constexpr UiId screen = UiId::BarrackMainUi;
    int _characterDbId = 0;    // 0: from the top
};

struct GuardianInfoUiParam : UiParam {
    static constexpr UiId screen = UiId::GuardianInfoUi;
    std::shared_ptr<ICharacter> guardian;
    int charId = 0;    // without a guardian
};
