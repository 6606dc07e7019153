#include "Framework/Text/PlayerText.h"

#include <algorithm>

// Labels pass over control letters. One behind the sign that begins a mark leaves the sign alone.
static std::string Protect(std::string_view written, std::string_view keptControls)
{
    constexpr char nothing = 1;
    std::string plain;
    for (char c : written) {
        if (uint8_t(c) < ' ' && keptControls.find(c) == keptControls.npos)
            continue;
        plain += c;
        if (c == '[' || c == '\\')
            plain += nothing;
    }
    return plain;
}

std::string PlayerText::ToPlain(std::string_view written) { return Protect(written, ""); }
std::string PlayerText::ToPlainLines(std::string_view written) { return Protect(written, "\n"); }

// They stand beyond the first 65536 letters, which takes four bytes.
bool PlayerText::HasEmoji(std::string_view written)
{
    return std::ranges::any_of(written, [](char c) { return uint8_t(c) >= 0xf0; });
}
