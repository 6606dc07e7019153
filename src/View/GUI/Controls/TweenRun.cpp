/*
 * Counts the progress of a motion up in game time until it reaches 1.
 */
#include "View/GUI/Controls/TweenRun.h"

#include "Engine/Scene/Clocks.h"

#include <algorithm>

void TweenRun::Start()
{
    _isRunning = true;
    _factor = 0;
}

void TweenRun::Advance(float duration)
{
    // Without a positive duration the run ends in one step.
    _factor = duration > 0 ? std::min(_factor + clocks.gameDelta / duration, 1.f) : 1;
    _isRunning = _factor < 1;
}
