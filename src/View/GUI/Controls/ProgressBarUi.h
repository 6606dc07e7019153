#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"

// How much of something there is, and how much there should be: two numbers above a bar, which runs up to a new value.
class ProgressBarUi : public Component {
public:
    void Init(int curValue, int maxValue);    // shows it at once
    void SetCurValue(int newValue);
    void Clear() { Init(0, 1); }
    void StopProcess() { routines::StopAll(this); }

private:
    void ShowValues();
    float GetShare() const { return _maxValue > 0 ? float(_curValue) / float(_maxValue) : 0; }
    Routine RunFrom(float startRatio);

    float _transTime = 0.5f;    // seconds
    Ref<UIProgressBar> _curProgressBar;
    Ref<UILabel> _curValueText, _maxValueText;
    int _curValue = 0, _maxValue = 0;
    FIELDS_ON(ProgressBarUi, Component, _transTime)
    MAYBE(ProgressBarUi, _curProgressBar, _curValueText, _maxValueText)
};
