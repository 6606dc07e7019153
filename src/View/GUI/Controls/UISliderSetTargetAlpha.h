#pragma once
#include "Engine/Ui/UISlider.h"

// Makes the value of a slider the opacity of an object. The layout names its methods as the slider's handlers.
class UISliderSetTargetAlpha : public Component {
public:
    void OnStart();
    void OnChangeSlider() { OnStart(); }
    void OnCreated() override;

private:
    Ref<UISlider> _slider;              // else the one on the same object
    Ref<Object> _target;
    FIELDS_ON(UISliderSetTargetAlpha, Component)
    MAYBE(UISliderSetTargetAlpha, _slider, _target)
    METHODS(UISliderSetTargetAlpha, OnStart, OnChangeSlider)
};
