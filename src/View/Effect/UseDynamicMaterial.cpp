#include "View/Effect/UseDynamicMaterial.h"

#include "Engine/Draw/Renderer.h"

COMPONENT(UseDynamicMaterial)

void UseDynamicMaterial::OnFirstFrame()
{
    if (!_dynMtrl)
        return;
    _dynMtrl->onReplaced.Add<&UseDynamicMaterial::Reset>(this);
    Reset();
}

void UseDynamicMaterial::Reset()
{
    const Ref<Renderer> renderer = GetObject().Get<Renderer>();
    if (renderer && _dynMtrl)
        renderer->SetMaterial(_dynMtrl->materialInstance());
}
