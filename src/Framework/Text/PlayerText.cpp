#include "Framework/Text/PlayerText.h"

#include <algorithm>

// Labels pass over control letters. One behind the sign that begins a mark leaves the sign alone.
std::string PlayerText::ToPlain(std::string_view written)
{
    constexpr char nothing = 1;
    std::string plain;
    for (char c : written) {
        if (uint8_t(c) < ' ')
            continue;
        plain += c;
        if (c == '[' || c == '\\')
            plain += nothing;
    }
    return plain;
}

// They stand beyond the first 65536 letters, which takes four bytes.
bool PlayerText::HasEmoji(std::string_view written)
{
    return std::ranges::any_of(written, [](char c) { return uint8_t(c) >= 0xf0; });
}
