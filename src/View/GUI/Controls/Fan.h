#pragma once
#include "Engine/Ui/UIGeometry.h"

#include <span>

// Triangles around the middle of a rectangle, clockwise from the top, with the texture laid over the whole rectangle. Each
// corner has its distance from the middle: 1 is the ellipse within the rectangle.
void FillFan(UIGeometry& geometry, const Rect& rect, const Rect& uv, std::span<const float> corners, Color color);
