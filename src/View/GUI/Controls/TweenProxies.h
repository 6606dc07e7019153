#pragma once
#include "Engine/Ui/Tweens.h"

// They give their own object what a tween moves on another one.

// To the first of these: a widget or panel on the object, its renderer's material, a widget or panel below.
class TweenAlphaProxy : public Component {
public:
    float GetValue() const;    // 1 where there is nothing to fade
    void SetValue(float alpha);
    void OnFrame() override;

private:
    Ref<TweenAlpha> _tweenAlpha;
    FIELDS_ON(TweenAlphaProxy, Component)
    MAYBE(TweenAlphaProxy, _tweenAlpha)
};

class TweenRotationProxy : public Component {
public:
    void OnFrame() override;

private:
    Ref<TweenRotation> _tweenRotation;
    FIELDS_ON(TweenRotationProxy, Component)
    MAYBE(TweenRotationProxy, _tweenRotation)
};

class TweenScaleProxy : public Component {
public:
    void OnFrame() override;

private:
    Ref<TweenScale> _tweenScale;
    FIELDS_ON(TweenScaleProxy, Component)
    MAYBE(TweenScaleProxy, _tweenScale)
};
