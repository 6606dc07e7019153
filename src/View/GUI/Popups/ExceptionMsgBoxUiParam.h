/*
 * Carries a failure's kind, title, message and stack trace to its box; the kind is Exception
 * unless set.
 */
#pragma once
#include "Framework/Log/LogType.h"
#include "Ports/UiParam.h"

struct ExceptionMsgBoxUiParam : UiParam {
    static constexpr UiId screen = UiId::ExceptionMsgBoxUi;
    LogType logType = LogType::Exception;
    std::string title, msg, stackTrace;
};
