#pragma once
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Controls/SimpleTextureAtlas.h"

// Shows a picture out of a shared atlas, or the picture itself when the atlas is full.
class UIAtlasTexture : public UITexture {
public:
    void SetSimpleTextureAtlas(std::shared_ptr<SimpleTextureAtlas> atlas);    // before any picture
    void SetSourceTexture(int spriteKey, const TextureRef& tex);
    void ClearSourceTexture();    // gives the cell back; what is seen stays until the next picture
    void OnDestroyed() override { ClearSourceTexture(); }

private:
    static constexpr int noKey = -1;
    std::shared_ptr<SimpleTextureAtlas> _atlas;
    int _spriteKey = noKey;
    TextureRef _sourceTexture;
    FIELDS_ON(UIAtlasTexture, UITexture)
};
