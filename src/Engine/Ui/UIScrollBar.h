#pragma once
#include "Engine/Ui/UISlider.h"

// Shows which part of a content is in view, and moves it. Its foreground is as long as that part.
class UIScrollBar : public UISlider {
public:
    float GetSize() const { return _size; }    // 0 to 1
    void SetSize(float size);
    float GetAlpha() const;
    void SetAlpha(float alpha);

private:
    Vec2 GetFilledSpan() const override { return {_value * (1 - _size), _value * (1 - _size) + _size}; }
    void TakeShare(float share) override;
    float _size = 1;
    FIELDS_ON(UIScrollBar, UISlider, _size)
};
