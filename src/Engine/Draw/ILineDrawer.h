#pragma once
#include "Engine/Base/Vec.h"

// What can draw a line through points: the line renderer and the line widgets.
class ILineDrawer {
public:
    virtual ~ILineDrawer() = default;
    virtual void SetLinePoints(const std::vector<Vec3>& points) = 0;
};
