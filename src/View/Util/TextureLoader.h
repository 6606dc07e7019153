#pragma once
#include "Engine/Draw/Material.h"
#include "Engine/Draw/Texture.h"

#include <string_view>

class UIAtlasTexture;
class UITexture;

// Shows pictures of the content. One that is missing is replaced by a neutral one.
namespace TextureLoader {
    struct TextureInfo {
        int width = 0, height = 0;
    };    // pixels

    void Load(UITexture& widget, const TextureRef& texture, TextureInfo* textureInfo = nullptr);    // none: all stays
    bool Load(UITexture& widget, std::string_view txPath, TextureInfo* textureInfo = nullptr);      // false: it was missing
    bool Load(UIAtlasTexture& atlasTexture, int spriteKey, std::string_view txPath);                // false: nothing to show
    MaterialRef CreateMaterialWithImage(std::string_view imagePath);    // for pictures outside of widgets
}
