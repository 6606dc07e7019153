#pragma once
#include "Ports/UiParam.h"

struct ServerChangeResult : UiResult {
    int loc = 0;    // 0: as it was
};

// Lets the player choose a server location.
struct ServerChangeParam : UiParam {
    static constexpr UiId screen = UiId::GameConfigServerChangePoupUi;
    using Result = ServerChangeResult;
    bool forceSelection = false;    // he must choose one
    bool isTitleUi = false;         // asked by the title: no question, no way back to it
    int currLoc = 0;                // in effect now
};
