/*
 * Draws the picture as a fan with up to 64 corners.
 */
#include "View/GUI/Controls/UICircleTexture.h"

#include "View/GUI/Controls/Fan.h"

#include <algorithm>

COMPONENT(UICircleTexture)

void UICircleTexture::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    static const std::vector<float> full(64, 1.f);
    // A _division8x of 3 gives 24 corners; the clamp keeps the span within the vector.
    const size_t corners = size_t(std::clamp(_division8x, 0, 8)) * 8;
    FillFan(geometry, GetDrawingRect(), piece.outer, std::span(full).first(corners), GetDrawColor());
}
