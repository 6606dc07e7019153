#pragma once
#include "Logic/Common/ShortcutIndexer.h"
#include "Ports/UiParam.h"

// The summon screen, a main screen:  LoadMainUi(SummonMainUiParam{.shortcutIndex = ShortcutIndexer::itemSummon}, UiPush::Push)
struct SummonMainUiParam : UiParam {
    static constexpr UiId screen = UiId::SummonMainUi_Renewal1;
    int shortcutIndex = ShortcutIndexer::summonTab;    // the page that comes first
};
