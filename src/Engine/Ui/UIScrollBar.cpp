#include "Engine/Ui/UIScrollBar.h"

#include <algorithm>

COMPONENT(UIScrollBar)

static constexpr float smallestSize = 0.08f;    // a finger must find it

void UIScrollBar::SetSize(float size)
{
    size = std::clamp(size, smallestSize, 1.f);
    if (size == _size)
        return;
    _size = size;
    UpdateLook();
}

// The middle of the shown part goes to the finger.
void UIScrollBar::TakeShare(float share)
{
    if (_size < 1)
        SetValue((share - _size / 2) / (1 - _size));
}

float UIScrollBar::GetAlpha() const
{
    const Ref<UIWidget> widget = GetObject().Get<UIWidget>();
    return widget ? widget->GetAlpha() : 1;
}

void UIScrollBar::SetAlpha(float alpha)
{
    if (const Ref<UIWidget> widget = GetObject().Get<UIWidget>())
        widget->SetAlpha(alpha);
}
