#include "View/GUI/Controls/UIStatPolygon.h"

#include "View/GUI/Controls/Fan.h"

#include <algorithm>

COMPONENT(UIStatPolygon)

static constexpr size_t fewestCorners = 3, mostCorners = 20;

void UIStatPolygon::SetVertPosition(int idx, float pos)
{
    _vertPositions.at(size_t(idx)) = pos;
    MarkAsChanged();
}

void UIStatPolygon::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    _vertPositions.resize(std::clamp(_vertPositions.size(), fewestCorners, mostCorners));
    Rect uv = piece.outer;
    uv = {uv.x + uv.width * (1 - _uScale) / 2, uv.y + uv.height * (1 - _vScale) / 2, uv.width * _uScale, uv.height * _vScale};
    FillFan(geometry, GetDrawingRect(), uv, _vertPositions, GetDrawColor());
}
