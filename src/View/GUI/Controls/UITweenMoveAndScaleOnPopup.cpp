#include "View/GUI/Controls/UITweenMoveAndScaleOnPopup.h"

COMPONENT(UITweenMoveAndScaleOnPopup)

void UITweenMoveAndScaleOnPopup::ShowMove()
{
    const TweenTransform& settings = *_sharedTweenTransfrom;
    SetTransfromValue(Lerp(settings.from->GetLocalPosition(), settings.to->GetLocalPosition(), _move.GetShare(settings)));
}

void UITweenMoveAndScaleOnPopup::ShowScale()
{
    const TweenScale& settings = *_sharedTweenScale;
    SetScaleValue(Lerp(settings.from, settings.to, _scale.GetShare(settings)));
}

bool UITweenMoveAndScaleOnPopup::IsWhole() const
{
    return _sharedTweenTransfrom && _sharedTweenTransfrom->from && _sharedTweenTransfrom->to && _sharedTweenScale
        && _tweenTransfromTarget && _tweenScaleTarget;
}

void UITweenMoveAndScaleOnPopup::OnCreated()
{
    if (!IsWhole())
        return;
    ShowScale();
    ShowMove();
    PlayTransfromTween();
}

void UITweenMoveAndScaleOnPopup::OnFrame()
{
    if (!IsWhole())
        return;
    if (_move.IsRunning()) {
        _move.Advance(_sharedTweenTransfrom->duration);
        ShowMove();
        if (!_move.IsRunning()) {
            PlayScaleTween();
            return ShowScale();
        }
    }
    if (!_scale.IsRunning())
        return;
    _scale.Advance(_sharedTweenScale->duration);
    ShowScale();
    if (!_scale.IsRunning())
        onFinished.Run();
}
