/*
 * Tells whether a UTF-16 unit belongs to a block of letters that the mask selects, by going
 * through the table until a row has both its filter bit in the mask and the unit in its range.
 */
#include "Framework/Text/UnicodeRangeUtil.h"

#include <algorithm>

struct UnicodeRange {
    UnicodeRangeFilterType type;
    // Both ends belong to the range: 0x0030 and 0x0039 are the digits 0 and 9 themselves.
    int from, to;
};

static constexpr UnicodeRange unicodeRanges[] = {
    {UnicodeRangeFilterType::Num, 0x0030, 0x0039},
    {UnicodeRangeFilterType::EngHigh, 0x0041, 0x005A},
    {UnicodeRangeFilterType::EngLow, 0x0061, 0x007A},
    {UnicodeRangeFilterType::Kor0, 0xAC00, 0xD7A3},    // syllables
    {UnicodeRangeFilterType::Kor1, 0x1100, 0x11FF},    // parts of syllables
    {UnicodeRangeFilterType::Kor2, 0x3131, 0x318F},
    {UnicodeRangeFilterType::CJK0, 0x2E80, 0x2EFF},
    {UnicodeRangeFilterType::CJK1, 0x3400, 0x4DBF},
    {UnicodeRangeFilterType::CJK2, 0x4E00, 0x9FBF},
    {UnicodeRangeFilterType::CJK3, 0xF900, 0xFAFF},
    {UnicodeRangeFilterType::CJK4, 0x20000, 0x2A6DF},
    {UnicodeRangeFilterType::CJK5, 0x2F800, 0x2FA1F},
    {UnicodeRangeFilterType::JPN0, 0x3040, 0x309F},    // Hiragana
    {UnicodeRangeFilterType::JPN1, 0x30A0, 0x30FF},    // Katakana
    {UnicodeRangeFilterType::JPN2, 0x31F0, 0x31FF},
    {UnicodeRangeFilterType::Latin0, 0x00C0, 0x024F},
    {UnicodeRangeFilterType::Latin1, 0x1E00, 0x1EFF},
    {UnicodeRangeFilterType::Latin2, 0x2C60, 0x2C7F},
    {UnicodeRangeFilterType::Latin3, 0xA720, 0xA7FF},
    {UnicodeRangeFilterType::Latin4, 0xAB30, 0xAB7F},
    {UnicodeRangeFilterType::Cyrillic0, 0x0400, 0x052F},
    {UnicodeRangeFilterType::Cyrillic1, 0x2DE0, 0x2DFF},
    {UnicodeRangeFilterType::Cyrillic2, 0xA640, 0xA69F},
    {UnicodeRangeFilterType::Thai0, 0x0E00, 0x0E7F},
};

bool UnicodeRangeUtil::Contains(UnicodeRangeFilterType mask, char16_t c)
{
    // NumEng is 7, the bits 1, 2 and 4, and so selects the first three rows: 'G' (0x47) matches
    // the second, while '_' (0x5F) falls between the two ranges of letters and matches none.
    return std::ranges::any_of(
        unicodeRanges, [&](const UnicodeRange& range) { return Has(mask, range.type) && range.from <= c && c <= range.to; });
}
