#pragma once
#include "Engine/Ui/UIPicture.h"

// A whole picture, or a part of it, with an optional border that keeps its size.
class UITexture : public UIPicture {
public:
    Vec4 border;           // left, bottom, right, top in pixels
    bool cover = false;    // keeps its proportions on any widget: what does not fit is cut off

    void SetTexture(TextureRef texture);
    void SetTexture(std::string_view path);    // "Images/Illust/Castle"
    TextureRef GetTexture() const override { return _texture; }
    void SetMaterial(MaterialRef material);
    MaterialRef GetMaterial() const override { return _material; }
    Rect GetUvRect() const { return _uvRect; }
    void SetUvRect(Rect uv);
    Vec2 GetNaturalSize() override;
    void OnCreated() override;

protected:
    std::optional<Piece> FindPiece() override;

    TextureRef _texture;
    MaterialRef _material;
    Rect _uvRect{0, 0, 1, 1};

private:
    Rect CutToCover();

    std::string _path;    // of a texture that a layout names
    FIELDS_ON(UITexture, UIPicture, border, cover, _texture, _material, _uvRect, _path)
    ALIASES(UITexture, "texture=_path")
};
