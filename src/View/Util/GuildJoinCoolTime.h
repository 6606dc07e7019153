#pragma once
#include <string>

namespace UiUtil {
    // Whoever has left a guild must wait a day. True while he must: a box with the text of that key counts down.
    bool CheckGuildJoinCoolTimeAndShowMsg(const std::string& msgKey);
}
