#pragma once
#include "Engine/Ui/UITexture.h"

ENUM(HoleShapeType, int, Rectangle, Circle)

// Darkens the whole screen but for a hole: the widget's rectangle within its border. The texture's border is the soft edge of
// the hole, its lower-left corner the colour of everything outside.
class UIHoleDimmer : public UITexture {
public:
    float screenWidth = 1280, screenHeight = 1280;    // what the shader's measures of the hole count from
    // How far the darkness reaches, in the widget's own units: over the widest screen wherever the hole is.
    static inline Vec2 _bigPosMin{-2560, -2560}, _bigPosMax{2560, 2560};

    UIHoleDimmer() { fillCenter = false; }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;
    void OnRender(Material& material);

    HoleShapeType _holeShape = HoleShapeType::Rectangle;
    FIELDS_ON(UIHoleDimmer, UITexture, _holeShape, screenWidth, screenHeight)
};
