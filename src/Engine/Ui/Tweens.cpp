/*
 * Carries the tweens' values to and from the objects: Show sets the blend of `from` and `to` for a
 * share, and GetValue reads what is there now. The target is looked up at each call, and without
 * one Show does nothing.
 */
#include "Engine/Ui/Tweens.h"

COMPONENT(TweenAlpha)
COMPONENT(TweenColor)
COMPONENT(TweenPosition)
COMPONENT(TweenScale)
COMPONENT(TweenRotation)
COMPONENT(TweenTransform)

float TweenAlpha::GetValue() const
{
    const Ref<UIElement> element = GetObject().FindDown<UIElement>(true);
    return element ? element->GetAlpha() : 1;
}

void TweenAlpha::Show(float share)
{
    if (const Ref<UIElement> element = GetObject().FindDown<UIElement>(true))
        element->SetAlpha(Lerp(from, to, share));
}

Color TweenColor::GetValue() const
{
    // Unlike TweenAlpha, this looks only at the object itself.
    const Ref<UIWidget> widget = GetObject().Get<UIWidget>();
    return widget ? widget->GetColor() : Color{};
}

void TweenColor::Show(float share)
{
    if (const Ref<UIWidget> widget = GetObject().Get<UIWidget>())
        widget->SetColor(Lerp(from, to, share));
}

void TweenTransform::Show(float share)
{
    if (!to)
        return;
    Object& object = GetObject();
    const auto poseOf = [](const Object& place) { return Pose{place.GetPosition(), place.GetRotation(), place.GetLocalScale()}; };
    // Without `from` the first pose must be kept, because Show itself moves the object. Given
    // objects are read anew each time, so the path follows them when they move.
    if (!_start)
        _start = poseOf(from ? *from : object);
    const Pose start = from ? poseOf(*from) : *_start, end = poseOf(*to);
    object.SetPosition(Lerp(start.position, end.position, share));
    object.SetRotation(Slerp(start.rotation, end.rotation, share));
    object.SetLocalScale(Lerp(start.scale, end.scale, share));
}
