/*
 * Turns whatever a screen has found into a middle point and a size on the interface. Objects are
 * tried in a fixed order: a 2D collider at or below them, their own widget, their own capsule, and
 * last their bare position.
 */
#include "View/GUI/Base/ButtonFindParam.h"

#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIWidget.h"
#include "Ports/IMainFrame.h"

#include <cmath>

void ButtonFindParam::SetResult(Vec3 position)
{
    worldPos = position;
    size = {110, 110};
}

void ButtonFindParam::SetResult(const UIWidget& widget)
{
    worldPos = widget.GetWorldCenter();
    size = {float(widget.GetWidth()), float(widget.GetHeight())};
}

// A figure in the world, as the interface's camera would see something at its place.
static Vec3 OnInterface(const Collider& figure)
{
    // The way leads from the world through screen pixels into the space of the first interface
    // camera. Without both cameras the result is the origin.
    const Ref<Camera> world = IMainFrame::Get().GetWorldCamera();
    const std::vector<Ref<UICamera>> interfaces = UICamera::All();
    const Ref<Camera> ui = interfaces.empty() ? nullptr : interfaces.front()->GetObject().Get<Camera>();
    if (!world || !ui)
        return {};
    Vec3 screen = world->WorldToScreen(figure.GetObject().ToWorld(figure.center));
    // Depth is dropped before and after, as only the place on the flat interface counts.
    screen.z = 0;
    Vec3 place = ui->ScreenToWorld(screen);
    place.z = 0;
    return place;
}

void ButtonFindParam::SetResult(const Object& found)
{
    // The first 2D collider wins, and only this branch fills collider2D.
    for (const Ref<Collider>& collider : found.FindAllDown<Collider>()) {
        if (!collider->is2D)
            continue;
        worldPos = collider->GetObject().ToWorld(collider->center);
        size = {collider->size.x, collider->size.y};
        collider2D = collider;
        return;
    }
    if (const Ref<UIWidget> widget = found.Get<UIWidget>())
        return SetResult(*widget);
    const Ref<Collider> figure = found.Get<Collider>();
    if (!figure || figure->shape != Collider::Shape::Capsule)
        return SetResult(found.GetPosition());
    worldPos = OnInterface(*figure);
    size = {150, 150};
}
