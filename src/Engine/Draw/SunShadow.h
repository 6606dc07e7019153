#pragma once
#include "Engine/Base/Vec.h"

class Camera;

// The soft shadows of what stands in the sun: whatever the sun doesn't see lies behind something.
namespace sunshadow {
    // Draws what the sun sees around the place that a camera looks at, for all programs to ask. The result brings a place of
    // the world into that picture; none when the scene's light throws no shadows. Another canvas is in use afterwards.
    std::optional<Mat4> Draw(const Camera& camera);
    void Drop();    // before the drawing context goes
}
