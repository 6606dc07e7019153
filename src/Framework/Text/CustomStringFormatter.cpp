/*
 * Copies a text while DoFormat cuts out what stands between braces, and FormatArgument splits that
 * into trimmed words for the callback.
 */
#include "Framework/Text/CustomStringFormatter.h"

#include <algorithm>
#include <vector>

// Empty braces still reach the callback, with no tokens.
static std::string FormatArgument(std::string_view argument, const CustomStringFormatter::FormatCallback& formatCallback)
{
    std::vector<std::string_view> tokens;
    for (size_t start = 0; start <= argument.size() && tokens.size() < CustomStringFormatter::MAX_TOKENS;) {
        const size_t end = std::min(argument.find(',', start), argument.size());
        std::string_view token = argument.substr(start, end - start);
        token.remove_prefix(std::min(token.find_first_not_of(' '), token.size()));
        // For a token of blanks npos + 1 wraps to 0, which leaves it empty.
        token = token.substr(0, token.find_last_not_of(' ') + 1);
        if (token.find(' ') != token.npos)
            return std::string(argument);
        // An empty word counts if a comma follows it, so positions hold: "a,,b" gives three
        // tokens, but "a," gives one.
        if (!token.empty() || end < argument.size())
            tokens.push_back(token);
        start = end + 1;
    }
    return formatCallback(tokens);
}

std::string CustomStringFormatter::DoFormat(std::string_view text, const FormatCallback& formatCallback)
{
    std::string out;
    size_t copied = 0;
    for (size_t begin; (begin = text.find('{', copied)) != text.npos;) {
        const size_t end = text.find('}', begin);
        // Without a closing brace the rest is copied as it stands.
        if (end == text.npos)
            break;
        out += text.substr(copied, begin - copied);
        out += FormatArgument(text.substr(begin + 1, end - begin - 1), formatCallback);
        copied = end + 1;
    }
    return out += text.substr(copied);
}
