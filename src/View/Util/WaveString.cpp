/*
 * Bends a line of ten points between two objects, anew before each drawing. Without both objects
 * the points stay as they were.
 */
#include "View/Util/WaveString.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"
#include "Framework/Math/Random.h"

#include <cmath>
#include <numbers>

COMPONENT(WaveString)

static constexpr int pointCount = 10;
static constexpr Vec3 aboveGround{0, 1, 0};

void WaveString::OnFirstFrame()
{
    _renderer = GetObject().Get<Line>();
    if (!_renderer)
        return;
    _renderer->SetCount(pointCount);
    _renderer->onWillRender.Add<&WaveString::Update>(this);
}

// Sideways, as the camera sees it; the ends stay.
void WaveString::Update(const Camera& camera)
{
    if (!_from || !_to)
        return;
    const Vec3 from = _from->GetPosition() + aboveGround, to = _to->GetPosition() + aboveGround;
    // At right angles to both the line and the view, so the swing is seen from the side.
    const Vec3 side = Cross((to - from).Normalized(), camera.GetObject().GetForward()) * _maxOffset;
    for (int i = 0; i < pointCount; i++) {
        const float t = float(i) / (pointCount - 1);
        // The sine is 0 at the ends and largest in the middle. Point 3 has t = 1/3 and swings by
        // at most 0.87 of the offset.
        const float swing = Random::Between(-1, 1) * std::sin(t * std::numbers::pi_v<float>);
        _renderer->SetPoint(i, Lerp(from, to, t) + side * swing);
    }
}
