#pragma once
#include "Ports/MsgBoxType.h"
#include "Ports/UiParam.h"

struct MsgBoxUiParam : UiParam {
    static constexpr UiId screen = UiId::MsgBoxUi;
    MsgBoxType msgBoxType = MsgBoxType::Ok;
    std::string title, msg;                     // an empty title: the layout's own
    std::vector<std::string> custumBtLabels;    // of the OK button, then of the cancel button
};
