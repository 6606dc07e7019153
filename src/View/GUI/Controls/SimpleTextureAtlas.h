#pragma once
#include "Engine/Draw/Texture.h"

class UITexture;

// Small pictures that arrive one by one, gathered in the cells of one texture, so that a battle's many icons are drawn in one
// call. Whoever shows a picture names it by a key; its cell is free again once nobody does.
class SimpleTextureAtlas {
public:
    SimpleTextureAtlas(std::string_view name, int renderTargetSize, int cellSize);

    const TextureRef& GetRenderTarget() const { return _renderTarget; }
    // The cell of that key, filled with the picture if the key is new. None when the atlas is full.
    std::optional<Rect> Register(int slotKey, const TextureRef& srcTex);
    void Unregister(int slotKey);
    // The same for a widget, which shows the picture itself when there is no room.
    void RegisterAndAssign(int slotKey, const TextureRef& srcTex, UITexture& uiTex);

private:
    struct Slot {
        int slotKey = 0, refCnt = 0;
    };
    Rect GetUvRect(size_t slot) const;
    void Copy(const Texture& source, const Rect& uvRect);

    int _cellSize, _divisions;
    std::vector<Slot> _slots;    // row by row from the lower-left corner
    TextureRef _renderTarget;
};
