#pragma once
#include "Framework/Log/LogTag.h"
#include "Framework/Log/LogType.h"

#include <source_location>

struct LogLine {
    LogType type;
    LogCat tag;    // None for an untagged line
    std::string_view text;
    LogColorTag color = LogColorTag::None;
};

// Where lines go: the developer's console, a file, or what a tool registers.
class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void Log(const LogLine& line) = 0;
    virtual void OnUpdate(float /*deltaTime*/) {}
};

// Hands every line to the registered loggers. There is a console logger; builds that are not live have a file logger too.
namespace LogService {
    inline bool enableLog = false;    // the main frame reads both from "LogSettings"
    inline LogCat LogTagMask = LogCat::None;

    void Log(LogCat tag, std::string_view logString, LogColorTag colorTag = LogColorTag::None);
    void LogWarning(LogCat tag, std::string_view logString, LogColorTag colorTag = LogColorTag::None);
    void LogError(LogCat tag, std::string_view logString, LogColorTag colorTag = LogColorTag::None);
    inline bool HasLogTagMask(LogCat tag) { return Has(LogTagMask, tag); }    // ask before building a costly line
    inline bool IsWanted(LogCat tag) { return HasLogTagMask(tag == LogCat::None ? LogCat::Default : tag); }

    inline auto& onLine = enginelog::onLine;    // what is printed: the engine's lines, too
    using enginelog::Print;                     // the receiver for a console

    void AddFileLogger();                               // at most one
    void AddLogger(std::shared_ptr<ILogger> logger);    // one of each class
    void RemoveLogger(const std::shared_ptr<ILogger>& logger);
    const std::vector<std::shared_ptr<ILogger>>& GetLoggers();
    template<class T> std::shared_ptr<T> GetLogger()
    {
        for (const auto& logger : GetLoggers())
            if (typeid(*logger) == typeid(T))
                return std::static_pointer_cast<T>(logger);
        return nullptr;
    }

    // For hunting a fault: a line with the time, and the stack for errors, in a file of the day.
    void DumpLog(LogType type, std::string_view msg);
    std::string GetStackTrace();
    std::string GetCallMethodInfo(std::source_location place = std::source_location::current());
}
