#pragma once
#include "Framework/Log/LogTag.h"

// Writes a line to the logs: QvDebug::Log("…"), or with a category QvDebug::Log(LogCat::Net, "…").
namespace QvDebug {
    void Log(std::string_view msg, LogColorTag colorTag = LogColorTag::None);
    void Log(LogCat tag, std::string_view msg, LogColorTag colorTag = LogColorTag::None);
    void Warning(std::string_view msg, LogColorTag colorTag = LogColorTag::None);
    void Warning(LogCat tag, std::string_view msg);
    void Error(std::string_view msg, LogColorTag colorTag = LogColorTag::None);
    void Error(LogCat tag, std::string_view msg, LogColorTag colorTag = LogColorTag::None);
    // An error line when the condition does not hold; the caller goes on.
    void Assert(bool comparison, std::string_view msg, LogColorTag colorTag = LogColorTag::None);
}

// The same in short. Tagged information and warnings cost nothing while their tag is off.
namespace Log {
    void d(std::string_view message);
    void w(std::string_view message);
    void e(std::string_view message);
    void d(LogCat tag, std::string_view message);
    void w(LogCat tag, std::string_view message);
    void e(LogCat tag, std::string_view message);
}
