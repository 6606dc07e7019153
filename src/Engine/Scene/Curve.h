#pragma once
#include "Engine/Base/Registry.h"

// A curve through keys with tangents. Its values may leave 0 to 1. Before the first and after the last key it is flat.
struct CurveKey {
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    FIELDS(CurveKey, time, value, inTangent, outTangent)
};
struct Curve {
    std::vector<CurveKey> keys;
    FIELDS(Curve, keys)

    float At(float time) const;
    static Curve Linear(float fromTime = 0, float fromValue = 0, float toTime = 1, float toValue = 1);
    // Straight lines between points given as time, value, time, value…
    static Curve Through(const std::vector<float>& timesAndValues);
};
