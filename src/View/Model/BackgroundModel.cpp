/*
 * Moves a building and the renderers under it to another layer, and takes its height from a box
 * collider below it.
 */
#include "View/Model/BackgroundModel.h"

#include "Engine/Ui/Collider.h"

COMPONENT(BackgroundModel)

void BackgroundModel::ChangeLayer(int layer, bool offLightProbe)
{
    if (layer == GetObject().layer)
        return;
    GetObject().layer = layer;
    for (const Ref<Renderer>& renderer : GetObject().FindAllDown<Renderer>(true)) {
        renderer->GetObject().layer = layer;
        if (offLightProbe)
            renderer->usesLightProbes = false;
    }
}

float BackgroundModel::GetModelHeight() const
{
    // The first box found decides, by its size alone; without one the height is 0.
    for (const Ref<Collider>& collider : GetObject().FindAllDown<Collider>())
        if (collider->shape == Collider::Shape::Box)
            return collider->size.y;
    return 0;
}
