#pragma once
#include "Engine/Ui/UIProgressBar.h"

// A bar whose value the player drags.
class UISlider : public UIProgressBar {
public:
    UIEventList onDragFinished;

    void OnPress(bool isDown);
    void OnDrag();

protected:
    float GetTouchedShare();    // where the finger is along the bar, from 0 to 1

private:
    virtual void TakeShare(float share) { SetValue(share); }
    FIELDS_ON(UISlider, UIProgressBar, onDragFinished)
    METHODS(UISlider, OnPress, OnDrag)
};
