#pragma once
#include "Engine/Ui/UISlider.h"

// Makes the value of a slider the opacity of an object. The layout names OnChangeSlider as the slider's handler.
class UISliderSetTargetAlpha : public Component {
public:
    void OnStart();
    void OnChangeSlider() { OnStart(); }
    void OnCreated() override;
    void OnFirstFrame() override { OnStart(); }

private:
    Ref<UISlider> _slider;    // else the one on the same object
    Ref<Object> _target;
    FIELDS_ON(UISliderSetTargetAlpha, Component)
    MAYBE(UISliderSetTargetAlpha, _slider, _target)
    METHODS(UISliderSetTargetAlpha, OnStart, OnChangeSlider)
};
