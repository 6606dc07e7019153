#pragma once
#include "Engine/Draw/Atlas.h"
#include "Engine/Ui/UIPicture.h"

// A piece of an atlas. An unknown or empty name draws nothing, unless the layout asked for a stand-in.
class UISprite : public UIPicture {
public:
    bool hasStandIn = false;

    UISprite() { type = SpriteType::Sliced; }
    const std::string& GetSpriteName() const { return _spriteName; }
    void SetSpriteName(std::string_view sprite);
    const std::shared_ptr<Atlas>& GetAtlas();    // "Common" unless another one was set
    void SetAtlas(std::shared_ptr<Atlas> atlas);
    const SpriteData* GetSprite();

    TextureRef GetTexture() const override { return _atlas ? _atlas->texture : nullptr; }
    void OnFill(UIGeometry& geometry) override;
    Vec2 GetNaturalSize() override;

protected:
    std::optional<Piece> FindPiece() override;

    std::shared_ptr<Atlas> _atlas;
    std::string _spriteName;

private:
    FIELDS_ON(UISprite, UIPicture, hasStandIn, _atlas, _spriteName)
    METHODS(UISprite, GetSpriteName, SetSpriteName)
    ALIASES(UISprite, "sprite=_spriteName")
};
