#pragma once
#include <algorithm>
#include <cmath>

// How far a spring of this strength comes toward its goal in a time step: 0 to 1, in steps of whole milliseconds, so that it
// does not depend on the frame rate.
inline float SpringLerpFactor(float strength, float deltaTime)
{
    const float milliseconds = std::nearbyint(std::min(deltaTime, 1.0f) * 1000);
    return 1 - std::pow(1 - std::clamp(0.001f * strength, 0.0f, 1.0f), milliseconds);
}
template<class T> T SpringLerp(const T& from, const T& to, float strength, float deltaTime)
{
    return from + (to - from) * SpringLerpFactor(strength, deltaTime);
}
