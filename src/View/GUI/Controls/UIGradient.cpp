/*
 * Fades a picture by giving the upper and lower corners of its quads different alphas, which
 * drawing blends between. A simple picture is one rectangle, a sliced one is handled cell by cell.
 * AddFaded cuts a rectangle in two at the height where the picture becomes full, and GetShareAt
 * gives the alpha for each edge.
 */
#include "View/GUI/Controls/UIGradient.h"

#include <algorithm>
#include <utility>

COMPONENT(UIGradientSprite)
COMPONENT(UIGradientTexture)

static constexpr float tolerance = 0.001f;

static float HeightAt(const Rect& rect, float share) { return rect.y + rect.height * std::clamp(share, 0.f, 1.f); }

template<class Picture> float UIGradient<Picture>::GetShareAt(float y) const
{
    const Rect rect = this->GetDrawingRect();
    // The cut itself counts as full. A _midHeight of 0 also ends here, before the division by it.
    if (y > HeightAt(rect, _midHeight) - tolerance)
        return 1;
    // With _midHeight 0.5 and _bottomAlpha 0.2, a quarter of the way up gives 0.6.
    return Lerp(_bottomAlpha, 1, (y - rect.y) / rect.height / _midHeight);
}

// One part of the picture, in two where it becomes full within it.
template<class Picture> void UIGradient<Picture>::AddFaded(UIGeometry& geometry, const Rect& rect, const Rect& uv) const
{
    const float top = rect.y + rect.height, middle = HeightAt(this->GetDrawingRect(), _midHeight);
    const auto add = [&](float from, float to) {
        const float uvPerUnit = uv.height / rect.height;
        geometry.AddQuad(Rect{rect.x, from, rect.width, to - from},
            {uv.x, uv.y + (from - rect.y) * uvPerUnit, uv.width, (to - from) * uvPerUnit}, this->GetDrawColor(GetShareAt(from)));
        // The quad was added in the colour of its lower edge; corners 1 and 2 are the upper ones.
        const size_t first = geometry.colors.size() - 4;
        geometry.colors[first + 1] = geometry.colors[first + 2] = this->GetDrawColor(GetShareAt(to));
    };
    if (rect.width <= 0 || rect.height <= 0)
        return;
    // A cut this close to an edge would only add a quad of almost no height.
    if (middle < rect.y + tolerance || middle > top - tolerance)
        return add(rect.y, top);
    add(rect.y, middle);
    add(middle, top);
}

template<class Picture> void UIGradient<Picture>::FillPiece(UIGeometry& geometry, const UIPicture::Piece& piece)
{
    if (this->type != SpriteType::Sliced)
        return AddFaded(geometry, this->GetDrawingRect(), piece.outer);
    if (piece.border == Vec4{})
        return this->FillSimple(geometry, piece);               // a sliced picture without borders stays plain
    // The flip is off only while the cells are cut, then the widget gets it back.
    const Flip flip = std::exchange(this->flip, Flip::None);    // gradients are not turned
    const auto cells = this->Slice(piece);
    this->flip = flip;
    for (size_t i = 0; i < cells.size(); i++)
        if (i != UIPicture::centerCell || this->fillCenter)
            AddFaded(geometry, cells[i].rect, cells[i].uv);
}

template class UIGradient<UISprite>;
template class UIGradient<UITexture>;
