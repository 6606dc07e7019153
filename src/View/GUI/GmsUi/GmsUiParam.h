#pragma once
#include "Ports/UiParam.h"

// A line of text that runs once across the screen: GMSNoticeUi, GuildNobleShopNotiUi.
struct GmsUiParam : UiParam {
    std::string text;
    int64_t tickerId = -1;    // of a notice of the server
};
