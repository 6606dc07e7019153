#pragma once
#include "Engine/Ui/UIWidget.h"

// How a picture is spread over a widget: stretched; with corners that keep their size; repeated; only a part of it shown;
// corners kept and the rest repeated.
ENUM(SpriteType, uint8_t, Simple, Sliced, Tiled, Filled, Advanced)
ENUM(FillDirection, uint8_t, Horizontal, Vertical, Radial90, Radial180, Radial360)
ENUM(Flip, uint8_t, None, Horizontally, Vertically, Both)

// What sprites and textures share.
class UIPicture : public UIWidget {
public:
    SpriteType type = SpriteType::Simple;
    FillDirection fillDirection = FillDirection::Radial360;
    Flip flip = Flip::None;
    bool invertFill = false;    // from the other side, or counter-clockwise
    bool fillCenter = true;     // of a sliced picture

    float GetFillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount);    // 0 to 1, of a filled picture
    void MakePixelPerfect();             // takes the picture's own size
    void OnFill(UIGeometry& geometry) override;

protected:
    // The part of the texture that is drawn, and the part of it inside the border.
    struct Piece {
        Rect outer, inner;    // texture coordinates
        Vec4 border;          // left, bottom, right, top in units
        Vec2 size;            // in units
    };
    virtual std::optional<Piece> FindPiece() = 0;
    virtual void FillPiece(UIGeometry& geometry, const Piece& piece);    // by the type; widgets of another shape override it
    void FillSimple(UIGeometry& geometry, const Piece& piece) const;
    void FillSliced(UIGeometry& geometry, const Piece& piece, bool isRepeated) const;

    // The nine parts of a sliced picture, column by column from the bottom left: corners keep their size.
    struct Cell {
        Rect rect, uv;
        Vec2 size;    // of the part of the picture, in units
    };
    static constexpr size_t centerCell = 4;
    std::array<Cell, 9> Slice(const Piece& piece) const;

    float _fillAmount = 1;

private:
    void FillPart(UIGeometry& geometry, const Piece& piece) const;
    FIELDS_ON(UIPicture, UIWidget, type, fillDirection, flip, invertFill, fillCenter, _fillAmount)
};
