/*
 * Puts the DynamicMaterial's material on the renderer in the first frame and again whenever a
 * replacement is reported; without a DynamicMaterial it does not even subscribe, and without a
 * renderer nothing is set.
 */
#include "View/Effect/UseDynamicMaterial.h"

#include "Engine/Draw/Renderer.h"
#include "Framework/Log/QvDebug.h"

COMPONENT(UseDynamicMaterial)

void UseDynamicMaterial::OnFirstFrame()
{
    if (!_dynMtrl)
        return;
    _dynMtrl->onReplaced.Add<&UseDynamicMaterial::Reset>(this);
    TakeMaterial();
}

void UseDynamicMaterial::Reset()
{
    TakeMaterial();
    QvDebug::Log("UseDynamicMaterial.Reset()");
}

void UseDynamicMaterial::TakeMaterial()
{
    const Ref<Renderer> renderer = GetObject().Get<Renderer>();
    if (renderer && _dynMtrl)
        renderer->SetMaterial(_dynMtrl->materialInstance());
}
