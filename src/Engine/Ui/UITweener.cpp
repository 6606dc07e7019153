/*
 * Moves a factor between 0 and 1 with the clock and hands its eased value to Show, which derived
 * classes implement. OnEnabled sets the start after the delay, OnFrame steps forwards or backwards
 * from there, and a motion played once switches itself off at its end.
 */
#include "Engine/Ui/UITweener.h"

#include "Engine/Scene/Clocks.h"

#include <algorithm>
#include <cmath>

void UITweener::OnEnabled()
{
    _startTime = (ignoreTimeScale ? clocks.unscaled : clocks.game) + delay;
    if (delay > 0)
        SetFactor(_factor);    // waits where it begins, not where the layout put it
}

float UITweener::Evaluate(float factor) const { return curve.keys.empty() ? Eased(ease, factor) : curve.At(factor); }

void UITweener::SetFactor(float factor)
{
    _factor = std::clamp(factor, 0.f, 1.f);
    Show(Evaluate(_factor));
}

void UITweener::Play(bool forward)
{
    _isForward = forward;
    SetEnabled(true);
}

void UITweener::ResetToBeginning()
{
    OnEnabled();
    SetFactor(_isForward ? 0 : 1);
}

void UITweener::OnFrame()
{
    const double now = ignoreTimeScale ? clocks.unscaled : clocks.game;
    const float seconds = ignoreTimeScale ? clocks.unscaledDelta : clocks.gameDelta;
    if (now < _startTime)
        return;
    float next = _factor + (duration > 0 ? seconds / duration : 1) * (_isForward ? 1.f : -1.f);
    const bool isOver = _isForward ? next >= 1 : next <= 0;
    if (isOver && style == PlayStyle::Loop) {
        // 1.2 goes on at 0.2; backwards, -0.2 goes on at 0.8.
        next -= std::floor(next);
    } else if (isOver && style == PlayStyle::PingPong) {
        // 1.2 turns back to 0.8, and -0.2 to 0.2.
        next = _isForward ? 2 - next : -next;
        _isForward = !_isForward;
    }
    SetFactor(next);
    if (style != PlayStyle::Once || _factor != (_isForward ? 1.f : 0.f))
        return;
    // Off before the handlers run, so that one of them can play it again.
    SetEnabled(false);
    onFinished.Run();
}
