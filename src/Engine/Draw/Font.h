#pragma once
#include "Engine/Draw/Texture.h"

// A font at any size, with Latin, Hangul and coloured pictures. Glyphs are drawn once into a shared texture.
struct Glyph {
    float advance = 0;
    Vec2 offset, size;                  // of the quad, from the pen on the baseline, y upwards
    Rect uv;
    bool isColored = false;
    TextureRef texture;
};

class Font {
public:
    virtual ~Font() = default;
    virtual const Glyph& Get(char32_t letter, int pixelSize, bool bold) = 0;
    virtual float GetAscent(int pixelSize) const = 0;
    virtual float GetLineHeight(int pixelSize) const = 0;

    static Font& Default();             // NanumSquareRound, with emoji and icons behind it
};
