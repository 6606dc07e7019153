/*
 * Gathers points, the corners of elements or a whole object tree into one axis-aligned box,
 * measured in the space of a chosen object. All of it ends in Add(Vec3), which clears isEmpty;
 * until then min and max mean nothing.
 */
#include "Engine/Ui/UIBounds.h"

#include "Engine/Ui/UIPanel.h"

#include <algorithm>

void UIBounds::Add(Vec3 point)
{
    min = isEmpty ? point : Vec3{std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
    max = isEmpty ? point : Vec3{std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
    isEmpty = false;
}

void UIBounds::Add(const UIBounds& other)
{
    // The corners of an empty box are no real points and would stretch this one.
    if (other.isEmpty)
        return;
    Add(other.min);
    Add(other.max);
}

UIBounds UIBounds::Of(const UIElement& element, const Object* space)
{
    UIBounds bounds;
    const UIPlace place = UIPlace::In(space, element.GetObject());
    for (const Vec3& corner : element.GetLocalCorners())
        bounds.Add(place.Point(corner));
    return bounds;
}

UIBounds UIBounds::OfSelf(const Object& object, const Object* space)
{
    if (const Ref<UIElement> element = object.Get<UIElement>())
        return Of(*element, space);
    UIBounds point;
    point.Add(UIPlace::In(space, object).origin);
    return point;
}

UIBounds UIBounds::OfTree(const Object& object, const Object* space, bool withInactive)
{
    UIBounds bounds;
    if (!withInactive && !object.IsActiveSelf())
        return bounds;
    for (Component* component : object.GetComponents()) {
        const auto* panel = ElementAs<UIPanel>(component);
        // A clipping panel answers for its whole subtree: the walk stops at its rectangle, so rows
        // scrolled out of sight add nothing.
        if (panel && panel->clipMode != ClipMode::None)
            return Of(*panel, space);
        if (const auto* widget = ElementAs<UIWidget>(component))
            bounds.Add(Of(*widget, space));
    }
    for (const Object* child : object.GetChildren())
        bounds.Add(OfTree(*child, space, withInactive));
    return bounds;
}
