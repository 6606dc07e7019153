#pragma once
#include "Engine/Draw/Texture.h"

// Named pieces of one picture. The pieces come from short texts in content/Sprites: name, glyph or shape, colours.
struct SpriteData {
    std::string name;
    int x = 0, y = 0, width = 0, height = 0;                            // from the top-left
    int borderLeft = 0, borderTop = 0, borderRight = 0, borderBottom = 0;
    bool isColored = false;             // an emoji: the widget's colour only fades it
};

class Atlas {
public:
    std::string name;
    TextureRef texture;
    std::vector<SpriteData> sprites;

    // None when there is no such piece.
    const SpriteData* Find(std::string_view sprite) const;
    // The same, but an unknown name gets a rounded box in a colour made from the name, with its first letters.
    const SpriteData* FindOrMake(std::string_view sprite);
    std::vector<std::string> List(std::string_view prefix) const;       // in natural order
    void Add(SpriteData sprite);

private:
    std::vector<std::pair<std::string, int>> _byName;
};

namespace atlases {
    std::shared_ptr<Atlas> Load(std::string_view name);                 // "Common" is the one that layouts use
}
