/*
 * Each late frame, takes a world position through the world camera to the screen and back through
 * the orthographic camera that draws this object's layer.
 */
#include "View/GUI/Controls/OverWorld.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Ports/IMainFrame.h"

#include <algorithm>

COMPONENT(OverWorld)

void OverWorld::OnLateFrame()
{
    Object& object = GetObject();
    const Ref<Camera> world = IMainFrame::Get().GetWorldCamera();
    const auto own = std::ranges::find_if(Camera::All(),
        [&](const Ref<Camera>& camera) { return camera->isOrthographic && camera->layerMask >> object.layer & 1; });
    if (!place || !world || own == Camera::All().end() || !screen::Width() || !screen::Height())
        return;
    const Vec3 seen = world->WorldToScreen(place->GetPosition() + offset);
    // Passing the object's present depth back in keeps it at that depth.
    object.SetPosition((*own)->ScreenToWorld({seen.x, seen.y, (*own)->WorldToScreen(object.GetPosition()).z}));
}
