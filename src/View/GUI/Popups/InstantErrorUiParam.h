#pragma once
#include "Ports/UiParam.h"

// For both kinds: InstantErrorUi and InstantErrorUi2.
struct InstantErrorUiParam : UiParam {
    std::string msg;
    float timeout = 1;      // seconds between coming and going
    bool toggle = false;    // stays until PerformClose
};
