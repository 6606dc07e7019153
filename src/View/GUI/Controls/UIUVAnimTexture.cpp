#include "View/GUI/Controls/UIUVAnimTexture.h"

#include "Engine/Scene/Clocks.h"

COMPONENT(UIUVAnimTexture)

void UIUVAnimTexture::SetUvSpeed(Vec2 speed)
{
    m_uvSpeed = speed;
    MarkAsChanged();
}

void UIUVAnimTexture::OnUpdateWidget()
{
    if (m_uvSpeed == Vec2{})
        return;
    m_uvPos += m_uvSpeed * clocks.gameDelta;
    MarkAsChanged();
}

void UIUVAnimTexture::FillPiece(UIGeometry& geometry, const Piece&)
{
    _texture->repeats = true;
    const Rect uv{_uvRect.x + _uvRect.width + m_uvPos.x, _uvRect.y + _uvRect.height + m_uvPos.y, -_uvRect.width, -_uvRect.height};
    geometry.AddQuad(GetDrawingRect(), uv, GetDrawColor());
}
