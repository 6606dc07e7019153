#include "Engine/Scene/Curve.h"

#include <algorithm>
#include <iterator>

float Curve::At(float time) const
{
    const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (keys.empty())
        return 0;
    if (next == keys.begin() || next == keys.end())
        return next == keys.end() ? keys.back().value : keys.front().value;
    const CurveKey &a = *std::prev(next), &b = *next;
    const float length = b.time - a.time, t = (time - a.time) / length;
    const float t2 = t * t, t3 = t2 * t;
    return a.value * (2 * t3 - 3 * t2 + 1) + a.outTangent * length * (t3 - 2 * t2 + t) + b.value * (3 * t2 - 2 * t3)
        + b.inTangent * length * (t3 - t2);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue)
{
    const float slope = toTime > fromTime ? (toValue - fromValue) / (toTime - fromTime) : 0;
    return {{{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}}};
}

Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue)
{
    return {{{fromTime, fromValue}, {toTime, toValue}}};
}
