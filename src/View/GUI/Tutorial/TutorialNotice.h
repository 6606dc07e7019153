#pragma once
#include "Engine/Ui/Tweens.h"
#include "View/GUI/Base/UiCtrl.h"

// Lets a widget pulse once when it is asked to draw the eye. The motion is the TweenScale beside it.
class TutorialNotice : public Component {
public:
    void StartAnimation();
    void OnCreated() override;

protected:
    virtual Ref<TweenScale> FindTween() const { return GetObject().Get<TweenScale>(); }

private:
    Ref<TweenScale> _tween;
    bool _isAnimating = false;
    FIELDS_ON(TutorialNotice, Component)
    METHODS(TutorialNotice, StartAnimation)
};

// A touch shows the warning and lets it pulse.
class TutorialNotice2 : public TutorialNotice {
public:
    void OnClick();

protected:
    Ref<TweenScale> FindTween() const override { return _warning ? _warning->Get<TweenScale>() : nullptr; }

private:
    Ref<Object> _warning;
    FIELDS_ON(TutorialNotice2, TutorialNotice, _warning)
    METHODS(TutorialNotice2, OnClick)
};

struct TutorialResultPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::TutorialResultPopupUi;
};

// What a tutorial has brought.
class TutorialResultPopupUi : public UiCtrlT<TutorialResultPopupUiParam> {
    FIELDS_ON(TutorialResultPopupUi, UiCtrl)
};
