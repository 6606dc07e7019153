#pragma once
#include "Engine/Ui/UISprite.h"

// A whole picture, or a part of it, with an optional border that keeps its size.
class UITexture : public UIWidget {
public:
    SpriteType type = SpriteType::Simple;
    Vec4 border;                        // left, bottom, right, top in pixels

    void SetTexture(TextureRef texture);
    TextureRef GetTexture() const override { return _texture; }
    void SetMaterial(MaterialRef material);
    MaterialRef GetMaterial() const override { return _material; }
    Rect GetUvRect() const { return _uvRect; }
    void SetUvRect(Rect uv);
    void MakePixelPerfect();
    void OnFill(UIGeometry& geometry) override;

protected:
    TextureRef _texture;
    MaterialRef _material;
    Rect _uvRect{0, 0, 1, 1};

private:
    FIELDS_ON(UITexture, UIWidget, type, border, _texture, _material, _uvRect)
};
