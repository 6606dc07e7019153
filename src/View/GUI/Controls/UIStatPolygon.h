#pragma once
#include "Engine/Ui/UISprite.h"

// A radar chart: a polygon whose corners stand at shares of the widget's half size, the first one at the top, the others
// clockwise. It is cut out of the sprite as if that covered the whole widget.
class UIStatPolygon : public UISprite {
public:
    void SetVertPosition(int idx, float pos);
    float GetVertPositioin(int idx) const { return _vertPositions.at(size_t(idx)); }

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;

    std::vector<float> _vertPositions = std::vector<float>(6, 1.f);    // 3 to 20
    float _uScale = 1, _vScale = 1;                                    // of the texture around the sprite's middle
    FIELDS_ON(UIStatPolygon, UISprite, _vertPositions, _uScale, _vScale)
};
