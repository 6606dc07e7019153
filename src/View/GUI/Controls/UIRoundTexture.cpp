/*
 * Draws a piece of texture as eleven upright quads whose ends follow the round corners, with
 * texture coordinates in proportion so that the picture is cut and not squeezed.
 */
#include "View/GUI/Controls/UIRoundTexture.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIRoundTexture)

// Upright strips, narrow ones along the corners.
void UIRoundTexture::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    constexpr int steps = 5;    // of each corner
    const Rect rect = GetDrawingRect(), uv = piece.outer;
    // Limited to half of either side, so opposite corners can meet but not overlap.
    const float radius = std::min({round, rect.width / 2, rect.height / 2});
    struct Edge {
        float x, cut;    // from the left, and how far the corners come in there
    };
    // Edges 0 to 5 run through the left corners and 6 to 11 through the right ones. With radius 7,
    // edge 2 has along 0.4 and rest 0.6, so x is 2.8 and cut is 7 * (1 - 0.8) = 1.4.
    const auto edgeAt = [&](int number) {
        const float along = float(std::min(number, 2 * steps + 1 - number)) / steps, rest = 1 - along;
        return Edge{number <= steps ? radius * along : rect.width - radius * along, radius * (1 - std::sqrt(1 - rest * rest))};
    };
    std::array<Vec3, 4> corners;
    std::array<Vec2, 4> onTexture;
    for (int i = 0; i <= 2 * steps; i++) {
        const Edge left = edgeAt(i), right = edgeAt(i + 1);
        const Vec2 places[] = {
            {left.x, left.cut}, {left.x, rect.height - left.cut}, {right.x, rect.height - right.cut}, {right.x, right.cut}};
        for (size_t corner = 0; corner < 4; corner++) {
            const Vec2 at = places[corner];
            corners[corner] = {rect.x + at.x, rect.y + at.y};
            onTexture[corner] = {uv.x + uv.width * at.x / rect.width, uv.y + uv.height * at.y / rect.height};
        }
        geometry.AddQuad(corners, onTexture, GetDrawColor());
    }
}
