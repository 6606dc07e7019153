/*
 * Places a widget or panel by the edges of other objects. Enabled anchors stand in a shared list,
 * from which UpdateAll updates those set to every frame. Update measures the element and its
 * targets in the parent's space, and SetRect takes the result.
 */
#include "Engine/Ui/UIAnchor.h"

#include "Engine/Ui/UIBounds.h"

COMPONENT(UIAnchor)

static std::vector<UIAnchor*> anchors;

void UIAnchor::OnEnabled()
{
    anchors.push_back(this);
    if (update != AnchorUpdate::OnRequest)
        Update();
}

// The list holds plain pointers, so a disabled anchor has to leave it.
void UIAnchor::OnDisabled() { std::erase(anchors, this); }

void UIAnchor::UpdateAll()
{
    for (size_t i = 0; i < anchors.size(); i++)
        if (anchors[i]->update == AnchorUpdate::EveryFrame)
            anchors[i]->Update();
}

void UIAnchor::Follow(Ref<Object> target, float horizontalSpace, float verticalSpace)
{
    // Positive space reaches outwards on all sides. The new edges take effect at the next Update.
    left = {target, 0, -horizontalSpace};
    right = {target, 1, horizontalSpace};
    bottom = {target, 0, -verticalSpace};
    top = {target, 1, verticalSpace};
}

void UIAnchor::Update()
{
    const Ref<UIElement> element = GetObject().Get<UIElement>();
    if (!element)
        return;
    const Object* parent = GetObject().GetParent();
    const UIBounds now = UIBounds::Of(*element, parent);
    // Each edge looks at its own target, seen from the parent.
    const auto place = [&](const UIAnchorEdge& edge, float Vec3::*axis, float present) {
        if (!edge.target)
            return present;
        const UIBounds target = UIBounds::OfSelf(*edge.target, parent);
        // A target from 10 to 50 with relative 1 and absolute 4 gives 54.
        return Lerp(target.min.*axis, target.max.*axis, edge.relative) + edge.absolute;
    };
    const float x = place(left, &Vec3::x, now.min.x), width = place(right, &Vec3::x, now.max.x) - x;
    const float y = place(bottom, &Vec3::y, now.min.y), height = place(top, &Vec3::y, now.max.y) - y;
    // Edges that have crossed give a size of 0 instead of a negative one.
    element->SetRect(x, y, std::max(width, 0.f), std::max(height, 0.f));
}
