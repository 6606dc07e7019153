#pragma once
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"

// A picture whose lower part fades: it is full from a height upwards.
template<class Picture> class UIGradient : public Picture {
public:
    UIGradient() { this->type = SpriteType::Simple; }

protected:
    void FillPiece(UIGeometry& geometry, const UIPicture::Piece& piece) override;

    float _midHeight = 0.5f;    // where it is full, as a share of the widget's height
    float _bottomAlpha = 0;     // at the lower edge

private:
    void AddFaded(UIGeometry& geometry, const Rect& rect, const Rect& uv) const;
    float GetShareAt(float y) const;
};

class UIGradientSprite : public UIGradient<UISprite> {
    FIELDS_ON(UIGradientSprite, UISprite, _midHeight, _bottomAlpha)
};

class UIGradientTexture : public UIGradient<UITexture> {
    FIELDS_ON(UIGradientTexture, UITexture, _midHeight, _bottomAlpha)
};
