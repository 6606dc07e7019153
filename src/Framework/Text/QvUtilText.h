#pragma once
#include "Engine/Base/Vec.h"

#include <compare>
#include <functional>

// Lengths, escapes and colour marks of texts.
namespace QvUtil {
    // Names are limited by weight: 3 for a Korean, Chinese or Japanese letter, 2 for any other. Counted in UTF-16 units.
    int CalcTextWeightLength(std::string_view s);
    // How many leading bytes fit into the limit; never cuts a letter.
    size_t CalcSafeLengthWithWeight(std::string_view s, int weightLengthLimit);

    std::string Trim(std::string_view s);        // without blanks around it
    std::string ToRGBHex(Color color);           // "RRGGBB"
    std::string Unescape(std::string_view s);    // "\n", "\t", "\x41", "\u0041", "\." as regular expressions write them
    std::string WildcardToRegex(std::string_view pattern);                                      // "a*.txt" is "^a.*\.txt$"
    void SplitLog(std::string_view msg, const std::function<void(std::string_view)>& logCb);    // long texts in pieces
}

namespace TextUtil {
    std::string GetStringWithColorTag(std::string_view str, Color color);    // "[RRGGBB]str[-]" for labels
    // The order in which players read names, the same on every machine: capital letters only matter between equal ones.
    bool IsSameName(std::string_view a, std::string_view b);    // in small letters or large ones
    std::strong_ordering CompareNames(std::string_view a, std::string_view b);
}
