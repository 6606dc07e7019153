#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Binding/Binder.h"

// Shows a float from 0 to 1 in the bar or slider on its object, and writes back what the player drags.
class UIProgressBarValueBinder : public PropertyBinder {
public:
    void OnCreated() override;
    void OnSliderChange();

private:
    void OnChange() override;

    bool _setCallback = true;    // writes back
    bool _isShowing = false;     // the bar changes because the model did
    Ref<UIProgressBar> _slider;
    FIELDS_ON(UIProgressBarValueBinder, PropertyBinder, _setCallback)
    METHODS(UIProgressBarValueBinder, OnSliderChange)
};
