/*
 * Hands each log line to a list of loggers that is built on first use, and offers a dump file and
 * stack traces for hunting faults. Log, LogWarning and LogError differ in the type they pass to
 * Write, which stops while enableLog is off and otherwise calls the loggers in list order on the
 * caller's thread. Present holds the list and LoggerList fills it when it is missing. DumpLog goes
 * past both the switch and the loggers, so it writes even while logging is off.
 */
#include "Framework/Log/LogService.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Loop.h"
#include "Framework/Log/ConsoleLogger.h"
#include "Framework/Log/FileLogger.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/DateUtil.h"

#include <algorithm>
#include <cxxabi.h>
#include <execinfo.h>
#include <filesystem>
#include <optional>

using Loggers = std::vector<std::shared_ptr<ILogger>>;

// A static inside a function is made at the first call, so start-up code of other files can log in
// any order. No value means not built yet or thrown away at shutdown, which differs from a list
// that RemoveLogger has emptied.
static std::optional<Loggers>& Present()
{
    static std::optional<Loggers> list;
    return list;
}

// The list with the loggers that every run has, made at the first question.
static Loggers& LoggerList()
{
    if (!Present()) {
        // The list must have a value before AddFileLogger runs, since that asks LoggerList again
        // and would otherwise recurse without end.
        Present() = {std::make_shared<ConsoleLogger>()};
        if (!QvApplication::IsLiveMode())
            LogService::AddFileLogger();
    }
    return *Present();
}

AT_START([] {
    // Logging goes off before the list is dropped: a line logged while the loggers are destroyed
    // then returns early in Write instead of building a new list.
    loop::onShutdown.Add([] {
        LogService::enableLog = false;
        LogService::LogTagMask = LogCat::None;
        Present().reset();
    });
})

static void Write(LogType type, LogCat tag, std::string_view text, LogColorTag color)
{
    if (!LogService::enableLog)
        return;
    // The loop runs over a copy, so a logger may add or remove loggers while it writes, and one
    // removed meanwhile stays alive until the loop ends.
    const Loggers now = LoggerList();
    for (const auto& logger : now)
        logger->Log({type, tag, text, color});
}

void LogService::Log(LogCat tag, std::string_view text, LogColorTag color) { Write(LogType::Log, tag, text, color); }
void LogService::LogWarning(LogCat tag, std::string_view text, LogColorTag color) { Write(LogType::Warning, tag, text, color); }
void LogService::LogError(LogCat tag, std::string_view text, LogColorTag color) { Write(LogType::Error, tag, text, color); }

const Loggers& LogService::GetLoggers() { return LoggerList(); }

void LogService::AddFileLogger()
{
    if (!GetLogger<FileLogger>())
        LoggerList().push_back(std::make_shared<FileLogger>());
}

// Compares the dynamic classes exactly: a class derived from FileLogger counts as a different one.
static bool IsSameClass(const ILogger& a, const ILogger& b) { return typeid(a) == typeid(b); }

void LogService::AddLogger(std::shared_ptr<ILogger> logger)
{
    // A null pointer or a second logger of a present class is dropped silently; the first one
    // stays.
    Loggers& list = LoggerList();
    if (logger && std::ranges::none_of(list, [&](const auto& other) { return IsSameClass(*other, *logger); }))
        list.push_back(std::move(logger));
}

void LogService::RemoveLogger(const std::shared_ptr<ILogger>& logger) { std::erase(LoggerList(), logger); }

void LogService::DumpLog(LogType type, std::string_view msg)
{
    const DateTime now = DateTime::Now();
    const std::string folder =
        QvApplication::safeDataPath() + Format("/dump/{0}_{1}_{2}", now.GetYear(), now.GetMonth(), now.GetDay());
    // With an error code the call doesn't throw when the folder can't be made. The stream then
    // fails to open and the writes below do nothing.
    std::error_code failure;
    std::filesystem::create_directories(folder, failure);
    std::ofstream file(folder + "/dump.txt", std::ios::app);
    file << "\r\nDump : " << DateUtil::FormatTime_HMMSS(now) << '\n';
    if (type == LogType::Log || type == LogType::Warning)
        file << (type == LogType::Warning ? " w : " : " i : ") << msg << '\n';
    else
        file << " e : " << msg << "\n  : " << GetStackTrace() << '\n' << std::string(31, '-') << '\n';
}

std::string LogService::GetStackTrace()
{
    // Deeper stacks lose their outermost callers.
    void* frames[64];
    const int count = backtrace(frames, std::size(frames));
    char** symbols = backtrace_symbols(frames, count);
    std::string trace;
    // Frame 0 is this function itself. When backtrace_symbols returns null the trace stays empty.
    for (int i = 1; symbols && i < count; i++) {
        std::string line = symbols[i];    // "program(_ZN3FooEv+0x12) [0x…]"
        // Without a parenthesis, npos + 1 wraps round to 0, so a begin of 0 means that there is no
        // name. In "lib.so(+0x12)" begin equals end and the line stays as it is.
        const size_t begin = line.find('(') + 1, end = line.find('+', begin);
        if (begin && end != line.npos && end > begin) {
            int status;
            // Gives null for names that aren't mangled, such as those of C functions; the raw line
            // is kept then.
            char* name = abi::__cxa_demangle(line.substr(begin, end - begin).c_str(), nullptr, nullptr, &status);
            if (name)
                line = name;
            std::free(name);
        }
        trace += line + '\n';
    }
    // The strings lie in the same block as the array, so one free releases them together.
    std::free(symbols);
    return trace;
}

std::string LogService::GetCallMethodInfo(std::source_location place)
{
    const std::string_view signature = place.function_name();    // "void Shop::Buy(int)"
    // "void Shop::Buy(int)" becomes "void Shop::Buy" here and "Shop::Buy" below. Without a blank,
    // rfind gives npos, and npos + 1 is 0, which keeps the whole name.
    const std::string_view name = signature.substr(0, signature.find('('));
    return Format(" at {0}() (in {1}:line {2})", name.substr(name.rfind(' ') + 1), place.file_name(), place.line());
}
