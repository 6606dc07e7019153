/*
 * Carries the title, the former name and the mode into the name popup, and the accepted name back
 * out of it.
 */
#pragma once
#include "Ports/UiParam.h"

struct PlayerNamePopupUiResult : UiResult {
    std::string newUserName;
};

// Asks for the player's name.
struct PlayerNamePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::PlayerNamePopupUi;
    using Result = PlayerNamePopupUiResult;
    enum class Mode { Create, ChangeAfterAutoCreate, PaidChange };

    std::string title, prevUserName;
    Mode mode = Mode::Create;
};
