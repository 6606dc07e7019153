/*
 * Turns a list of points into a strip of quads. Each FillPiece chooses the part of the texture to
 * use and passes it to FillLine, which walks the points and places the texture by the length
 * covered so far.
 */
#include "View/GUI/Controls/UILine.h"

#include "Engine/Scene/Clocks.h"

#include <cmath>

COMPONENT(UILineSprite)
COMPONENT(UILineTexture)

template<class Picture> void UILine<Picture>::SetLinePoints(const std::vector<Vec3>& points)
{
    _points = points;
    this->MarkAsChanged();
}

template<class Picture> float UILine<Picture>::GetLength() const
{
    float length = 0;
    for (size_t i = 1; i < _points.size(); i++)
        length += (_points[i] - _points[i - 1]).Length();
    return length;
}

template<class Picture> void UILine<Picture>::FillLine(UIGeometry& geometry, const Rect& uv) const
{
    const float whole = GetLength();
    // Fewer than two points, or points all in one place, end here, before the division by the
    // length and the access to the second point.
    if (whole <= 0)
        return;
    const Color color = this->GetDrawColor();
    struct Edge {
        Vec3 right, left;
        Vec2 uvRight, uvLeft;
    };
    const auto edgeAt = [&](Vec3 point, Vec3 arriving, float length) {
        // A line going right has its right side below it; a lineWidth of 10 makes it 20 thick.
        const Vec3 forward = arriving.Normalized(), side = Vec3{forward.y, -forward.x} * lineWidth;
        const float along = length / whole;
        if (_texcoordHorz) {
            const float u = uv.x + uv.width * along;
            return Edge{point + side, point - side, {u, uv.y}, {u, uv.y + uv.height}};
        }
        const float v = uv.y + uv.height * along;
        return Edge{point + side, point - side, {uv.x + uv.width, v}, {uv.x, v}};
    };
    float length = 0;
    // No segment arrives at the first point, so it takes the direction of the one that leaves.
    // Later points use the arriving one.
    Edge last = edgeAt(_points[0], _points[1] - _points[0], 0);
    for (size_t i = 1; i < _points.size(); i++) {
        const Vec3 way = _points[i] - _points[i - 1];
        length += way.Length();
        const Edge next = edgeAt(_points[i], way, length);
        geometry.AddQuad(
            {last.right, last.left, next.left, next.right}, {last.uvRight, last.uvLeft, next.uvLeft, next.uvRight}, color);
        last = next;
    }
}

template class UILine<UISprite>;
template class UILine<UITexture>;

void UILineTexture::OnUpdateWidget()
{
    // The offset only moves on in FillPiece, so a running texture has to be filled again on each
    // update.
    if (_speed != 0)
        MarkAsChanged();
}

void UILineTexture::FillPiece(UIGeometry& geometry, const Piece&)
{
    // The coordinates below go beyond 0 to 1.
    _texture->repeats = true;
    _animOffset = std::fmod(_animOffset - clocks.gameDelta * _speed, 1.f);    // a whole repeat looks like none
    const float repeats = _wrapSize > 0 ? GetLength() / _wrapSize : 1;
    FillLine(geometry, _texcoordHorz ? Rect{_animOffset, 0, repeats, 1} : Rect{0, _animOffset, 1, repeats});
}
