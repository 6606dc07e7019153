#pragma once
#include "Engine/Scene/Object.h"

#include <functional>

// The interface's springs. Strengths are per millisecond; a frame counts as at most a second.
namespace springs {
    float Share(float strength, float seconds);    // of the way that is gone after that time
    // What a velocity travels in that time while it is dampened. One of 1 is 60 units a second.
    Vec3 Dampen(Vec3& velocity, float strength, float seconds);
}

// Pulls its object to a place, in real time, and is off while it rests. A scroll view keeps its window still meanwhile.
class UISpring : public Component {
public:
    Vec3 target;    // local position
    float strength = 10;
    std::function<void()> onStep, onFinished;

    static UISpring& Begin(Object& object, Vec3 target, float strength);
    void OnFrame() override;

private:
    FIELDS_ON(UISpring, Component, target, strength)
};
