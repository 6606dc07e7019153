/*
 * Keeps a bar and a float property in step, in both directions.
 */
#include "View/GUI/Binding/UIProgressBarValueBinder.h"

COMPONENT(UIProgressBarValueBinder)

void UIProgressBarValueBinder::OnCreated()
{
    _slider = GetObject().Get<UIProgressBar>();
    if (_slider && _setCallback)
        _slider->onChange.Add(this, "OnSliderChange");
    // Must follow the lookup, as it may show the first value at once.
    PropertyBinder::OnCreated();
}

void UIProgressBarValueBinder::OnSliderChange()
{
    if (!_isShowing)
        SetPropertyValue(_slider->GetValue());
}

void UIProgressBarValueBinder::OnChange()
{
    const float value = GetProperty<float>();
    if (!_slider)
        return;
    // Keeps OnSliderChange from writing the model's own value back to it.
    _isShowing = true;
    _slider->SetValue(value);
    _isShowing = false;
}
