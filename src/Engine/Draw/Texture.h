#pragma once
#include "Engine/Base/Vec.h"

#include <memory>

struct Picture;

// A picture on the graphics card. Made in memory, uploaded when first drawn, so that headless rules need no card.
class Texture {
public:
    std::string name;
    bool isPremultiplied = false, repeats = false, isSmooth = true;

    Texture(int width, int height, std::vector<uint8_t> rgba = {});    // without pixels: a target for cameras
    explicit Texture(Picture picture);
    ~Texture();
    int GetWidth() const { return _width; }
    int GetHeight() const { return _height; }
    bool IsRenderTarget() const { return _isRenderTarget; }
    // Replaces a part of the picture, rows from the top.
    void SetPixels(int x, int y, int width, int height, const uint8_t* rgba);
    const std::vector<uint8_t>& GetPixels() const { return _rgba; }

    struct OnCard;    // the renderer's own
    mutable std::unique_ptr<OnCard> onCard;
    mutable int changedTop = 0, changedBottom;    // rows that the card does not have yet

private:
    int _width, _height;
    bool _isRenderTarget;
    std::vector<uint8_t> _rgba;
};
using TextureRef = std::shared_ptr<Texture>;

namespace textures {
    // "Images/Common/Icon": a PNG of the content, or a drawn stand-in made from the name. None only for an empty path.
    TextureRef Load(std::string_view path);
    bool Exists(std::string_view path);
    TextureRef White();
    std::vector<const Texture*> GetAll();    // in memory now, in any order: also sheets of letters and targets of cameras
    // Whoever can paint what is missing below a folder. An empty picture: it cannot after all.
    using Painter = Picture (*)(std::string_view path);
    bool AddPainter(std::string_view folder, Painter painter);
}
