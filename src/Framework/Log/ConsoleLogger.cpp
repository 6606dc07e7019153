/*
 * Puts the time, the tag and the colour to a log line and writes it to the engine's console. A
 * text of up to 1,000 characters goes out in one entry; a longer one goes out as a shortened head
 * followed by its pieces.
 */
#include "Framework/Log/ConsoleLogger.h"

#include "Framework/Log/LogUtil.h"
#include "Framework/Time/DateTime.h"

void ConsoleLogger::Log(const LogLine& line)
{
    if (!LogService::IsWanted(line.tag))
        return;
    const DateTime now = DateTime::Now();
    std::string prefix = Format("{0:00}:{1:00}:{2:00} ", now.GetHour(), now.GetMinute(), now.GetSecond());
    if (line.tag != LogCat::None)
        prefix += Format("[{0}] ", line.tag);
    const std::string color = line.color == LogColorTag::None ? "" : EnumName(line.color);
    // Types other than Warning and Log, such as Assert and Exception, go out as Error.
    const LogType type = line.type == LogType::Warning || line.type == LogType::Log ? line.type : LogType::Error;
    WriteConsoleLogWithColor(type, prefix, color, line.text);
}

void ConsoleLogger::WriteConsoleLogWithColor(
    LogType type, const std::string& prefix, std::string_view color, std::string_view text)
{
    constexpr size_t headSize = 1000;
    const auto painted = [&](std::string_view part) {
        return color.empty() ? std::string(part) : ColoredLogHelper::AddColorTag(part, color);
    };
    if (text.size() <= headSize)
        return enginelog::Write(type, prefix + painted(text));

    // The search for a comma or quote starts at position 1,000, so the head is at least that long.
    // If none follows, substr receives npos and the head is the whole text.
    enginelog::Write(type, prefix + painted(std::string(text.substr(0, text.find_first_of(",\"", headSize))) + " ..."));
    int number = 0;
    for (std::string_view piece : LogUtil::SplitPieces(text, ",\"")) {
        enginelog::Write(type, Format("(전체텍스트 #{0}) ", number) + (number == 0 ? prefix : "") + painted(piece));
        number++;
    }
}
