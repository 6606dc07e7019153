/*
 * Holds an element's own opacity, multiplies it up the parents and turns its corners into world
 * points.
 */
#include "Engine/Ui/UIElement.h"

#include "Engine/Ui/UIAnchor.h"

void UIElement::SetAlpha(float alpha)
{
    // Setting the same value must not raise the count, which tells others that opacities have
    // changed.
    if (alpha == _alpha)
        return;
    _alpha = alpha;
    _fadeCount++;
}

float UIElement::GetFinalAlpha() const
{
    // 0.5 below a parent of 0.5 gives 0.25.
    float alpha = 1;
    for (const Object* object = &GetObject(); object; object = object->GetParent())
        for (Component* component : object->GetComponents())
            if (const auto* element = ElementAs<UIElement>(component))
                alpha *= element->_alpha;
    return alpha;
}

std::array<Vec3, 4> UIElement::GetWorldCorners() const
{
    std::array<Vec3, 4> corners = GetLocalCorners();
    for (Vec3& corner : corners)
        corner = GetObject().ToWorld(corner);
    return corners;
}

void UIElement::UpdateAnchors()
{
    if (const Ref<UIAnchor> anchor = GetObject().Get<UIAnchor>())
        anchor->Update();
}
