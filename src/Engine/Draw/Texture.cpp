/*
 * Keeps the pixels of a texture in memory, widens the range of rows still to be uploaded as parts
 * change, and lists the living textures for GetAll.
 */
#include "Engine/Draw/CardTexture.h"

#include "Engine/Draw/Picture.h"

#include <algorithm>
#include <unordered_set>

static std::unordered_set<const Texture*>& All()    // some textures live on until the process ends
{
    // Not deleted, so a static texture destroyed at the very end can still take itself off the
    // list.
    static auto& all = *new std::unordered_set<const Texture*>;
    return all;
}

std::vector<const Texture*> textures::GetAll() { return {All().begin(), All().end()}; }

// Whether the pixels are empty is read before the vector is moved from, as the members are
// declared in that order. Given pixels are cut or filled with zeros to four bytes each.
Texture::Texture(int width, int height, std::vector<uint8_t> rgba)
    : changedBottom(height),
      _width(width),
      _height(height),
      _isRenderTarget(rgba.empty()),
      _rgba(std::move(rgba))
{
    if (!_isRenderTarget)
        _rgba.resize(size_t(width) * height * 4);
    All().insert(this);
}

Texture::Texture(Picture picture) : Texture(picture.width, picture.height, std::move(picture.rgba)) { isPremultiplied = true; }

Texture::~Texture() { All().erase(this); }

void Texture::SetPixels(int x, int y, int width, int height, const uint8_t* rgba)
{
    if (x < 0 || y < 0 || x + width > _width || y + height > _height || _isRenderTarget)
        throw std::out_of_range("Texture::SetPixels outside of " + name);
    for (int row = 0; row < height; row++)
        std::copy_n(rgba + size_t(row) * width * 4, size_t(width) * 4, &_rgba[(size_t(y + row) * _width + x) * 4]);
    // A pending range grows to hold both: rows 2 to 4 and then 10 to 12 become 2 to 12.
    changedTop = changedTop < changedBottom ? std::min(changedTop, y) : y;
    changedBottom = std::max(changedBottom, y + height);
}
