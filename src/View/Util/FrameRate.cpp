/*
 * Averages the rate of single frames until enough game time has passed, gives the mean as text and
 * starts anew.
 */
#include "View/Util/FrameRate.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Text/Format.h"

#include <algorithm>

std::optional<std::string> FrameRate::Count(float interval, int decimals)
{
    if (clocks.gameDelta == 0)
        return {};
    _time += clocks.gameDelta;
    // Dividing by the time scale gives real time: at scale 2, a delta of 1/30 counts as 60 frames
    // a second.
    _sum += clocks.timeScale / clocks.gameDelta;
    _frames++;
    if (_time < interval)
        return {};
    const float rate = _sum / float(_frames);
    *this = {};
    return FormatNumber(rate, Format("F{0}", std::clamp(decimals, 0, 10)));
}
