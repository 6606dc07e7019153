/*
 * Sets up the object's camera each late frame from two corner objects seen by a source camera.
 * Either the viewport becomes their rectangle, or it is the source's viewport and only the
 * rectangle's middle is worked out for GetMiddle.
 */
#include "Engine/Ui/UIViewport.h"

#include "Engine/Draw/Screen.h"
#include "Engine/Ui/UICamera.h"

COMPONENT(UIViewport)

static Ref<Camera> InterfaceCamera()
{
    for (const Ref<UICamera>& camera : UICamera::All())
        if (camera->eventType == UICamera::EventType::UI2D)
            return camera->GetObject().Get<Camera>();
    return {};
}

void UIViewport::Update()
{
    const Ref<Camera> camera = GetObject().Get<Camera>(), source = sourceCamera ? sourceCamera : InterfaceCamera();
    if (!camera || !source || !screen::Width() || !screen::Height())
        return;
    if (fillsScreen)
        camera->viewport = source->viewport;    // narrower than the screen where the interface is
    if (!topLeft || !bottomRight)
        return;
    const Vec3 a = source->WorldToScreen(topLeft->GetPosition()), b = source->WorldToScreen(bottomRight->GetPosition());
    const float width = float(screen::Width()), height = float(screen::Height());
    // Corners at x 480 and 960 on a screen 960 wide with a full viewport give 1.5 - 1 = 0.5.
    if (fillsScreen)
        _middle = ((a.x + b.x) / width - 2 * camera->viewport.x) / camera->viewport.width - 1;
    else
        camera->viewport = {a.x / width, b.y / height, (b.x - a.x) / width, (a.y - b.y) / height};
}
