#include "Engine/Ui/UITexture.h"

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
    if (!_texture && !_path.empty())
        SetTexture(_path);
}

std::optional<UIPicture::Piece> UITexture::FindPiece()
{
    if (!_texture)
        return std::nullopt;
    const float width = float(_texture->GetWidth()), height = float(_texture->GetHeight());
    const Rect inner{_uvRect.x + border.x / width, _uvRect.y + border.y / height,
        _uvRect.width - (border.x + border.z) / width, _uvRect.height - (border.y + border.w) / height};
    return Piece{_uvRect, inner, border, {width * _uvRect.width, height * _uvRect.height}};
}

Vec2 UITexture::GetNaturalSize()
{
    const auto piece = FindPiece();
    return piece ? piece->size : Vec2{};
}
