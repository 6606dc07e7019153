/*
 * Works out a value that refills with time from its last stored amount and time. Both functions
 * weigh the time elapsed against the time that a full refill needs. The amount and time they
 * return can be stored again without losing the part of a step already waited.
 */
#include "Framework/Time/TimeStepPntUtil.h"

#include "Framework/Time/PastTime.h"

static int64_t NowIfZero(int64_t time) { return time ? time : ClockManager::serverTime(); }

TimeStepPnt TimeStepPntUtil::NormalizeTimeStepPnt(int lastPnt, int64_t lastTime, int maxValue, int64_t timeStep, int64_t currTime)
{
    if (timeStep == 0)
        return {lastPnt, lastTime};
    const int64_t now = NowIfZero(currTime);
    const int64_t elapsed = std::max<int64_t>(0, now - ToPast(lastTime, now)), full = (int64_t(maxValue) - lastPnt) * timeStep;
    // A stored amount above the maximum makes `full` negative, so it is cut to the maximum here as
    // well.
    if (elapsed >= full)
        return {maxValue, now};
    const int64_t left = full - elapsed;
    // With step 1000, 2 of 5 points and 2500 elapsed, `full` is 3000 and `left` 500: 4 points, a
    // time 500 before now, 500 to the next.
    return {int(lastPnt + elapsed / timeStep), now - elapsed % timeStep, left % timeStep, left};
}

TimeStepPntUtil::Fraction TimeStepPntUtil::NormalizeTimeStepPntWithFloat(
    float lastPnt, int64_t lastTime, float maxValue, float timeStep, int64_t currTime)
{
    if (timeStep == 0)
        return {lastPnt, lastTime};
    const int64_t now = NowIfZero(currTime);
    const int64_t elapsed = std::max<int64_t>(0, now - ToPast(lastTime, now)), full = int64_t((maxValue - lastPnt) * timeStep);
    if (elapsed >= full)
        return {maxValue, now};
    const int64_t left = full - elapsed;
    const float pnt = std::min(maxValue, float(elapsed) / timeStep + lastPnt);
    const auto rest = [&](int64_t time) { return int64_t(std::fmod(float(time), timeStep)); };
    return {pnt, now - rest(elapsed), pnt == maxValue ? 0 : rest(left), left};
}
