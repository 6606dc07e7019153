/*
 * Holds a value between 0 and 1 and lays out foreground and thumb from it. SetValue clamps and
 * snaps, then updates the look before it runs the handlers. The foreground's full rect is
 * remembered, because UpdateLook writes the cut one into the same widget and could not read the
 * full one back.
 */
#include "Engine/Ui/UIProgressBar.h"

#include "Engine/Ui/UIPicture.h"

#include <algorithm>
#include <cmath>

COMPONENT(UIProgressBar)

void UIProgressBar::OnCreated() { UpdateLook(); }

void UIProgressBar::SetValue(float value)
{
    value = std::clamp(value, 0.f, 1.f);
    // With 5 steps the values are quarters: 0.3 becomes round(1.2) / 4 = 0.25.
    if (steps > 1)
        value = std::round(value * float(steps - 1)) / float(steps - 1);
    if (value == _value)
        return;
    _value = value;
    UpdateLook();
    const CurrentControl running(current, this);
    onChange.Run();
}

const Rect& UIProgressBar::GetFullRect()
{
    const Ref<UIWidget> track = GetObject().Get<UIWidget>();
    const Ref<UIWidget> widget = foreground ? foreground : track;
    // A width of 0 means that nothing has been measured yet.
    if (_fullRect.width == 0 && widget) {
        _fullRect = widget->GetDrawingRect();
        if (&widget->GetObject() != &GetObject()) {
            const Vec3 place = widget->GetObject().GetLocalPosition();
            _fullRect.x += place.x;
            _fullRect.y += place.y;
        }
    } else if (track && foreground != track) {    // which may have grown since, on another screen or beside a longer list
        // The full rect follows by the difference: a track that grows from 200 to 260 adds 60 to
        // it.
        const Rect now = track->GetDrawingRect();
        _fullRect.x += now.x - _trackRect.x;
        _fullRect.y += now.y - _trackRect.y;
        _fullRect.width += now.width - _trackRect.width;
        _fullRect.height += now.height - _trackRect.height;
    }
    if (track)
        _trackRect = track->GetDrawingRect();
    return _fullRect;
}

void UIProgressBar::UpdateLook()
{
    const Rect& full = GetFullRect();
    Vec2 span = GetFilledSpan();
    // A span of 0 to 0.3 becomes 0.7 to 1, so the moving end is then span.x.
    if (IsReversed())
        span = {1 - span.y, 1 - span.x};
    auto* picture = dynamic_cast<UIPicture*>(foreground.Get());
    if (picture && picture->type == SpriteType::Filled)
        picture->SetFillAmount(_value);
    else if (foreground && IsVertical())
        foreground->SetRect(full.x, full.y + full.height * span.x, full.width, full.height * (span.y - span.x));
    else if (foreground)
        foreground->SetRect(full.x + full.width * span.x, full.y, full.width * (span.y - span.x), full.height);
    if (!thumb)
        return;
    const float end = IsReversed() ? span.x : span.y;
    Vec3 place = thumb->GetLocalPosition();
    (IsVertical() ? place.y : place.x) = IsVertical() ? full.y + full.height * end : full.x + full.width * end;
    thumb->SetLocalPosition(place);
}
