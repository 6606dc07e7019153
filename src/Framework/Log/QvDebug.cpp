/*
 * Short names that forward to LogService. Calls without a category pass LogCat::None. Tagged
 * Log::d and Log::w ask the mask first; the other functions pass their line on without asking it.
 */
#include "Framework/Log/QvDebug.h"

#include "Framework/Log/LogService.h"

void QvDebug::Log(std::string_view msg, LogColorTag colorTag) { LogService::Log(LogCat::None, msg, colorTag); }
void QvDebug::Log(LogCat tag, std::string_view msg, LogColorTag colorTag) { LogService::Log(tag, msg, colorTag); }
void QvDebug::Warning(std::string_view msg, LogColorTag colorTag) { LogService::LogWarning(LogCat::None, msg, colorTag); }
void QvDebug::Warning(LogCat tag, std::string_view msg) { LogService::LogWarning(tag, msg); }
void QvDebug::Error(std::string_view msg, LogColorTag colorTag) { LogService::LogError(LogCat::None, msg, colorTag); }
void QvDebug::Error(LogCat tag, std::string_view msg, LogColorTag colorTag) { LogService::LogError(tag, msg, colorTag); }
void QvDebug::Assert(bool comparison, std::string_view msg, LogColorTag colorTag)
{
    // The message is an argument, so the caller builds it even when the condition holds.
    if (!comparison)
        Error(msg, colorTag);
}

void Log::d(std::string_view message) { QvDebug::Log(message); }
void Log::w(std::string_view message) { QvDebug::Warning(message); }
void Log::e(std::string_view message) { QvDebug::Error(message); }
void Log::d(LogCat tag, std::string_view message)
{
    // Asks with the tag as given, without the step from None to Default that IsWanted makes. With
    // a mask of Net and Sound, 2 + 64 = 66, a Login line (16384) ends here.
    if (LogService::HasLogTagMask(tag))
        QvDebug::Log(tag, message);
}
void Log::w(LogCat tag, std::string_view message)
{
    if (LogService::HasLogTagMask(tag))
        QvDebug::Warning(tag, message);
}
// Not filtered by the mask here, so an error gets through while its tag is off.
void Log::e(LogCat tag, std::string_view message) { QvDebug::Error(tag, message); }
