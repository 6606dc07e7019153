#pragma once
#include "Framework/Math/DamppingSpring.h"

#include <vector>

class Object;

// The shakes that are running on something. What they add up to is its place relative to where it rests.
class ShakeList {
public:
    void Start(Vec3 size, float mass, float duration);
    void Clear() { _dampers.clear(); }
    // With `localTo` each shake is turned and scaled like that object. Shakes that have died away are dropped.
    Vec3 Step(const Object* localTo);

private:
    std::vector<DamppingSpring> _dampers;
};
