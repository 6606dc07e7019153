#pragma once
#include "Engine/Ui/Tweens.h"
#include "View/GUI/Controls/TweenRun.h"

// Scales an object by the settings of a shared tween.
class UITweenScaleShared : public Component {
public:
    void Play();    // from the beginning
    void OnFrame() override { Step(); }
    Vec3 GetValue() const { return GetTarget().GetLocalScale(); }
    void SetValue(Vec3 scale) { GetTarget().SetLocalScale(scale); }

protected:
    bool IsRunning() const { return _run.IsRunning(); }
    void Step();
    virtual void OnPlayed() = 0;

private:
    Object& GetTarget() const { return _tweenTarget ? *_tweenTarget : GetObject(); }

    Ref<TweenScale> _sharedTweenScale;
    Ref<Object> _tweenTarget;    // else its own object
    TweenRun _run;
    FIELDS_ON(UITweenScaleShared, Component)
    MAYBE(UITweenScaleShared, _sharedTweenScale, _tweenTarget)
    METHODS(UITweenScaleShared, Play)
};

// Lets a popup grow into view as soon as it shows for the first time.
class UITweenScaleOnPopup : public UITweenScaleShared {
public:
    UIEventList onFinished;
    void OnCreated() override;    // before anybody sees it at another size

private:
    void OnPlayed() override { onFinished.Run(); }
    FIELDS_ON(UITweenScaleOnPopup, UITweenScaleShared, onFinished)
};

// Lets a button pulse when it is clicked, and tells of the click before or after that.
class UITweenScaleOnClick : public UITweenScaleShared {
public:
    UIEventList onClick;
    static inline Ref<UITweenScaleOnClick> current;    // whose handlers are running

    void OnClick();

private:
    void OnPlayed() override;
    void Notify();

    bool _notifyAfterFinished = true;
    FIELDS_ON(UITweenScaleOnClick, UITweenScaleShared, _notifyAfterFinished, onClick)
    METHODS(UITweenScaleOnClick, OnClick)
};
