#pragma once
#include "Engine/Draw/Picture.h"

// One layer of a sprite: a rounded box, all but a rounded box, a soft light, an icon, letters, a landscape or clouds that
// can be laid side by side.
ENUM(SpriteShape, uint8_t, Box, Hole, Glow, Icon, Text, Hills, Clouds)
struct SpriteLayer {
    SpriteShape shape = SpriteShape::Box;
    std::string glyph;    // an icon's name, letters or an emoji
    Color top, bottom;    // from top to bottom; a light has its centre colour in `top`
    Color line{0, 0, 0, 0};
    Color shadow = Color::Rgb(0x0b1120);
    Color light{0, 0, 0, 0};        // a box may glow softly from its middle
    float round = 0, stroke = 0;    // corner radius and width of the line
    float drop = 0;                 // how far the hard shadow stands below
    float inset = 0;                // from the edges of the piece
    float size = 1;                 // of a glyph, relative to the piece
    float x = 0, y = 0;             // moves a glyph, in pixels right and down
    bool operator==(const SpriteLayer&) const = default;
    FIELDS(SpriteLayer, top, bottom, line, shadow, light, round, stroke, drop, inset, size, x, y)
};

// How a piece of an atlas is drawn. One line of text, layers from back to front:
//
//   panel: 64x70 slice=18,18,18,24 box round=14 top=223153 bottom=1b2744 line=40557f stroke=2 drop=6
//   mail: icon email
//   gem: text 💎
//   new: 28x28 box round=14 fill=e2605a + icon exclamation size=0.8
struct SpriteRecipe {
    std::string name;
    int width = 0, height = 0;    // 0: as the layers need
    int slice[4] = {};            // left, top, right, bottom
    std::vector<SpriteLayer> layers;

    static SpriteRecipe Parse(std::string_view line);    // throws std::runtime_error with the reason
    static SpriteRecipe OfGlyph(std::string_view name, SpriteShape shape, std::string_view glyph);
    static SpriteRecipe StandIn(std::string_view name);    // a box in a colour made from the name, with its first letters
    // Landscapes of different seeds differ.
    Picture Draw(float scale = 1, size_t seed = 0) const;
    bool IsColored() const;    // an emoji alone
    bool operator==(const SpriteRecipe&) const = default;
};
