#pragma once
#include "Engine/Ui/UITexture.h"

// A texture cut to the ellipse within its rectangle.
class UICircleTexture : public UITexture {
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;

    int _division8x = 1;    // corners in eighths of a circle, up to 8
    FIELDS_ON(UICircleTexture, UITexture, _division8x)
};
