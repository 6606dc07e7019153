/*
 * Records places as the object moves, drops those that are too old, and builds a ribbon facing the
 * asking camera through the rest.
 */
#include "Engine/Draw/Trail.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Ribbon.h"
#include "Engine/Scene/Clocks.h"

COMPONENT(Trail)

void Trail::OnCreated() { ChooseMaterial("QV Unlit/Alpha Blended"); }

void Trail::OnEnabled()
{
    // Places from before a pause would otherwise be joined to the new one by a long streak.
    Clear();
    Renderer::OnEnabled();
}

void Trail::OnLateFrame()
{
    // The oldest is at the back, so the loop may stop at the first place that is young enough.
    while (!_places.empty() && clocks.game - _places.back().time > time)
        _places.pop_back();
    const Vec3 now = GetObject().GetPosition();
    if (_places.empty() || (now - _places.front().at).Length() > width / 4)
        _places.push_front({now, clocks.game});
}

const Mesh* Trail::GetMesh(const Camera& camera)
{
    std::vector<RibbonPoint> points{{GetObject().GetPosition(), width, color}};
    for (const Place& place : _places) {
        // With a time of 0.5, a place 0.2 seconds old keeps 0.6 of its width and opacity.
        const float left = std::max(0.f, 1 - float(clocks.game - place.time) / time);
        points.push_back({place.at, width * left, color.WithAlpha(color.a * left)});
    }
    BuildRibbon(_mesh, points, camera.GetObject().GetPosition());
    return &_mesh;
}
