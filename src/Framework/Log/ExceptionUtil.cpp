/*
 * Filters the engine's log lines for failures, logs those and shows them in a box. Exceptions pass
 * the first filter in every mode, errors in developer mode alone. The time is then stripped,
 * ignored messages drop out, and the stack is tidied before it is logged and shown. Until
 * showMsgBox is set, nothing is reported here.
 */
#include "Framework/Log/ExceptionUtil.h"

#include "Framework/Log/LogService.h"
#include "Framework/Math/CRC32.h"
#include "Framework/Session/QvApplication.h"

#include <set>

static std::set<int> supressedErrors;

void ExceptionUtil::ThrowText(const std::string& message) { throw std::runtime_error(message); }
// The hash is compared with that of the whole line after its time is removed, so register the
// message without a time and complete to the last character.
void ExceptionUtil::SupressErrorMsg(std::string_view msg) { supressedErrors.insert(CRC32::GetHash(msg)); }

// Without the time that the console logger writes in front, "9:05:03 " or "09:05:03 ".
static std::string_view WithoutTime(std::string_view msg)
{
    // "9:05:03 " has its colons at 1 and 4 and the space at 7; "09:05:03 " has them at 2, 5 and 8.
    // The size check below keeps index 8 in range.
    const auto hasTime = [&](size_t colon) { return msg[colon] == ':' && msg[colon + 3] == ':' && msg[colon + 6] == ' '; };
    return msg.size() > 9 && (hasTime(1) || hasTime(2)) ? msg.substr(msg.find(' ') + 1) : msg;
}

static bool IsIgnored(std::string_view msg, LogType type)
{
    const auto contains = [&](std::string_view part) { return msg.find(part) != msg.npos; };
    // Suppressed hashes count for errors alone; an exception with the same text is still reported.
    if (type == LogType::Error)
        return supressedErrors.contains(CRC32::GetHash(msg)) || contains("Request error (error):");
    return contains("LayoutGroup.Repaint") || contains("Internal TLS error");
}

// Without the reporting code's own frames, and with places relative to the project.
static std::string Cleaned(std::string_view stackTrace)
{
    std::string cleaned;
    while (!stackTrace.empty()) {
        // A last line without a line break gives npos. The limits here and in remove_prefix turn
        // that into the end of the text, so the loop finishes.
        const size_t end = std::min(stackTrace.find('\n'), stackTrace.size());
        std::string line(stackTrace.substr(0, end));
        stackTrace.remove_prefix(std::min(end + 1, stackTrace.size()));
        if (line.starts_with("ExceptionUtil") || line.starts_with("ConsoleLogger") || line.starts_with("LogService"))
            continue;
        constexpr std::string_view at = " (at ", root = "Assets/";
        // "Run () (at C:/p/Assets/UI/Box.cs:7)" becomes "Run () (at UI/Box.cs:7)". Lines without
        // such a place stay as they are.
        const size_t place = line.find(at), folder = line.find(root, place);
        if (place != line.npos && folder != line.npos)
            line.erase(place + at.size(), folder + root.size() - place - at.size());
        cleaned += line + '\n';
    }
    return cleaned;
}

// What fails while the box opens is only logged: its own box would fail as well, and so on for ever.
static void ShowOneBox(LogType type, const std::string& msg, const std::string& stack)
{
    static bool isOpening = false;
    if (isOpening)
        return;
    isOpening = true;
    try {
        ExceptionUtil::showMsgBox(type, msg, stack);
    } catch (const std::exception& failure) {
        LogService::Log(LogCat::None, Format("No box: {0}", failure.what()));
    }
    isOpening = false;
}

void ExceptionUtil::HandleExceptionLog(std::string_view line, std::string_view stackTrace, LogType type)
{
    if (type != LogType::Exception && !(type == LogType::Error && QvApplication::IsDevMode()))
        return;
    const std::string msg(WithoutTime(line));
    if (IsIgnored(msg, type) || !showMsgBox)
        return;
    const std::string stack = Cleaned(stackTrace);
    const char* name = type == LogType::Error ? "Error" : "Exception";
    // Logged before the box opens, so the report is already handed on if the box fails.
    LogService::Log(LogCat::None, Format("{0}\n{1}\n{2}", name, msg, stack));
    ShowOneBox(type, msg, stack);
}
