#pragma once
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Draw/Texture.h"

#include <map>

// Named pieces of one picture. They come from the short texts of a folder in content/Sprites: name, shapes or glyph,
// colours (see SpriteRecipe), and are drawn when they are first asked for.
struct SpriteData {
    std::string name;
    int x = 0, y = 0, width = 0, height = 0;    // from the top-left
    int borderLeft = 0, borderTop = 0, borderRight = 0, borderBottom = 0;
    bool isColored = false;    // an emoji: the widget's colour only fades it
    TextureRef texture;        // none: that of its atlas
};

class Atlas {
public:
    std::string name;
    TextureRef texture;

    // None when there is no such piece. Icons ("ic_sword", by the names of the icon font) and emoji are always there.
    const SpriteData* Find(std::string_view sprite);
    // The same, but an unknown name gets a rounded box in a colour made from the name, with its first letters.
    const SpriteData* FindOrMake(std::string_view sprite);
    std::vector<std::string> List(std::string_view prefix) const;    // by name
    // How it is drawn, for pictures of any size. None when there is no such piece.
    const SpriteRecipe* FindRecipe(std::string_view sprite);
    void Add(SpriteData sprite);
    void Add(SpriteRecipe recipe);

private:
    struct Piece {
        SpriteRecipe recipe;
        SpriteData data;
        bool isDrawn = false;
    };
    Piece* FindPiece(std::string_view sprite);
    const SpriteData* Draw(Piece& piece);

    std::map<std::string, Piece, std::less<>> _pieces;
};

namespace atlases {
    std::shared_ptr<Atlas> Load(std::string_view name);    // "Common" is the one that layouts use
}
