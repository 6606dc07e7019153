/*
 * Builds the ribbon anew for each camera that asks, because its shape depends on where the eye is;
 * the points are in world space by then, so GetPlace adds nothing.
 */
#include "Engine/Draw/Line.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Ribbon.h"

COMPONENT(Line)

void Line::OnCreated() { ChooseMaterial("QV Unlit/Alpha Blended"); }

const Mesh* Line::GetMesh(const Camera& camera)
{
    // Also keeps the division by the count less one from dividing by zero.
    if (_points.size() < 2)
        return nullptr;
    std::vector<RibbonPoint> ribbon;
    for (size_t i = 0; i < _points.size(); i++) {
        // Goes by index, not by length: the second of 5 points is at 0.25 however far away it
        // lies.
        const float t = float(i) / (_points.size() - 1);
        ribbon.push_back({isInWorld ? _points[i] : GetObject().ToWorld(_points[i]), Lerp(startWidth, endWidth, t),
            Lerp(startColor, endColor, t)});
    }
    BuildRibbon(_mesh, ribbon, camera.GetObject().GetPosition());
    return &_mesh;
}
