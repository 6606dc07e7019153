#pragma once
#include "Engine/Ui/UISprite.h"

// The whole war at a glance: a hexagon for each spot in its owner's colour, fights and the player brighter, and what the camera
// sees. A touch leads there.
class GwarMinimapUi : public UISprite {
public:
    void OnUpdateWidget() override;
    void OnClick() { ScrollToTouch(); }
    void OnDrag() { ScrollToTouch(); }

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;
    void FillView(UIGeometry& geometry, const Piece& piece, float scale) const;
    float GetScale() const;    // of the map's units
    void ScrollToTouch();

    Vec3 _lastCamera;
    double _lastRefresh = 0;
    FIELDS_ON(GwarMinimapUi, UISprite)
    METHODS(GwarMinimapUi, OnClick, OnDrag)
};
