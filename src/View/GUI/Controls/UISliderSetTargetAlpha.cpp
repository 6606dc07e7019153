/*
 * Copies the slider's value to the alpha of the UIElement components directly on the target, and
 * does nothing if either one is missing.
 */
#include "View/GUI/Controls/UISliderSetTargetAlpha.h"

COMPONENT(UISliderSetTargetAlpha)

void UISliderSetTargetAlpha::OnCreated()
{
    if (!_slider)
        _slider = GetObject().Get<UISlider>();
}

void UISliderSetTargetAlpha::OnStart()
{
    if (!_slider || !_target)
        return;
    for (Component* component : _target->GetComponents())
        if (auto* element = ElementAs<UIElement>(component))
            element->SetAlpha(_slider->GetValue());
}
