/*
 * Shows a value and its maximum as two texts and a bar. Init stops a running animation and shows
 * everything at once; SetCurValue does the same and then lets the bar alone run up from where it
 * stood.
 */
#include "View/GUI/Controls/ProgressBarUi.h"

#include "Engine/Scene/Clocks.h"

#include <algorithm>
#include <cmath>

COMPONENT(ProgressBarUi)

void ProgressBarUi::Init(int curValue, int maxValue)
{
    StopProcess();
    _curValue = curValue;
    _maxValue = maxValue;
    ShowValues();
}

void ProgressBarUi::SetCurValue(int newValue)
{
    if (newValue == _curValue)
        return;
    // Read before Init, which moves the bar to its new place.
    const float startRatio = _curProgressBar ? _curProgressBar->GetValue() : 0;
    Init(newValue, _maxValue);
    if (_curProgressBar && _transTime > 0 && _maxValue > 0)
        routines::Start(this, RunFrom(startRatio));
}

// Without a maximum it is 0 of 1.
void ProgressBarUi::ShowValues()
{
    if (_curProgressBar)
        _curProgressBar->SetValue(GetShare());
    if (_curValueText)
        _curValueText->SetText(std::to_string(_maxValue > 0 ? _curValue : 0));
    if (_maxValueText)
        _maxValueText->SetText(std::to_string(std::max(_maxValue, 1)));
}

// Fast at first, then slower and slower.
Routine ProgressBarUi::RunFrom(float startRatio)
{
    for (float t = 0; t < 1;) {
        t = std::min(t + float(clocks.gameDelta) / _transTime, 1.f);
        // A quarter circle: at t = 0.5 the bar has covered about 0.87 of the way.
        _curProgressBar->SetValue(std::lerp(startRatio, GetShare(), std::sqrt(1 - (t - 1) * (t - 1))));
        co_await NextFrame();
    }
}
