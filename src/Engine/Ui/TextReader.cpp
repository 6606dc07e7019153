/*
 * Splits text into pieces and gives each its kind, bytes and width, which wrapping, measuring and
 * printing all build on. Next moves on through Take in every case, so the pieces joined together
 * are the original text. Marks change the `marks` member, which then decides the size and weight
 * of the letters that follow.
 */
#include "Engine/Ui/TextReader.h"

#include "Engine/Base/Utf.h"
#include "Engine/Draw/Font.h"

#include <cmath>

TextReader::TextReader(std::string_view text)
    : _text(text),
      _pixelSize(int(std::lround(float(TextLayout::state.fontSize) * TextLayout::state.pixelsPerUnit)))
{
}

TextReader::Kind TextReader::Take(size_t length, Kind kind)
{
    piece = _text.substr(_position, length);
    _position += length;
    return kind;
}

TextReader::Kind TextReader::Next()
{
    width = 0;
    glyph = nullptr;
    if (_position >= _text.size())
        return Take(0, Kind::End);
    const char first = _text[_position];
    if (first == '\n')
        return Take(1, Kind::LineBreak);
    // A written-out "\n" counts as a break only with hasSymbols. Otherwise the backslash alone is
    // skipped and the n follows as a letter.
    if (first == '\\')
        return _text.substr(_position, 2) == "\\n" && TextLayout::state.hasSymbols ? Take(2, Kind::LineBreak)
                                                                                   : Take(1, Kind::Silent);
    // Without the cast, bytes of longer UTF-8 letters could be negative and pass for control
    // letters.
    if (uint8_t(first) < ' ')
        return Take(1, Kind::Silent);
    // A bracket that begins no mark falls through and becomes a visible letter.
    if (first == '[' && TextLayout::state.hasSymbols)
        if (const size_t length = marks.Read(_text, _position))
            return Take(length, Kind::Silent);

    size_t next = _position;
    letter = NextLetter(_text, next);
    const int size = marks.isLow || marks.isHigh ? _pixelSize * 7 / 10 : _pixelSize;
    glyph = &TextLayout::state.font->Get(letter, size, marks.isBold);
    width = glyph->advance / TextLayout::state.pixelsPerUnit + TextLayout::state.spacingX;
    return Take(next - _position, letter == ' ' ? Kind::Blank : Kind::Letter);
}
