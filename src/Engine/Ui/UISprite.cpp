/*
 * Draws one named sprite of an atlas by giving UIPicture its texture coordinates, border and size.
 * GetSprite looks the name up, loading the default atlas on first need. FindPiece, OnFill and
 * GetNaturalSize start from its result, so a name without a sprite gives no piece and size zero.
 */
#include "Engine/Ui/UISprite.h"

COMPONENT(UISprite)

void UISprite::SetSpriteName(std::string_view sprite)
{
    if (sprite == _spriteName)
        return;
    _spriteName = sprite;
    MarkAsChanged();
}

const std::shared_ptr<Atlas>& UISprite::GetAtlas()
{
    if (!_atlas)
        _atlas = atlases::Load("Common");
    return _atlas;
}

void UISprite::SetAtlas(std::shared_ptr<Atlas> atlas)
{
    _atlas = std::move(atlas);
    MarkAsChanged();
}

const SpriteData* UISprite::GetSprite()
{
    if (_spriteName.empty())
        return nullptr;
    return hasStandIn ? GetAtlas()->FindOrMake(_spriteName) : GetAtlas()->Find(_spriteName);
}

static const TextureRef& TextureOf(const SpriteData& sprite, const Atlas& atlas)
{
    return sprite.texture ? sprite.texture : atlas.texture;
}

std::optional<UIPicture::Piece> UISprite::FindPiece()
{
    const SpriteData* sprite = GetSprite();
    // A sprite found means that GetSprite went through GetAtlas, so _atlas is set here.
    const TextureRef& texture = sprite ? TextureOf(*sprite, *_atlas) : nullptr;
    if (!texture)
        return std::nullopt;
    const float unitX = 1.f / float(texture->GetWidth()), unitY = 1.f / float(texture->GetHeight());
    const auto uv = [&](int left, int top, int width, int height) {
        // Sprites count rows from the top, texture coordinates from the bottom: top 0 and height
        // 64 on a texture 256 high give y 0.75.
        return Rect{float(left) * unitX, 1 - float(top + height) * unitY, float(width) * unitX, float(height) * unitY};
    };
    const SpriteData& s = *sprite;
    return Piece{uv(s.x, s.y, s.width, s.height),
        uv(s.x + s.borderLeft, s.y + s.borderTop, s.width - s.borderLeft - s.borderRight,
            s.height - s.borderTop - s.borderBottom),
        {float(s.borderLeft), float(s.borderBottom), float(s.borderRight), float(s.borderTop)},
        {float(s.width), float(s.height)}};
}

void UISprite::OnFill(UIGeometry& geometry)
{
    const SpriteData* sprite = GetSprite();
    if (!sprite)
        return;
    // The sprite may have a texture of its own, which GetTexture does not return.
    geometry.UseTexture(TextureOf(*sprite, *_atlas));
    UIPicture::OnFill(geometry);
}

Vec2 UISprite::GetNaturalSize()
{
    const SpriteData* sprite = GetSprite();
    return sprite ? Vec2{float(sprite->width), float(sprite->height)} : Vec2{};
}
