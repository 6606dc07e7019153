/*
 * Evaluates a curve as cubic Hermite pieces between neighbouring keys, which must be sorted by
 * time, and builds curves of straight pieces.
 */
#include "Engine/Scene/Curve.h"

#include <algorithm>
#include <iterator>

float Curve::At(float time) const
{
    // Finds the first key later than the time. Therefore a.time <= time < b.time below, and the
    // length is never 0.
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

Curve Curve::Through(const std::vector<float>& timesAndValues)
{
    Curve curve;
    for (size_t i = 0; i + 1 < timesAndValues.size(); i += 2) {
        CurveKey& key = curve.keys.emplace_back(timesAndValues[i], timesAndValues[i + 1]);
        if (i == 0)
            continue;
        CurveKey& last = curve.keys[i / 2 - 1];
        // Equal slopes at both ends make the piece straight: 0,0 to 2,4 gives 2, and At(1) is 2.
        // Points at the same time get 0 and form a jump.
        last.outTangent = key.inTangent = key.time > last.time ? (key.value - last.value) / (key.time - last.time) : 0;
    }
    return curve;
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue)
{
    return Through({fromTime, fromValue, toTime, toValue});
}
