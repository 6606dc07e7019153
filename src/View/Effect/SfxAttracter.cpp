/*
 * Stores the main camera's position and rotation each frame; without such a camera the last ones
 * stay.
 */
#include "View/Effect/SfxAttracter.h"

#include "Engine/Draw/Camera.h"

COMPONENT(SfxAttracter)
COMPONENT(SfxAttracterPivot)

void SfxAttracterPivot::OnFrame()
{
    if (const Ref<Camera> camera = Camera::Main()) {
        _prevCamPos = camera->GetObject().GetPosition();
        _prevCamRot = camera->GetObject().GetRotation();
    }
}
