#pragma once
#include "Ports/UiParam.h"
#include "View/GUI/Base/UiTypes.h"

#include <functional>

namespace GameViewUtil {
    void ShowMsg_NotImplemented(std::function<void()> onClosed = {});
    // Open a screen above the present one; say so when this build does not have it.
    void GoToMainUi(UiId uiId, UiParamPtr param = {});
    void GoToPopup(UiId uiId, UiParamPtr param = {}, UiPush push = {});
}
