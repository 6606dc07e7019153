/*
 * Loads three textures by their paths and holds on to the references for as long as the component
 * lives.
 */
#include "View/Model/PreloadedResources.h"

#include "Framework/Log/QvDebug.h"

COMPONENT(PreloadedResources)

void PreloadedResources::OnCreated()
{
    QvDebug::Assert(!Instance, "There is one PreloadedResources already.");
    Instance = *this;
    for (const std::string& path : {footCircleTex, footShadowTex, lineTexture})
        _held.push_back(textures::Load(path));
}
