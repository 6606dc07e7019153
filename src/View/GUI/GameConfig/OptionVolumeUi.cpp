#include "View/GUI/GameConfig/OptionVolumeUi.h"

COMPONENT(OptionVolumeUi)

// The slider reports every value that is set. It comes last, so that this one is known already.
void OptionVolumeUi::Setup(float volume, std::function<void(float volume)> onChange, std::function<void()> onDragFinished)
{
    _currVolume = volume;
    _onChange = std::move(onChange);
    _slider->onDragFinished.Set(std::move(onDragFinished));
    _slider->SetValue(volume);
}

void OptionVolumeUi::OnChangeSlider()
{
    if (_slider->GetValue() == _currVolume)
        return;
    _currVolume = _slider->GetValue();
    if (_onChange)
        _onChange(_currVolume);
}
