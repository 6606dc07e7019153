#pragma once
#include "Ports/UiParam.h"

struct ContentsUnlockPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ContentsUnlockPopupUi;
    int lobbyButtonDbId = 0;    // of LobbyButtonDB: what has opened
};
