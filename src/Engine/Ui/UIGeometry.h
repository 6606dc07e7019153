#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Draw/Texture.h"

#include <array>

// The colour of a vertex: opacity is multiplied in where the texture has it so.
Color ForTexture(Color color, const TextureRef& texture);

// What a widget draws, in its own space: four vertices a quad in the order lower-left, upper-left, upper-right,
// lower-right. A triangle repeats one of them.
struct UIGeometry {
    std::vector<Vec3> vertices;
    std::vector<Vec2> uvs;
    std::vector<Color> colors;
    // From this vertex on another texture than the widget's own. Letters may stand on several.
    struct Run {
        size_t start;
        TextureRef texture;
    };
    std::vector<Run> runs;

    void Clear();
    void UseTexture(const TextureRef& texture);
    void AddQuad(const Rect& rect, const Rect& uv, Color color);
    void AddQuad(float left, float bottom, float right, float top, const Rect& uv, Color color);
    void AddQuad(const std::array<Vec3, 4>& corners, const std::array<Vec2, 4>& cornerUvs, Color color);
};
