#include "Engine/Ui/UITexture.h"

#include <algorithm>
#include <cmath>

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

Vec2 UITexture::GetNaturalSize()
{
    return _texture ? Vec2{float(_texture->GetWidth()) * _uvRect.width, float(_texture->GetHeight()) * _uvRect.height} : Vec2{};
}

// The part around the middle that has the widget's proportions.
Rect UITexture::CutToCover()
{
    const Vec2 natural = GetNaturalSize();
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

void UITexture::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    if (round <= 0 || type != SpriteType::Simple)
        return UIPicture::FillPiece(geometry, piece);
    // Upright strips, narrow ones along the corners.
    constexpr int steps = 5;
    const Rect rect = GetDrawingRect(), uv = piece.outer;
    const float radius = std::min({round, rect.width / 2, rect.height / 2});
    const auto cutAt = [&](int strip) {    // how far the corners come down there
        const float toCorner = 1 - float(std::min(strip, 2 * steps + 1 - strip)) / steps;
        return radius * (1 - std::sqrt(1 - toCorner * toCorner));
    };
    const auto placeOf = [&](int strip) {
        const float along = radius * float(std::min(strip, 2 * steps + 1 - strip)) / steps;
        return strip <= steps ? along : rect.width - along;
    };
    const Color color = GetDrawColor();
    const auto corner = [&](float x, float y) {
        return std::pair(Vec3{rect.x + x, rect.y + y}, Vec2{uv.x + uv.width * x / rect.width, uv.y + uv.height * y / rect.height});
    };
    for (int strip = 0; strip <= 2 * steps; strip++) {
        const float left = placeOf(strip), right = placeOf(strip + 1), cut = cutAt(strip), nextCut = cutAt(strip + 1);
        const std::pair<Vec3, Vec2> corners[] = {
            corner(left, cut), corner(left, rect.height - cut), corner(right, rect.height - nextCut), corner(right, nextCut)};
        geometry.AddQuad({corners[0].first, corners[1].first, corners[2].first, corners[3].first},
            {corners[0].second, corners[1].second, corners[2].second, corners[3].second}, color);
    }
}
