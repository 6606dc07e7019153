#include "View/GUI/Controls/UISolidButton.h"

#include "Engine/Scene/Clocks.h"

#include <algorithm>

COMPONENT(UISolidButton)
COMPONENT(UIRockerButton)

void UISolidButton::OnFirstFrame()
{
    _isStarted = true;
    _labelActiveColor = _captionLb->GetColor();
    Refresh();
}

void UISolidButton::SetState(int state)
{
    _state = state;
    if (_isStarted)
        Refresh();
}

void UISolidButton::Refresh()
{
    constexpr float raisedBy = 5;
    const bool isActive = _state == 1;
    _overlaySp->SetActive(isActive);
    const Vec3 place = _captionLb->GetObject().GetLocalPosition();
    _captionLb->GetObject().SetLocalPosition({place.x, isActive ? raisedBy : 0, place.z});
    _captionLb->SetColor(isActive ? _labelActiveColor : _labelInactiveColor);
}

void UISolidButton::OnClick()
{
    if (onClick.IsEmpty())
        return SetState(_state == 0);
    const CurrentControl<UISolidButton> dispatch(current, this);
    onClick.Run();
}

// ---- The rocker ----

void UIRockerButton::OnFirstFrame()
{
    _height = float(std::max(1, _upperSp->GetHeight()));
    const auto part = [](Ref<UIWidget> widget, Color inactive) { return Part{widget, widget->GetColor(), inactive}; };
    _upper = {part(_upperSp, _upperSpInactiveColor), part(_upperLb, _upperLbInactiveColor)};
    _lower = {part(_lowerSp, _lowerSpInactiveColor), part(_lowerLb, _lowerLbInactiveColor)};
    _lerpT = _state != 0;
    Tilt();
}

void UIRockerButton::OnFrame()
{
    const float step = clocks.unscaledDelta / std::max(_transitionTime, 0.001f);
    const float target = _state == 0 ? 0 : _state == 1 ? 1 : _lerpT;
    if (_lerpT == target)
        return;
    _lerpT = target > _lerpT ? std::min(target, _lerpT + step) : std::max(target, _lerpT - step);
    Tilt();
}

void UIRockerButton::Tilt()
{
    const float upperShare = Lerp(_maxTilt, 1 - _maxTilt, _lerpT);
    const auto place = [](const std::vector<Part>& half, float share, float y, float activity) {
        for (const auto& [widget, active, inactive] : half) {
            widget->GetObject().SetLocalScale({1, share, 1});
            widget->GetObject().SetLocalPosition({0, y, 0});
            widget->SetColor(Lerp(inactive, active, activity));
        }
    };
    place(_upper, upperShare, (1 - upperShare) * _height / 2, 1 - _lerpT);
    place(_lower, 1 - upperShare, -upperShare * _height / 2, _lerpT);
}

void UIRockerButton::OnClick()
{
    _state = _state == 0;
    const CurrentControl<UIRockerButton> dispatch(current, this);
    onClick.Run();
}
