/*
 * Draws the bordered widget as the edge of a hole and four quads around it as the darkness. A
 * render callback, connected only while the widget is enabled, gives the material the size of the
 * hole.
 */
#include "View/GUI/Controls/UIHoleDimmer.h"

COMPONENT(UIHoleDimmer)

void UIHoleDimmer::OnEnabled()
{
    UITexture::OnEnabled();
    onRender.Add<&UIHoleDimmer::OnRender>(this);
}

void UIHoleDimmer::OnDisabled()
{
    UITexture::OnDisabled();
    onRender.Remove<&UIHoleDimmer::OnRender>(this);
}

void UIHoleDimmer::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    if (piece.border == Vec4{})
        return FillSimple(geometry, piece);
    FillSliced(geometry, piece, false);

    const Rect hole = GetDrawingRect();
    const float left = hole.x, right = hole.x + hole.width, bottom = hole.y, top = hole.y + hole.height;
    const Color color = GetDrawColor();
    // The side quads take the full height and the other two only the hole's width, so no corner is
    // darkened twice.
    geometry.AddQuad(_bigPosMin.x, _bigPosMin.y, left, _bigPosMax.y, {}, color);
    geometry.AddQuad(right, _bigPosMin.y, _bigPosMax.x, _bigPosMax.y, {}, color);
    geometry.AddQuad(left, top, right, _bigPosMax.y, {}, color);
    geometry.AddQuad(left, _bigPosMin.y, right, bottom, {}, color);
}

void UIHoleDimmer::OnRender(Material& material)
{
    static const PropertyId inverseHeight = PropertyOf("_InvHoleH"), inverseWidth = PropertyOf("_InvHoleW");
    // A screenHeight of 1280 and a height of 320 give 8; a height of 0 gives 0 instead of a
    // division by zero.
    material.SetFloat(inverseHeight, GetHeight() ? 2 * screenHeight / float(GetHeight()) : 0);
    material.SetFloat(inverseWidth, GetWidth() ? 2 * screenWidth / float(GetWidth()) : 0);
}
