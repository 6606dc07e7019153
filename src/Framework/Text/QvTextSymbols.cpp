/*
 * Replaces marked server times in a text by local ones: InterpretText finds the tag pairs and
 * passes the trimmed value between them to ToLocalTime, which applies the clock's offset.
 */
#include "Framework/Text/QvTextSymbols.h"

#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"

#include <algorithm>
#include <stdexcept>

static std::string ToLocalTime(std::string_view value)
{
    // The end of a day is worked out as 00:00. If the result is midnight again it stays "24:00";
    // an hour's offset gives "1:00".
    const bool isMidnight = value == "24:00";
    try {
        // While there is no ClockManager the time is left unshifted.
        const TimeSpan offset = ClockManager::Instance ? ClockManager::Get().c2sOffsetTimeSpan() : TimeSpan();
        const std::string time = DateUtil::FormatTime_HMM(DateUtil::ParseDateTime(isMidnight ? "00:00" : value) + offset);
        return isMidnight && time == "0:00" ? "24:00" : time;
    } catch (const std::invalid_argument& failure) {
        // A value that cannot be read is logged and shown with "(Error)", so the rest of the text
        // survives.
        QvDebug::Error("QvTextSymbols._TranslateQVSymbolValue('" + std::string(value) + "') Error:" + failure.what());
        return std::string(value) + "(Error)";
    }
}

// In any mix of capitals.
static constexpr std::string_view beginTag = "[localtime]", endTag = "[/localtime]";

static size_t FindTag(std::string_view text, std::string_view tag, size_t from)
{
    // Only the text's letters are lowered, so the tag itself must be in small letters.
    const auto found = std::search(text.begin() + from, text.end(), tag.begin(), tag.end(),
        [](unsigned char a, unsigned char b) { return std::tolower(a) == b; });
    return found == text.end() ? text.npos : size_t(found - text.begin());
}

static std::string_view Trimmed(std::string_view text)
{
    const size_t first = std::min(text.find_first_not_of(" \t\r\n"), text.size());
    // For blanks alone first is the size, and the result is empty.
    return text.substr(first, text.find_last_not_of(" \t\r\n") + 1 - first);
}

std::string QvTextSymbols::InterpretText(std::string_view text)
{
    std::string out;
    size_t copied = 0;
    for (size_t begin; (begin = FindTag(text, beginTag, copied)) != text.npos;) {
        const size_t value = begin + beginTag.size(), end = FindTag(text, endTag, value);
        // A begin tag without its end stays in the text, along with everything after it.
        if (end == text.npos)
            break;
        out += text.substr(copied, begin - copied);
        out += ToLocalTime(Trimmed(text.substr(value, end - value)));
        copied = end + endTag.size();
    }
    return out += text.substr(copied);
}
