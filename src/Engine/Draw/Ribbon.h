#pragma once
#include "Engine/Draw/Mesh.h"

#include <span>

// A flat band through points that turns its face to the eye.
struct RibbonPoint {
    Vec3 place;
    float width;
    Color color;
};
void BuildRibbon(Mesh& mesh, std::span<const RibbonPoint> points, Vec3 eye);
