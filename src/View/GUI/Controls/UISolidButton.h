#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"

// A button that stays pressed: in state 1 an overlay shows, and the caption stands higher. Its handlers decide about the
// state; without any, each click switches it.
class UISolidButton : public Component {
public:
    static inline Ref<UISolidButton> current;    // whose click is being handled
    UIEventList onClick;

    int GetState() const { return _state; }
    void SetState(int state);
    void OnClick();
    void OnFirstFrame() override;

private:
    void Refresh();

    Ref<UISprite> _overlaySp;
    Ref<UILabel> _captionLb;
    Color _labelInactiveColor{0.5f, 0.5f, 0.5f, 1}, _labelActiveColor;
    int _state = 0;
    bool _isStarted = false;
    FIELDS_ON(UISolidButton, Component, onClick, _labelInactiveColor, _state, _overlaySp, _captionLb)
    METHODS(UISolidButton, OnClick)
};

// A switch of two halves. The one that counts is large and bright; they tilt when it changes.
class UIRockerButton : public Component {
public:
    static inline Ref<UIRockerButton> current;
    UIEventList onClick;

    int GetState() const { return _state; }    // 0: the upper half, 1: the lower one
    void SetState(int state) { _state = state; }
    void OnClick();
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Part {
        Ref<UIWidget> widget;
        Color active, inactive;
    };
    void Tilt();

    Ref<UISprite> _upperSp, _lowerSp;
    Ref<UILabel> _upperLb, _lowerLb;
    float _maxTilt = 0.8f, _transitionTime = 0.1f;
    Color _upperSpInactiveColor{0.5f, 0.5f, 0.5f, 1}, _upperLbInactiveColor = _upperSpInactiveColor,
                                                      _lowerSpInactiveColor = _upperSpInactiveColor,
                                                      _lowerLbInactiveColor = _upperSpInactiveColor;
    int _state = 0;
    float _height = 1, _lerpT = 0;    // 0: the upper half is large
    std::vector<Part> _upper, _lower;
    FIELDS_ON(UIRockerButton, Component, onClick, _maxTilt, _transitionTime, _upperSpInactiveColor, _upperLbInactiveColor,
        _lowerSpInactiveColor, _lowerLbInactiveColor, _state, _upperSp, _upperLb, _lowerSp, _lowerLb)
    METHODS(UIRockerButton, OnClick)
};
