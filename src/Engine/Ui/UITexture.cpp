/*
 * Supplies UIPicture with a texture, or the part of it in _uvRect, and with the border in texture
 * coordinates. The setters mark the widget for a rebuild; FindPiece then works out the piece,
 * through CutToCover when the picture must cover the widget.
 */
#include "Engine/Ui/UITexture.h"

#include <algorithm>

COMPONENT(UITexture)

void UITexture::SetTexture(TextureRef texture)
{
    if (texture == _texture)
        return;
    _texture = std::move(texture);
    MarkAsChanged();
}

void UITexture::SetTexture(std::string_view path) { SetTexture(textures::Load(path)); }

void UITexture::SetMaterial(MaterialRef material)
{
    _material = std::move(material);
    MarkAsChanged();
}

void UITexture::SetUvRect(Rect uv)
{
    if (uv == _uvRect)
        return;
    _uvRect = uv;
    MarkAsChanged();
}

void UITexture::OnCreated()
{
    // A texture set beforehand wins over the path from the layout.
    if (!_texture && !_path.empty())
        SetTexture(_path);
}

Vec2 UITexture::GetNaturalSize()
{
    return _texture ? Vec2{float(_texture->GetWidth()) * _uvRect.width, float(_texture->GetHeight()) * _uvRect.height} : Vec2{};
}

// The part around the middle that has the widget's proportions.
Rect UITexture::CutToCover()
{
    const Vec2 natural = GetNaturalSize();
    // A 100 by 100 texture on a 200 by 100 widget gives x 2, y 1 and scale 2: the full width
    // stays, and half the height from 0.25 on.
    const float x = float(GetWidth()) / natural.x, y = float(GetHeight()) / natural.y, scale = std::max(x, y);
    const float width = _uvRect.width * x / scale, height = _uvRect.height * y / scale;
    return {_uvRect.x + (_uvRect.width - width) / 2, _uvRect.y + (_uvRect.height - height) / 2, width, height};
}

std::optional<UIPicture::Piece> UITexture::FindPiece()
{
    if (!_texture)
        return std::nullopt;
    const Rect uv = cover ? CutToCover() : _uvRect;
    const float width = float(_texture->GetWidth()), height = float(_texture->GetHeight());
    const Rect inner{uv.x + border.x / width, uv.y + border.y / height, uv.width - (border.x + border.z) / width,
        uv.height - (border.y + border.w) / height};
    return Piece{uv, inner, border, {width * uv.width, height * uv.height}};
}
