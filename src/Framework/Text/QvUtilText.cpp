/*
 * Helpers that measure, trim, unescape and colour texts and compare names. Both length functions
 * share WeightOf, so a limit checked by one agrees with the weight counted by the other. The name
 * comparisons share Fold in the same way.
 */
#include "Framework/Text/QvUtilText.h"

#include "Engine/Base/Utf.h"
#include "Framework/Log/LogUtil.h"
#include "Framework/Text/UnicodeRangeUtil.h"

#include <charconv>

static int WeightOf(char16_t unit) { return UnicodeRangeUtil::Contains(UnicodeRangeFilterType::KorJpnChi, unit) ? 3 : 2; }

int QvUtil::CalcTextWeightLength(std::string_view s)
{
    int weight = 0;
    for (char16_t unit : ToUtf16(s))
        weight += WeightOf(unit);
    return weight;
}

// Returns a length in bytes that never cuts a letter in two. With a limit of 7 and letters of
// weight 3, two fit with 6; the third makes 9, so its start is returned.
size_t QvUtil::CalcSafeLengthWithWeight(std::string_view s, int weightLengthLimit)
{
    int weight = 0;
    for (size_t i = 0; i < s.size();) {
        const size_t start = i;
        const char32_t letter = NextLetter(s, i);
        weight += letter > 0xffff ? 2 * WeightOf(0) : WeightOf(char16_t(letter));    // two units, in no range
        if (weight > weightLengthLimit)
            return start;
    }
    return s.size();
}

std::string QvUtil::Trim(std::string_view s)
{
    constexpr std::string_view blanks = " \t\r\n";
    const size_t first = s.find_first_not_of(blanks);
    return first == s.npos ? "" : std::string(s.substr(first, s.find_last_not_of(blanks) - first + 1));
}

std::string QvUtil::ToRGBHex(Color color) { return ColoredLogHelper::ColorToHex(color).substr(1); }

std::string QvUtil::Unescape(std::string_view s)
{
    // The two strings run in parallel: the letter for a code stands at the same index.
    static constexpr std::string_view codes = "abefnrtv", letters = "\a\b\x1b\f\n\r\t\v";
    std::string text;
    for (size_t i = 0; i < s.size(); i++) {
        // A backslash at the very end has nothing to escape and is kept.
        if (s[i] != '\\' || i + 1 == s.size()) {
            text += s[i];
            continue;
        }
        const char code = s[++i];
        const size_t digits = code == 'x' ? 2 : code == 'u' ? 4 : 0;
        uint32_t letter = 0;
        const char* begin = s.data() + i + 1;
        // All digits must be there and be hexadecimal: "\x41" gives "A". Otherwise the code letter
        // alone is written and the rest is read as ordinary text.
        if (digits && i + digits < s.size() && std::from_chars(begin, begin + digits, letter, 16).ptr == begin + digits) {
            AppendUtf8(text, letter);
            i += digits;
        } else {
            const size_t known = codes.find(code);
            text += known == codes.npos ? code : letters[known];
        }
    }
    return text;
}

std::string QvUtil::WildcardToRegex(std::string_view pattern)
{
    // The anchors make the pattern cover the whole text: "a.b*" becomes "^a\.b.*$".
    std::string regex = "^";
    for (char c : pattern) {
        if (c == '*')
            regex += ".*";
        else if (c == '?')
            regex += ".";
        else {
            if (std::string_view("\\+|{[()^$.# ").find(c) != std::string_view::npos)
                regex += '\\';
            regex += c;
        }
    }
    return regex + "$";
}

void QvUtil::SplitLog(std::string_view msg, const std::function<void(std::string_view)>& logCb)
{
    for (std::string_view piece : LogUtil::SplitPieces(msg, " \""))
        logCb(piece);
}

std::string TextUtil::GetStringWithColorTag(std::string_view str, Color color)
{
    // The text goes in unchanged, so marks inside it keep their effect.
    return Format("[{0}]{1}[-]", QvUtil::ToRGBHex(color), str);
}

// Folds A to Z alone and leaves the bytes of other UTF-8 letters as they are. Being unsigned,
// those sort behind ASCII.
static uint8_t Fold(char c) { return c >= 'A' && c <= 'Z' ? uint8_t(c - 'A' + 'a') : uint8_t(c); }

bool TextUtil::IsSameName(std::string_view a, std::string_view b) { return std::ranges::equal(a, b, {}, Fold, Fold); }

std::strong_ordering TextUtil::CompareNames(std::string_view a, std::string_view b)
{
    const auto order = std::lexicographical_compare_three_way(
        a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return Fold(x) <=> Fold(y); });
    // Names that differ only in capitals are ordered by their bytes, "Bob" before "bob". So names
    // that IsSameName calls the same need not compare as equal here.
    return order != 0 ? order : a <=> b;
}
