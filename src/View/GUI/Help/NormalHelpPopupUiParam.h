#pragma once
#include "Ports/UiParam.h"

// A title and a text that explains something.
struct NormalHelpPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::NormalHelpPopupUi;
    std::string title, text;
};
