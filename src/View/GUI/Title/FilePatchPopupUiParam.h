#pragma once
#include "Ports/ABDResult.h"
#include "Ports/UiParam.h"

struct FilePatchPopupUiResult : UiResult {
    ABDResultInfo resultInfo;
};

// Downloads the bundles that the version check asked for.
struct FilePatchPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::FilePatchPopupUi;
    using Result = FilePatchPopupUiResult;
};
