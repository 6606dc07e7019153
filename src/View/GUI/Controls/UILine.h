#pragma once
#include "Engine/Draw/ILineDrawer.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"

// A thick line through points, one quad from each to the next. Neighbours share the edge at their common point.
template<class Picture> class UILine : public Picture, public ILineDrawer {
public:
    float lineWidth = 10;    // to either side of the line

    void SetLinePoints(const std::vector<Vec3>& points) override;

protected:
    // Where the texture is along the line, by the share of its length, and across it from the right-hand side to the left.
    void FillLine(UIGeometry& geometry, const Rect& uv) const;
    float GetLength() const;

    bool _texcoordHorz = false;    // the texture lies along the line, not upright on it
    std::vector<Vec3> _points;     // in the widget's space
};

// Stretches a sprite over the whole line.
class UILineSprite : public UILine<UISprite> {
    void FillPiece(UIGeometry& geometry, const Piece& piece) override { FillLine(geometry, piece.outer); }
    FIELDS_ON(UILineSprite, UISprite, lineWidth, _texcoordHorz, _points)
};

// Repeats a texture along the line and can let it run.
class UILineTexture : public UILine<UITexture> {
public:
    void OnUpdateWidget() override;

private:
    void FillPiece(UIGeometry& geometry, const Piece& piece) override;

    float _wrapSize = 0;      // length of one repeat; 0: the whole line
    float _speed = 0;         // repeats a second, toward the last point
    float _animOffset = 0;    // repeats
    FIELDS_ON(UILineTexture, UITexture, lineWidth, _texcoordHorz, _points, _wrapSize, _speed)
};
