#pragma once
#include "Engine/Scene/Curve.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UIEventList.h"

ENUM(PlayStyle, uint8_t, Once, Loop, PingPong)

// A motion that a layout attaches to an object: from one value to another in a given time, as soon as it shows. Derived
// classes say what moves.
class UITweener : public Component {
public:
    float duration = 1, delay = 0;
    Ease ease = Ease::Linear;
    Curve curve;    // in place of the ease when it has keys
    PlayStyle style = PlayStyle::Once;
    bool ignoreTimeScale = true;    // menus move while the game stands still
    UIEventList onFinished;

    float GetFactor() const { return _factor; }    // 0 to 1
    void SetFactor(float factor);                  // shows that moment at once
    bool IsForward() const { return _isForward; }
    void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void ResetToBeginning();               // of the direction in which it plays
    float Evaluate(float factor) const;    // by the curve; may leave 0 to 1

    void OnEnabled() override;
    void OnFrame() override;

protected:
    virtual void Show(float share) = 0;    // 0: from, 1: to

private:
    float _factor = 0;
    bool _isForward = true;
    double _startTime = 0;
    FIELDS_ON(UITweener, Component, duration, delay, ease, curve, style, ignoreTimeScale, onFinished)
    METHODS(UITweener, PlayForward, PlayReverse, ResetToBeginning)
    ALIASES(UITweener, "time=duration")
};
