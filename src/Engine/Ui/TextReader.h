#pragma once
#include "Engine/Ui/TextLayout.h"

// Walks through a marked-up text piece by piece and knows how wide each is in the layout's present state.
class TextReader {
public:
    enum class Kind : uint8_t { End, Letter, Blank, LineBreak, Silent };    // silent: marks, markers, control letters

    explicit TextReader(std::string_view text);
    Kind Next();

    char32_t letter = 0;
    std::string_view piece;    // the bytes of the present piece
    TextMarks marks;
    const struct Glyph* glyph = nullptr;
    float width = 0;    // units; 0 unless it is a letter or a blank

private:
    Kind Take(size_t length, Kind kind);

    std::string_view _text;
    size_t _position = 0;
    int _pixelSize;
};
