#pragma once
#include "Engine/Ui/UITexture.h"

// A texture with round corners, for pictures in the frames of slots and cards.
class UIRoundTexture : public UITexture {
public:
    float round = 7;    // radius of the corners

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;

    FIELDS_ON(UIRoundTexture, UITexture, round)
};
