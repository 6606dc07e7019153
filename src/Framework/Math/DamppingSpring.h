#pragma once
#include "Engine/Base/Vec.h"

// A damped swing along three axes, a little different every time: camera shakes.
class DamppingSpring {
public:
    // A greater mass swings slower and longer. It keeps its full force for `duration` seconds of game time.
    void SetForce(Vec3 force, float mass, float duration);
    Vec3 GetDelta() const;
    Vec3 GetDelta(Vec3& retDamppedAmp) const;    // with what is left of the force

private:
    float Damp(float amp, float time, float fcycle, float offsetT, float& retDamppedAmp) const;

    Vec3 _amplitude, _cycle{1, 1, 1}, _offsetT;
    float _dampConst = 1, _duration = 0;
    double _startTime = 0;
};
