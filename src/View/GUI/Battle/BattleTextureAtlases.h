#pragma once
#include "View/GUI/Controls/SimpleTextureAtlas.h"

// The small pictures of a battle, gathered in two textures while its HUD is open. None outside battles.
struct BattleTextureAtlases {
    static inline std::shared_ptr<SimpleTextureAtlas> buffIconAtlas, bigIconAtlas;

    static void CreateAll()
    {
        buffIconAtlas = std::make_shared<SimpleTextureAtlas>("SmallIconAtlas", 256, 32);
        bigIconAtlas = std::make_shared<SimpleTextureAtlas>("BigIconAtlas", 512, 90);
    }
    static void DestroyAll() { buffIconAtlas = bigIconAtlas = nullptr; }
};
