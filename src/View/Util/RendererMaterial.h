#pragma once
#include "Engine/Draw/Renderer.h"

// One material, made from a shader and a texture, for several renderers.
class RendererMaterial : public Component {
public:
    void Apply();    // makes it anew; nothing without shader and texture
    const MaterialRef& GetMaterial();

    void OnCreated() override { Apply(); }

private:
    std::string _texture, _shader;    // by path and by name
    std::vector<Ref<Renderer>> _renderers;
    MaterialRef _material;
    FIELDS(RendererMaterial, _texture, _shader, _renderers)
};
