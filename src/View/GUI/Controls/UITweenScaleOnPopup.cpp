#include "View/GUI/Controls/UITweenScaleOnPopup.h"

COMPONENT(UITweenScaleOnPopup)
COMPONENT(UITweenScaleOnClick)

void UITweenScaleShared::Play()
{
    if (_sharedTweenScale)
        _run.Start();
}

void UITweenScaleShared::Step()
{
    if (!_sharedTweenScale || !_run.IsRunning())
        return;
    const TweenScale& settings = *_sharedTweenScale;
    _run.Advance(settings.duration);
    SetValue(Lerp(settings.from, settings.to, _run.GetShare(settings)));
    if (!_run.IsRunning())
        OnPlayed();
}

void UITweenScaleOnPopup::OnCreated()
{
    Play();
    Step();
}

void UITweenScaleOnClick::OnClick()
{
    if (!_notifyAfterFinished && !IsRunning())
        Notify();
    Play();
}

void UITweenScaleOnClick::OnPlayed()
{
    if (_notifyAfterFinished)
        Notify();
}

void UITweenScaleOnClick::Notify()
{
    const CurrentControl running(current, this);
    onClick.Run();
}
