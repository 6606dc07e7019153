#pragma once
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Component.h"

// Keeps the pictures below all fighters loaded, so that the next fight needn't draw them again.
class PreloadedResources : public Component {
public:
    static inline Ref<PreloadedResources> Instance;

    void OnCreated() override;

private:
    std::string footCircleTex, footShadowTex, lineTexture;    // paths
    std::vector<TextureRef> _held;
    FIELDS_ON(PreloadedResources, Component, footCircleTex, footShadowTex, lineTexture)
};
