/*
 * Packs pictures into large textures, row by row on shelves. Add asks each sheet in turn and opens
 * a new one when none has room; TryAdd looks for a shelf of fitting height before it starts
 * another below the last.
 */
#include "Engine/Draw/Sheet.h"

#include <algorithm>

// Places are multiples of this, with some pixels free, so that neighbours stay apart when they are drawn smaller.
static constexpr int step = 4;

static constexpr int rowsForSprites = Sheet::size / 4;

// Leaves 3 to 6 pixels free: 9 becomes 12, and 10 becomes 16.
static int RoundUp(int size) { return (size + 2) / step * step + step; }

std::vector<std::unique_ptr<Sheet>>& Sheet::GetAll()
{
    static std::vector<std::unique_ptr<Sheet>> all;
    if (all.empty())
        all.push_back(std::make_unique<Sheet>());
    return all;
}

const TextureRef& Sheet::GetFirst() { return GetAll().front()->_texture; }

Sheet::Place Sheet::Add(const Picture& picture, bool isLetter)
{
    auto& all = GetAll();
    for (const auto& sheet : all)
        if (Place place = sheet->TryAdd(picture, isLetter && sheet == all.front() ? rowsForSprites : 0); place.texture)
            return place;
    // Without this check a picture too large for any sheet would add an empty one at each try. The
    // longest side that fits is 2045.
    if (std::max(RoundUp(picture.width), RoundUp(picture.height)) > size)
        return {};
    return all.emplace_back(std::make_unique<Sheet>())->TryAdd(picture, 0);
}

Sheet::Place Sheet::TryAdd(const Picture& picture, int freeRows)
{
    const int width = RoundUp(picture.width), height = RoundUp(picture.height);
    const auto fits = [&](const Shelf& shelf) {
        // A height of 16 accepts shelves up to 22, so low pictures do not waste high shelves.
        return shelf.height >= height && shelf.height <= height * 5 / 4 + 2 && shelf.usedWidth + width <= size;
    };
    auto shelf = std::find_if(_shelves.begin(), _shelves.end(), fits);
    if (shelf == _shelves.end()) {
        const int top = _shelves.empty() ? 0 : _shelves.back().y + _shelves.back().height;
        // The rows kept free only stop new shelves; letters may still fill those that exist.
        if (width > size || top + height > size - freeRows)
            return {};
        shelf = _shelves.insert(shelf, {top, height, 0});
    }
    const Place place{_texture, shelf->usedWidth, shelf->y};
    shelf->usedWidth += width;
    _texture->SetPixels(place.x, place.y, picture.width, picture.height, picture.rgba.data());
    return place;
}
