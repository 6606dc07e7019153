/*
 * Turns a press or drag of the current touch into a share of the bar's length and passes it to
 * TakeShare; letting go runs onDragFinished instead.
 */
#include "Engine/Ui/UISlider.h"

#include "Engine/Ui/UICamera.h"

COMPONENT(UISlider)

float UISlider::GetTouchedShare()
{
    const Ref<UICamera> eventCamera = UICamera::Current();
    const Ref<Camera> camera = eventCamera ? eventCamera->GetObject().Get<Camera>() : nullptr;
    if (!camera || !UICamera::CurrentTouch())
        return _value;
    const Vec2 finger = UICamera::CurrentTouch()->position;
    const Vec3 point = GetObject().ToLocal(camera->ScreenToWorld({finger.x, finger.y, 0}));
    const Rect& full = GetFullRect();
    // On a bar from x -50 that is 200 wide, a finger at local x 30 gives 80 / 200 = 0.4, or 0.6
    // when reversed.
    const float share = IsVertical() ? (point.y - full.y) / full.height : (point.x - full.x) / full.width;
    return IsReversed() ? 1 - share : share;
}

void UISlider::OnPress(bool isDown)
{
    if (isDown)
        TakeShare(GetTouchedShare());
    else
        onDragFinished.Run();
}

void UISlider::OnDrag() { TakeShare(GetTouchedShare()); }
