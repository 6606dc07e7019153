#include "View/Util/SetRenderQueue.h"

COMPONENT(SetRenderQueue)

void SetRenderQueue::SetQueue(int renderQueue)
{
    _renderQueue = renderQueue;
    if (_started)
        Apply();
}

void SetRenderQueue::OnFirstFrame()
{
    _started = true;
    Apply();
}

// On a copy of the material that is the renderer's own.
void SetRenderQueue::Apply()
{
    const Ref<Renderer> renderer = GetObject().Get<Renderer>();
    if (const MaterialRef material = renderer ? renderer->GetMaterial() : nullptr)
        material->renderQueue = _renderQueue;
}
