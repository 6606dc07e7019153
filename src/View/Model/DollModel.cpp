/*
 * Keeps one draw order number and copies it into the material of each renderer found below the
 * model.
 */
#include "View/Model/DollModel.h"

COMPONENT(DollModel)

void DollModel::SetRenderQueue(int renderQueue)
{
    _renderQueue = renderQueue;
    for (const Ref<Renderer>& renderer : GetObject().FindAllDown<Renderer>(true))
        if (const MaterialRef material = renderer->GetMaterial())
            material->renderQueue = renderQueue;
}
