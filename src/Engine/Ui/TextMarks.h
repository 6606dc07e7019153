#pragma once
#include "Engine/Base/Vec.h"

#include <string_view>

// Signs that a text carries for its label: [ffcc66] and [ffcc66aa] colour what follows, [-] goes back to the colour before;
// [b] [i] [u] [s] [sub] [sup] and their ends such as [/b]. They may stay open at the end of a text.
class TextMarks {
public:
    bool isBold = false, isItalic = false, isUnderlined = false, isStruck = false, isLow = false, isHigh = false;

    // Reads the mark that begins at `i` and answers its length; 0 when there is none.
    size_t Read(std::string_view text, size_t i);
    const Color* GetColor() const { return _colors.empty() ? nullptr : &_colors.back(); }
    void Reset();

    static size_t LengthAt(std::string_view text, size_t i);    // of any mark, without keeping it

private:
    std::vector<Color> _colors;
};

// Invisible letters with which texts from the tables are enclosed in development builds, so that labels can tell texts
// that nobody can translate.
namespace text_markers {
    constexpr char translated = 0x07, semiTranslated = 0x0c, end = 0x0b;
    constexpr bool Is(char32_t letter) { return letter == translated || letter == semiTranslated || letter == end; }
}
