#pragma once
#include "Engine/Draw/Atlas.h"
#include "Engine/Ui/UIWidget.h"

enum class SpriteType : uint8_t { Simple, Sliced, Tiled, Filled, Advanced };
enum class FillDirection : uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };
enum class Flip : uint8_t { None, Horizontally, Vertically, Both };

// A piece of an atlas. An unknown or empty name draws nothing, unless the layout asked for a stand-in.
class UISprite : public UIWidget {
public:
    SpriteType type = SpriteType::Sliced;
    FillDirection fillDirection = FillDirection::Radial360;
    Flip flip = Flip::None;
    bool invertFill = false, fillCenter = true, hasStandIn = false;

    const std::string& GetSpriteName() const { return _spriteName; }
    void SetSpriteName(std::string_view sprite);
    const std::shared_ptr<Atlas>& GetAtlas() const { return _atlas; }
    void SetAtlas(std::shared_ptr<Atlas> atlas);
    const SpriteData* GetSprite() const;
    float GetFillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);                   // 0 to 1
    void MakePixelPerfect();                            // takes the sprite's own size

    TextureRef GetTexture() const override;
    void OnFill(UIGeometry& geometry) override;
    Vec2 GetNaturalSize() const override;

protected:
    std::shared_ptr<Atlas> _atlas;
    std::string _spriteName;
    float _fillAmount = 1;

private:
    FIELDS_ON(UISprite, UIWidget, type, fillDirection, flip, invertFill, fillCenter, hasStandIn, _atlas, _spriteName, _fillAmount)
};
