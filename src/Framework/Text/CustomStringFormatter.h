#pragma once
#include <functional>
#include <span>
#include <string>
#include <string_view>

// Replaces the places of a text, "{Atk, 10}", by what a callback makes of their comma-separated words.
namespace CustomStringFormatter {
    constexpr int MAX_TOKENS = 10;
    using FormatCallback = std::function<std::string(std::span<const std::string_view> tokens)>;

    // A place with blanks inside a word is no place: only its braces go.
    std::string DoFormat(std::string_view text, const FormatCallback& formatCallback);
}
