#pragma once
#include "Framework/Time/ClockManager.h"

#include <algorithm>
#include <cmath>

// Values that gain one point per time step up to a maximum: stamina, tickets, war resources. Only the last value and its time
// are stored; what it is now is worked out when somebody asks. Times in milliseconds; a `currTime` of 0 means now.
struct TimeStepPnt {
    int newPnt;
    int64_t newTime;    // when the last point came
    int64_t timeLeftToNext = 0, timeLeftToMax = 0;
};
struct TimeLeft {
    int64_t toNextPnt = 0, toMaxPnt = 0;
};

namespace TimeStepPntUtil {
    TimeStepPnt NormalizeTimeStepPnt(int lastPnt, int64_t lastTime, int maxValue, int64_t timeStep, int64_t currTime = 0);
    // The same in fractions of points.
    struct Fraction {
        float newPnt;
        int64_t newTime, timeLeftToNext = 0, timeLeftToMax = 0;
    };
    Fraction NormalizeTimeStepPntWithFloat(float lastPnt, int64_t lastTime, float maxValue, float timeStep, int64_t currTime = 0);

    // Of the protocol's record IntTimed: `now` points at `lastUpdateTime`.
    template<class IntTimed> TimeLeft Normalize(IntTimed& source, int maxVal, int64_t timeStep, int64_t currTime = 0)
    {
        const TimeStepPnt pnt = NormalizeTimeStepPnt(source.now, source.lastUpdateTime, maxVal, timeStep, currTime);
        source.now = pnt.newPnt;
        source.lastUpdateTime = pnt.newTime;
        return {pnt.timeLeftToNext, pnt.timeLeftToMax};
    }
    template<class IntTimed>
    IntTimed GetNormalized(IntTimed source, int maxVal, int64_t timeStep, int64_t currTime = 0, TimeLeft* left = nullptr)
    {
        const TimeLeft times = Normalize(source, maxVal, timeStep, currTime);
        if (left)
            *left = times;
        return source;
    }
    template<class IntTimed> int64_t GetTimeLeftToNext(IntTimed source, int maxVal, int64_t timeStep, int64_t currTime = 0)
    {
        return Normalize(source, maxVal, timeStep, currTime).toNextPnt;
    }
}

// The same for IntTimedEx, which carries its own maximum and step.
namespace IntTimedExUtil {
    template<class IntTimedEx> TimeLeft Normalize(IntTimedEx& source, int64_t currTime = 0)
    {
        const TimeStepPnt pnt =
            TimeStepPntUtil::NormalizeTimeStepPnt(source.lastPnt, source.lastTime, source.maxPnt, source.timeStep, currTime);
        source.lastPnt = pnt.newPnt;
        source.lastTime = pnt.newTime;
        return {pnt.timeLeftToNext, pnt.timeLeftToMax};
    }
    template<class IntTimedEx> IntTimedEx GetNormalized(IntTimedEx source, int64_t currTime = 0, TimeLeft* left = nullptr)
    {
        const TimeLeft times = Normalize(source, currTime);
        if (left)
            *left = times;
        return source;
    }
}
