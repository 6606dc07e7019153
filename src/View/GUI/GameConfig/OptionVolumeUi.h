#pragma once
#include "Engine/Ui/UISlider.h"
#include "View/GUI/Base/UiCtrl.h"

// A volume from 0 to 1: a slider between a button for less and one for more.
class OptionVolumeUi : public UiCtrl {
public:
    void Setup(float volume, std::function<void(float volume)> onChange, std::function<void()> onDragFinished);
    void OnChangeSlider();
    void OnClickMinusBt() { _slider->SetValue(std::max(_slider->GetValue() - step, 0.0f)); }
    void OnClickPlusBt() { _slider->SetValue(std::min(_slider->GetValue() + step, 1.0f)); }

private:
    static constexpr float step = 0.1f;

    std::function<void(float volume)> _onChange;
    float _currVolume = 0;
    Ref<UISlider> _slider;
    FIELDS_ON(OptionVolumeUi, UiCtrl, _slider)
    METHODS(OptionVolumeUi, OnChangeSlider, OnClickMinusBt, OnClickPlusBt)
};
