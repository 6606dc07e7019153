#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// Somebody who goes about his day: along his places and back, with a rest at each.
//   "Stroller": {"places": [[0, 0, 2], [3, 0, 4]]}
class Stroller : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    void Arrive();
    void SetOff();
    void Walk(Vec3 way, float step);

    std::vector<Vec3> places;
    float speed = 0.8f, leastRest = 2, mostRest = 7;    // seconds

    size_t _goal = 0;
    bool _isOnWayBack = false, _isWalking = false;
    float _rest = 0;
    FIELDS_ON(Stroller, Component, places, speed, leastRest, mostRest)
};
