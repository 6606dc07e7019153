#pragma once
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Texture.h"

// Large textures on which pictures find a place of their own. Letters and atlas pieces share the first one, so that a panel
// full of texts and sprites is a single draw call. When it is full there is another one.
class Sheet {
public:
    static constexpr int size = 2048;

    static const TextureRef& GetFirst();
    struct Place {
        TextureRef texture;    // none for a picture that is larger than a sheet
        int x = 0, y = 0;      // of the top-left corner
    };
    // Letters leave room for sprites on the first sheet.
    static Place Add(const Picture& picture, bool isLetter = false);

private:
    struct Shelf {
        int y, height, usedWidth;
    };    // pictures of similar height stand side by side

    static std::vector<std::unique_ptr<Sheet>>& GetAll();
    Place TryAdd(const Picture& picture, int freeRows);

    TextureRef _texture = std::make_shared<Texture>(Picture(size, size));
    std::vector<Shelf> _shelves;
};
