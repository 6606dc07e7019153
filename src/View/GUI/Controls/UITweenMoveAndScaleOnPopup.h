#pragma once
#include "Engine/Ui/Tweens.h"
#include "View/GUI/Controls/TweenRun.h"

// Lets one object slide into place as soon as it shows for the first time, and then another one grow.
class UITweenMoveAndScaleOnPopup : public Component {
public:
    UIEventList onFinished;

    void PlayTransfromTween() { _move.Start(); }
    void PlayScaleTween() { _scale.Start(); }
    Vec3 GetScaleValue() const { return _tweenScaleTarget->GetLocalScale(); }
    void SetScaleValue(Vec3 scale) { _tweenScaleTarget->SetLocalScale(scale); }
    Vec3 GetTransfromValue() const { return _tweenTransfromTarget->GetLocalPosition(); }
    void SetTransfromValue(Vec3 place) { _tweenTransfromTarget->SetLocalPosition(place); }
    void OnCreated() override;
    void OnFrame() override;

private:
    bool IsWhole() const;
    void ShowMove();
    void ShowScale();

    Ref<TweenTransform> _sharedTweenTransfrom;    // between two objects, wherever they are
    Ref<TweenScale> _sharedTweenScale;
    Ref<Object> _tweenTransfromTarget, _tweenScaleTarget;
    TweenRun _move, _scale;
    FIELDS_ON(UITweenMoveAndScaleOnPopup, Component, onFinished)
    MAYBE(UITweenMoveAndScaleOnPopup, _sharedTweenTransfrom, _sharedTweenScale, _tweenTransfromTarget, _tweenScaleTarget)
    METHODS(UITweenMoveAndScaleOnPopup, PlayTransfromTween, PlayScaleTween)
};
