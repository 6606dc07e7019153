/*
 * Moves an object smoothly between the two ends of a fixed step: Move notes both ends and the time
 * of the step, and OnFrame blends between them. Once a newer step has begun without a Move, the
 * object stays at the end point.
 */
#include "View/Effect/SfxProjectile.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Time/TimeSystem.h"
#include "View/Effect/SfxManager.h"

#include <utility>

COMPONENT(SfxProjectile)

void SfxProjectile::Move(Vec3 from, Vec3 to)
{
    if (!std::exchange(_isFlying, true))
        LetGo();
    _from = from;
    _to = to;
    _stepTime = clocks.lastFixedStep;
    // A move of no length has no direction to look in, so the old rotation stays.
    if (_orientToPath && (to - from).SqrLength() > 0)
        GetObject().SetRotation(Quat::LookRotation(to - from));
    OnFrame();
}

// Detaches the projectile from the hand that threw it.
void SfxProjectile::LetGo()
{
    if (const Ref<Sfx> sfx = GetObject().Get<Sfx>())
        sfx->Attach(sfx->GetObject(), {}, SfxAttachType::None);
    if (const Ref<Object> root = SfxManager::Get().GetSfxRoot(false))
        GetObject().SetParent(root.Get());
}

void SfxProjectile::OnFrame()
{
    if (_isFlying)
        GetObject().SetPosition(_stepTime == clocks.lastFixedStep ? Lerp(_from, _to, TimeEx::fixedTimeLerpT) : _to);
}
