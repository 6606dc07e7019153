#pragma once
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Texture.h"

// A large texture on which pictures find a place of their own. Letters and atlas pieces share the first one, so that a
// panel full of texts and sprites is a single draw call.
class Sheet {
public:
    static constexpr int size = 2048;

    static Sheet& Shared();
    const TextureRef& GetTexture() const { return _texture; }
    // Where the picture's top-left corner went. None when there is no room left, beyond the rows that shall stay free.
    struct Place { int x, y; };
    std::optional<Place> Add(const Picture& picture, int freeRows = 0);

private:
    struct Shelf { int y, height, usedWidth; };         // pictures of similar height stand side by side

    TextureRef _texture = std::make_shared<Texture>(Picture(size, size));
    std::vector<Shelf> _shelves;
};
