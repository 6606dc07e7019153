/*
 * A message box in place of a feature, with an optional callback.
 */
#pragma once
#include "Ports/UiParam.h"
#include "View/GUI/Base/UiTypes.h"

#include <functional>

namespace GameViewUtil {
    void ShowMsg_NotImplemented(std::function<void()> onClosed = {});
}
