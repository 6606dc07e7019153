#pragma once
#include "Ports/UiId.h"

namespace ResourcesPath {
    // Where a screen's layout stands: "GUI/Quest/QuestMainUi". Throws for an id that has none.
    std::string GetUiPrefabPath(UiId uiId);
}
