/*
 * Adds a fan of triangles to a geometry, one for each corner, scaling the same unit-square points
 * into the rectangle and into the texture's part.
 */
#include "View/GUI/Controls/Fan.h"

#include <cmath>
#include <numbers>

void FillFan(UIGeometry& geometry, const Rect& rect, const Rect& uv, std::span<const float> corners, Color color)
{
    const auto place = [&](Vec2 p) { return Vec3{rect.x + rect.width * p.x, rect.y + rect.height * p.y}; };
    const auto onTexture = [&](Vec2 p) { return Vec2{uv.x + uv.width * p.x, uv.y + uv.height * p.y}; };
    const auto cornerAt = [&](size_t i) {
        // With four corners, corner 1 is at pi/2, so a distance of 1 puts it at (1, 0.5).
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / float(corners.size());
        return Vec2{0.5f, 0.5f} + Vec2{std::sin(angle), std::cos(angle)} * (corners[i] / 2);
    };
    const Vec2 middle{0.5f, 0.5f};
    for (size_t i = 0; i < corners.size(); i++) {
        const Vec2 from = cornerAt(i), to = cornerAt((i + 1) % corners.size());
        // The middle is given twice, which makes the quad a triangle.
        geometry.AddQuad({place(middle), place(from), place(to), place(middle)},
            {onTexture(middle), onTexture(from), onTexture(to), onTexture(middle)}, color);
    }
}
