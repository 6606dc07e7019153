#pragma once
#include "Net/NetError.h"
#include "Ports/MsgBoxType.h"
#include "Ports/UiParam.h"

// Boxes for the errors of the server that a request expects. Others are left to the session.
//   [](const NetError& error) { return NetErrorHelper::ShowErrorMsg(error, {{ErrorCode::IdDeprecated, Tr("알림"), Tr("탈퇴한_계정")}}); }
namespace NetErrorHelper {
    struct NetErrorParam {
        int code = 0;
        std::string title, message;
        std::function<void(const UiResult&)> onPerform = {};    // when the box closes
        MsgBoxType type = MsgBoxType::Ok;
    };
    NetErrorResult ShowErrorMsg(const NetError& error, const std::vector<NetErrorParam>& paramList);    // the first that fits
}
