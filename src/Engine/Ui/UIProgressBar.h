#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UIWidget.h"

ENUM(BarDirection, uint8_t, LeftToRight, RightToLeft, BottomToTop, TopToBottom)

// Shows a value from 0 to 1: its foreground is cut to that share of its full size.
class UIProgressBar : public Component {
public:
    Ref<UIWidget> foreground;
    Ref<Object> thumb;    // stands where the value ends
    BarDirection direction = BarDirection::LeftToRight;
    int steps = 0;                               // that many values only
    UIEventList onChange;                        // also when code sets another value
    static inline Ref<UIProgressBar> current;    // whose handlers are running

    float GetValue() const { return _value; }
    void SetValue(float value);
    virtual void UpdateLook();

    void OnCreated() override;

protected:
    // From where to where the foreground reaches, as shares of its full length.
    virtual Vec2 GetFilledSpan() const { return {0, _value}; }
    const Rect& GetFullRect();    // of the foreground, else of the bar itself; in the units of the bar's object
    bool IsVertical() const { return direction >= BarDirection::BottomToTop; }
    bool IsReversed() const { return direction == BarDirection::RightToLeft || direction == BarDirection::TopToBottom; }

    float _value = 0;

private:
    Rect _fullRect;
    Rect _trackRect;    // the bar's own, when that one was true
    FIELDS_ON(UIProgressBar, Component, direction, steps, onChange, _value, _fullRect, _trackRect)
    MAYBE(UIProgressBar, foreground, thumb)
    METHODS(UIProgressBar, GetValue, SetValue)
};
