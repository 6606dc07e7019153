/*
 * Writes the log lines of the network and masks the values of certain keys on the way to QvDebug.
 * The masking searches the plain text and parses nothing, so it also works on lines that only
 * contain some JSON. Further helpers decide whether whole messages are logged and make escaped
 * letters readable.
 */
#include "Net/NetLog.h"

#include "Engine/Base/Utf.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/DeveloperConfig.h"

#include <charconv>

namespace {
    constexpr std::string_view secrets[] = {
        "\"passwd\"",
        "\"enterSessionKey\"",
        "\"idToken\"",
        "\"receipt\"",
        "\"signature\"",
        "\"sessionId\"",
        "\"deviceToken\"",
    };

    // From the quote at `start` to behind the quote that ends the text.
    size_t EndOfText(std::string_view text, size_t start)
    {
        // A backslash takes the next character along, so an escaped quote does not end the text.
        // In a text that is cut off, i can run past the end, hence the min below.
        size_t i = start + 1;
        while (i < text.size() && text[i] != '"')
            i += text[i] == '\\' ? 2 : 1;
        return std::min(i + 1, text.size());
    }
}

bool NetLog::IsDetailed()
{
    const bool isInHouse = FrontInfo::remotedClientType < ClientType::CLIENT_TYPE_SUBMISSION || !QvApplication::IsLiveMode();
    return isInHouse && LogService::enableLog && LogService::IsWanted(LogCat::Net) && !DeveloperConfig::Get().misc.neverLogging;
}

void NetLog::Info(std::string_view text) { QvDebug::Log(LogCat::Net, Redact(text)); }
void NetLog::Warn(std::string_view text) { QvDebug::Warning(LogCat::Net, Redact(text)); }
void NetLog::Error(std::string_view text) { QvDebug::Error(LogCat::Net, Redact(text)); }

std::string NetLog::Redact(std::string_view text)
{
    std::string result(text);
    for (const std::string_view key : secrets) {
        for (size_t at = result.find(key); at != result.npos; at = result.find(key, at)) {
            // Skips to the value: "passwd" : "abc" becomes "passwd" : "***". The search then goes
            // on from the mask and finds later uses of the key.
            at = result.find_first_not_of(" :", at + key.size());
            if (at == result.npos)
                break;
            if (result[at] == '"')
                result.replace(at, EndOfText(result, at) - at, "\"***\"");
        }
    }
    return result;
}

std::string NetLog::UndoEscapes(std::string_view text)
{
    // Units are gathered until another character comes, because the two halves of a surrogate pair
    // only make a letter together.
    std::u16string letters;
    std::string result;
    const auto flush = [&] {
        result += ToUtf8(letters);
        letters.clear();
    };
    for (size_t i = 0; i < text.size();) {
        unsigned unit = 0;
        const char* digits = text.data() + i + 2;
        if (text.substr(i, 2) == "\\u" && i + 6 <= text.size()
            && std::from_chars(digits, digits + 4, unit, 16).ptr == digits + 4) {
            letters += char16_t(unit);    // a pair becomes one letter
            i += 6;
        } else {
            flush();
            result += text[i++];
        }
    }
    flush();
    return result;
}
