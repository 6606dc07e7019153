/*
 * SetForce stores a force with a random cycle and phase per axis, and GetDelta then works out the
 * swing from the game time passed since, so calls to it leave the spring unchanged.
 */
#include "Framework/Math/DamppingSpring.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Math/ExtendMath.h"
#include "Framework/Math/Random.h"

void DamppingSpring::SetForce(Vec3 force, float mass, float duration)
{
    const auto draw = [](float from, float to) {
        return Vec3{Random::Between(from, to), Random::Between(from, to), Random::Between(from, to)};
    };
    _amplitude = force;
    // A mass of 2 gives 5; the floor caps the constant at a million.
    _dampConst = 10 / std::max(0.00001f, mass);
    _duration = duration;
    _cycle = draw(0.18f, 0.22f) * mass;
    _offsetT = draw(0, 1);
    _startTime = clocks.game;
}

Vec3 DamppingSpring::GetDelta() const
{
    Vec3 damped;
    return GetDelta(damped);
}

Vec3 DamppingSpring::GetDelta(Vec3& retDamppedAmp) const
{
    const float time = float(clocks.game - _startTime);
    return {Damp(_amplitude.x, time, _cycle.x, _offsetT.x, retDamppedAmp.x),
        Damp(_amplitude.y, time, _cycle.y, _offsetT.y, retDamppedAmp.y),
        Damp(_amplitude.z, time, _cycle.z, _offsetT.z, retDamppedAmp.z)};
}

float DamppingSpring::Damp(float amp, float time, float fcycle, float offsetT, float& retDamppedAmp) const
{
    constexpr float pi = 3.1415927f;
    // It stays 0 during the duration, which keeps the exponential at 1. With mass 10, one second
    // later leaves about 37 percent.
    const float overtime = std::max(0.0f, time - _duration);
    retDamppedAmp = std::exp(-_dampConst * overtime * overtime) * amp;
    const float swing = retDamppedAmp * std::sin((time / fcycle + offsetT) * 2 * pi);
    // Fades in over about 1.27 cycles, because the random phase would otherwise start with a jump.
    return swing * ExtendMath::Clamp01(time * pi / 4 / fcycle);
}
