/*
 * Puts pictures on widgets and into materials. The widget overload that takes a path picks the
 * picture or the dummy and leaves the rest to the overload that takes a texture.
 */
#include "View/Util/TextureLoader.h"

#include "View/GUI/Controls/UIAtlasTexture.h"

static constexpr std::string_view dummy = "Images/Common/Dummy";

void TextureLoader::Load(UITexture& widget, const TextureRef& texture, TextureInfo* textureInfo)
{
    if (texture && textureInfo)
        *textureInfo = {texture->GetWidth(), texture->GetHeight()};
    if (texture && widget.GetTexture() != texture)
        widget.SetTexture(texture);
}

bool TextureLoader::Load(UITexture& widget, std::string_view txPath, TextureInfo* textureInfo)
{
    const bool exists = textures::Exists(txPath);
    // The size is withheld for the dummy, so the caller's numbers stay as they were.
    Load(widget, textures::Load(exists ? txPath : dummy), exists ? textureInfo : nullptr);
    return exists;
}

bool TextureLoader::Load(UIAtlasTexture& atlasTexture, int spriteKey, std::string_view txPath)
{
    const TextureRef texture = textures::Load(textures::Exists(txPath) ? txPath : dummy);
    if (texture)
        atlasTexture.SetSourceTexture(spriteKey, texture);
    // True for the dummy as well, unlike the result for a UITexture.
    return bool(texture);
}

MaterialRef TextureLoader::CreateMaterialWithImage(std::string_view imagePath)
{
    const auto material = std::make_shared<Material>(shaders::Find("QV Unlit/Alpha Blended"));
    // No dummy here: a missing image leaves the material without a main texture.
    if (textures::Exists(imagePath))
        material->mainTexture = textures::Load(imagePath);
    return material;
}
