#pragma once
#include <string>
#include <string_view>

// Texts are UTF-8 everywhere. Table files, key hashes and length limits are defined on UTF-16 units.

std::u16string ToUtf16(std::string_view text);    // broken bytes become U+FFFD
std::string ToUtf8(std::u16string_view text);     // lone halves of pairs become U+FFFD
void AppendUtf8(std::string& out, char32_t letter);
// Reads the letter at `i` and moves `i` behind it.
char32_t NextLetter(std::string_view text, size_t& i);
std::string Lower(std::string_view text);    // A to Z only: what names of files, sounds and bundles need
