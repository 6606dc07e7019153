#pragma once
#include "Entity/Reward.h"
#include "Ports/UiParam.h"

// A quest of the home, as its popup shows it. QuestUtil fills it in.
struct TerritoryQuestPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::TerritoryQuestPopUpUi;
    int sheetId = -1;
    int shortCut = 0;    // of ShortcutDB
    std::string title, subtitle, description;
    int questState = 0;
    int done = 0, cnt = 0;    // of its first goal
    std::vector<Reward> rewards;
    bool neverShortcut = false;
};
