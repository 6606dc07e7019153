/*
 * Carries its object along a straight line with a sideways bulge. The first frame after enabling
 * fixes start, goal and a random side; later frames compute the place from _lerpT alone, so the
 * clip may run it in either direction.
 */
#include "View/Effect/SfxCurveTweenPos.h"

#include "View/Effect/SfxUtil.h"

#include <cmath>
#include <numbers>
#include <random>
#include <utility>

COMPONENT(SfxCurveTweenPos)

void SfxCurveTweenPos::Begin()
{
    static std::minstd_rand random;    // never the battle's
    _home = GetObject().GetLocalPosition();
    _fromPos = GetObject().GetPosition();
    _goal = _toPos;
    if (const Ref<Sfx> owner = SfxUtil::GetOwnerSfx(GetObject()))
        if (const auto* goal = owner->GetParamSlot(_resourceSlotForGoalPos).Get<SfxPositionParam>())
            _goal = goal->pos;
    const Vec3 way = (_goal - _fromPos).Normalized(), up{0, 1, 0};
    const Vec3 side = Cross(Dot(way, up) < 0.01f ? Vec3{0, 0, 1} : up, way).Normalized() * _tweakSize;
    _tweak = Quat::AngleAxis(float(random() % 360), way) * side;
}

void SfxCurveTweenPos::OnFrame()
{
    if (!std::exchange(_hasBegun, true))
        Begin();
    // The sine is 0 at _lerpT 0 and 1 and largest at 0.5, so the bend leaves both ends untouched.
    GetObject().SetPosition(Lerp(_fromPos, _goal, _lerpT) + _tweak * std::sin(_lerpT * std::numbers::pi_v<float>));
}

void SfxCurveTweenPos::OnDisabled()
{
    // Without a frame since enabling, _home would be an old value.
    if (_hasBegun)
        GetObject().SetLocalPosition(_home);
}
