/*
 * Converts between UTF-8 and UTF-16 one letter at a time, with NextLetter decoding and AppendUtf8
 * encoding. Malformed input never stops a conversion: it becomes the replacement letter and
 * reading goes on behind it.
 */
#include "Engine/Base/Utf.h"

static constexpr char32_t broken = 0xFFFD;

// `i` must be inside the text, since the first byte is read without a check.
char32_t NextLetter(std::string_view text, size_t& i)
{
    const auto byte = [&](size_t at) { return static_cast<unsigned char>(text[at]); };
    const unsigned char first = byte(i++);
    if (first < 0x80)
        return first;
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // 0xC0 and 0xC1 could only begin needlessly long forms, and bytes above 0xF4 would lead past
    // U+10FFFF.
    if (first < 0xC2 || first > 0xF4)
        return broken;
    // The mask keeps the payload of the first byte. For E2 82 AC it leaves 2, and the loop makes
    // 0x82 and then 0x20AC.
    char32_t letter = first & (0x3F >> more);
    for (int k = 0; k < more; k++) {
        // The byte that does not fit is not consumed, so the next call starts with it.
        if (i >= text.size() || (byte(i) & 0xC0) != 0x80)
            return broken;
        letter = letter << 6 | (byte(i++) & 0x3F);
    }
    static constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    const bool isValid = letter >= smallest[more] && letter <= 0x10FFFF && (letter < 0xD800 || letter > 0xDFFF);
    return isValid ? letter : broken;
}

void AppendUtf8(std::string& out, char32_t c)
{
    if (c < 0x80)
        out += char(c);
    else if (c < 0x800)
        (out += char(0xC0 | c >> 6)) += char(0x80 | (c & 63));
    else if (c < 0x10000)
        ((out += char(0xE0 | c >> 12)) += char(0x80 | (c >> 6 & 63))) += char(0x80 | (c & 63));
    else
        (((out += char(0xF0 | c >> 18)) += char(0x80 | (c >> 12 & 63))) += char(0x80 | (c >> 6 & 63))) += char(0x80 | (c & 63));
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string out;
    out.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        const char32_t letter = NextLetter(text, i);
        // Above U+FFFF a pair is needed. 0xD7C0 is 0xD800 less 0x10000 >> 10, so U+1F600 gives
        // D83D and DE00.
        if (letter < 0x10000)
            out += char16_t(letter);
        else
            (out += char16_t(0xD7C0 + (letter >> 10))) += char16_t(0xDC00 | (letter & 0x3FF));
    }
    return out;
}

std::string ToUtf8(std::u16string_view text)
{
    std::string out;
    out.reserve(text.size());
    for (size_t i = 0; i < text.size(); i++) {
        const char16_t unit = text[i];
        const bool isHigh = unit >= 0xD800 && unit < 0xDC00, isLow = unit >= 0xDC00 && unit < 0xE000;
        if (isHigh && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            AppendUtf8(out, 0x10000 + (char32_t(unit - 0xD800) << 10) + (text[++i] - 0xDC00));
        else
            AppendUtf8(out, isHigh || isLow ? broken : unit);
    }
    return out;
}

std::string Lower(std::string_view text)
{
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z')
            letter += 'a' - 'A';
    return lower;
}
