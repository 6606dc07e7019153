/*
 * Writes the tint and the texture's scale and offset into the renderer's material in each frame,
 * leaving out whichever is switched off, and does nothing without a material.
 */
#include "View/Effect/SfxRendererMaterialProxy.h"

#include "Engine/Draw/Renderer.h"

COMPONENT(SfxRendererMaterialProxy)

void SfxRendererMaterialProxy::OnFrame()
{
    static const PropertyId tint = PropertyOf("_TintColor"), place = PropertyOf("_MainTex_ST");
    const Ref<Renderer> renderer = GetObject().Get<Renderer>();
    const MaterialRef material = renderer ? renderer->GetMaterial() : nullptr;
    if (material && _useTintColor)
        material->SetColor(tint, _tintColor);
    if (material && _useMainTexST)
        material->SetVector(place, _mainTexST);
}
