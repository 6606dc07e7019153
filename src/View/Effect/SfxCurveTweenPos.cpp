#include "View/Effect/SfxCurveTweenPos.h"

#include "View/Effect/SfxUtil.h"

#include <cmath>
#include <numbers>
#include <random>

COMPONENT(SfxCurveTweenPos)

void SfxCurveTweenPos::OnFirstFrame()
{
    static std::minstd_rand random;    // never the battle's
    _fromPos = GetObject().GetPosition();
    if (const Ref<Sfx> owner = SfxUtil::GetOwnerSfx(GetObject()))
        if (const auto* goal = owner->GetParamSlot(_resourceSlotForGoalPos).Get<SfxPositionParam>())
            _toPos = goal->pos;
    const Vec3 way = (_toPos - _fromPos).Normalized(), up{0, 1, 0};
    const Vec3 side = Cross(Dot(way, up) < 0.01f ? Vec3{0, 0, 1} : up, way).Normalized() * _tweakSize;
    _tweak = Quat::AngleAxis(float(random() % 360), way) * side;
}

void SfxCurveTweenPos::OnFrame()
{
    GetObject().SetPosition(Lerp(_fromPos, _toPos, _lerpT) + _tweak * std::sin(_lerpT * std::numbers::pi_v<float>));
}
