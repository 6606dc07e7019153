/*
 * Builds one material from a named shader and a loaded texture and gives it to all listed
 * renderers that exist. The getter tries again while there is none.
 */
#include "View/Util/RendererMaterial.h"

COMPONENT(RendererMaterial)

void RendererMaterial::Apply()
{
    const Shader* shader = shaders::Find(_shader);
    const TextureRef texture = textures::Load(_texture);
    if (!shader || !texture)
        return;
    _material = std::make_shared<Material>(shader);
    _material->mainTexture = texture;
    for (const Ref<Renderer>& renderer : _renderers)
        if (renderer)
            renderer->SetMaterial(_material);
}

const MaterialRef& RendererMaterial::GetMaterial()
{
    if (!_material)
        Apply();
    return _material;
}
