#pragma once
#include "Ports/UiParam.h"

struct InputBoxUiResult : UiResult {
    std::string inputText;
};

struct InputBoxUiParam : UiParam {
    static constexpr UiId screen = UiId::InputBoxUi;
    using Result = InputBoxUiResult;
    std::string title, mainMsg, subMsg;
    bool isDangerous = false;    // something is lost for good: the button is red
};
