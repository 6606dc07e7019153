#pragma once
#include <functional>

namespace GameViewUtil {
    void ShowMsg_NotImplemented(std::function<void()> onClosed = {});
}
