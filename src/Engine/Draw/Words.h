#pragma once
#include <algorithm>
#include <string_view>

// For the short texts that describe sprites and solids: each call takes the next piece off the text.

inline std::string_view TakeUntil(std::string_view& text, char separator)
{
    const std::string_view taken = text.substr(0, text.find(separator));
    text.remove_prefix(std::min(taken.size() + 1, text.size()));
    return taken;
}

inline std::string_view TakeWord(std::string_view& text)
{
    text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
    return TakeUntil(text, ' ');
}
