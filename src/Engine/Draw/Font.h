#pragma once
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Texture.h"

// A font at any size, with Latin, Hangul, flat icons and coloured pictures. Glyphs are drawn once into a shared texture.
struct Glyph {
    float advance = 0;
    Vec2 offset, size;    // of the quad: its lower-left corner from the pen on the baseline, y upwards
    Rect uv;
    bool isColored = false;
    TextureRef texture;    // none when there is nothing to draw
};

class Font {
public:
    virtual ~Font() = default;
    virtual const Glyph& Get(char32_t letter, int pixelSize, bool bold) = 0;
    virtual float GetAscent(int pixelSize) const = 0;
    virtual float GetLineHeight(int pixelSize) const = 0;
    virtual bool IsColored(char32_t letter) const = 0;                      // an emoji
    virtual Picture Draw(char32_t letter, int pixelSize, bool bold) = 0;    // alone and cropped, white or coloured

    static Font& Default();    // NanumSquareRound, with emoji and icons behind it
};
