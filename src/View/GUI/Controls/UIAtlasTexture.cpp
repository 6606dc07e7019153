/*
 * Moves a widget between a cell of the atlas and a texture of its own, giving the old cell back
 * first.
 */
#include "View/GUI/Controls/UIAtlasTexture.h"

#include <utility>

COMPONENT(UIAtlasTexture)

void UIAtlasTexture::SetSimpleTextureAtlas(std::shared_ptr<SimpleTextureAtlas> atlas)
{
    // The cell must go back to the old atlas before that one is replaced.
    ClearSourceTexture();
    _atlas = std::move(atlas);
}

void UIAtlasTexture::SetSourceTexture(int spriteKey, const TextureRef& tex)
{
    if (spriteKey == _spriteKey && tex == _sourceTexture)
        return;
    ClearSourceTexture();
    _spriteKey = spriteKey;
    _sourceTexture = tex;
    if (_atlas && tex)
        return _atlas->RegisterAndAssign(spriteKey, tex, *this);
    // The whole picture shows, whatever part of a texture was set before.
    SetTexture(tex);
    SetUvRect({0, 0, 1, 1});
}

void UIAtlasTexture::ClearSourceTexture()
{
    // The key is reset first, so a second call gives nothing back.
    const int key = std::exchange(_spriteKey, noKey);
    _sourceTexture = nullptr;
    if (key != noKey && _atlas && GetTexture() == _atlas->GetRenderTarget())    // else there was no room for it
        _atlas->Unregister(key);
}
