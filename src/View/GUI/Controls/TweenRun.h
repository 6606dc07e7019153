#pragma once
#include "Engine/Ui/UITweener.h"

// The progress of a motion that takes time and curve from a tween of the layout. That tween only serves as a record of
// settings: it neither starts nor stops, and several motions may share it. They run in game time.
class TweenRun {
public:
    bool IsRunning() const { return _isRunning; }
    void Start();
    void Advance(float duration);    // by this frame; ends the run when it is over
    float GetShare(const UITweener& settings) const { return settings.Evaluate(_factor); }

private:
    bool _isRunning = false;
    float _factor = 0;    // 0 to 1
};
