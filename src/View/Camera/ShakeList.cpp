/*
 * Adds up the running shakes and drops the spent ones in a single pass.
 */
#include "View/Camera/ShakeList.h"

#include "Engine/Scene/Object.h"

void ShakeList::Start(Vec3 size, float mass, float duration) { _dampers.emplace_back().SetForce(size, mass, duration); }

Vec3 ShakeList::Step(const Object* localTo)
{
    Vec3 sum;
    std::erase_if(_dampers, [&](const DamppingSpring& damper) {
        Vec3 amplitude;
        const Vec3 delta = damper.GetDelta(amplitude);
        sum += localTo ? localTo->GetLocalToWorld().Vector(delta) : delta;
        // Compares squares: a shake goes once its amplitude is below 0.001, after counting one
        // last time.
        return amplitude.SqrLength() < 0.000001f;
    });
    return sum;
}
