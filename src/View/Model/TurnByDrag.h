#pragma once
#include "Engine/Scene/Clocks.h"
#include "Framework/Math/SpringLerp.h"

// How far a model has been turned under the finger. It follows like on a spring, also while the game stands still.
struct TurnByDrag {
    float want = 0, now = 0;    // degrees
    bool isDragging = false;

    void Reset() { want = now = 0; }
    float Advance()
    {
        constexpr float strength = 10, strengthOnDrag = 20;
        return now = SpringLerp(now, want, isDragging ? strengthOnDrag : strength, clocks.unscaledDelta);
    }
};
