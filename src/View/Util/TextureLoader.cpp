#include "View/Util/TextureLoader.h"

#include "View/GUI/Controls/UIAtlasTexture.h"

static constexpr std::string_view dummy = "Images/Common/Dummy";

bool TextureLoader::Load(UITexture& widget, std::string_view txPath, TextureInfo* textureInfo)
{
    const bool exists = textures::Exists(txPath);
    const TextureRef texture = textures::Load(exists ? txPath : dummy);
    if (exists && textureInfo)
        *textureInfo = {texture->GetWidth(), texture->GetHeight()};
    if (widget.GetTexture() != texture)
        widget.SetTexture(texture);
    return exists;
}

void TextureLoader::Load(UIAtlasTexture& atlasTexture, int spriteKey, std::string_view txPath)
{
    atlasTexture.SetSourceTexture(spriteKey, textures::Load(textures::Exists(txPath) ? txPath : dummy));
}
