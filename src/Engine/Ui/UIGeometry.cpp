/*
 * Collects the quads of a widget. Vertices, uvs and colors grow together by four entries a quad,
 * so one index serves all three. UseTexture must come before the quads it is for, since a run
 * starts at the present vertex count.
 */
#include "Engine/Ui/UIGeometry.h"

Color ForTexture(Color color, const TextureRef& texture)
{
    if (!texture || !texture->isPremultiplied)
        return color;
    // Half-opaque white becomes 0.5 in all four channels.
    return {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
}

void UIGeometry::Clear()
{
    vertices.clear();
    uvs.clear();
    colors.clear();
    runs.clear();
}

void UIGeometry::UseTexture(const TextureRef& texture)
{
    // Asking again for the texture in use adds no run.
    if (runs.empty() || runs.back().texture != texture)
        runs.push_back({vertices.size(), texture});
}

void UIGeometry::AddQuad(const Rect& rect, const Rect& uv, Color color)
{
    AddQuad(rect.x, rect.y, rect.x + rect.width, rect.y + rect.height, uv, color);
}

void UIGeometry::AddQuad(float left, float bottom, float right, float top, const Rect& uv, Color color)
{
    const float uvRight = uv.x + uv.width, uvTop = uv.y + uv.height;
    AddQuad({Vec3{left, bottom}, {left, top}, {right, top}, {right, bottom}},
        {Vec2{uv.x, uv.y}, {uv.x, uvTop}, {uvRight, uvTop}, {uvRight, uv.y}}, color);
}

void UIGeometry::AddQuad(const std::array<Vec3, 4>& corners, const std::array<Vec2, 4>& cornerUvs, Color color)
{
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    uvs.insert(uvs.end(), cornerUvs.begin(), cornerUvs.end());
    colors.insert(colors.end(), 4, color);
}
