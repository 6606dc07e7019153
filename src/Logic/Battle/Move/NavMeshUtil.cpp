/*
 * Answers questions about places by asking the current walkable area, looked up anew at each call.
 * The functions differ mainly in what they hand back when nothing is found, so a caller must pick
 * the fallback that suits it.
 */
#include "Logic/Battle/Move/NavMeshUtil.h"

#include "Engine/Path/WalkableArea.h"
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/BattleRandom.h"

const int NavMeshLayerMasks::Default = 1 << NavMeshUtil::defaultLayerNo();

int NavMeshUtil::defaultLayerNo() { return WalkableArea::FindKind("Walkable"); }

bool NavMeshUtil::SamplePosition(Vec3 pos, float errorLen, Vec3& samplePos)
{
    const auto found = WalkableArea::Current().FindNearest(pos, errorLen);
    samplePos = found.value_or(Vec3{});
    return found.has_value();
}

Vec3 NavMeshUtil::SamplePosition(Vec3 pos, float maxDist)
{
    return WalkableArea::Current().FindNearest(pos, maxDist).value_or(pos);
}

bool NavMeshUtil::FindSafePosition(Vec3 pos, float maxDist, Vec3& safePos)
{
    const auto found = WalkableArea::Current().FindNearest(pos, maxDist);
    safePos = found.value_or(pos);
    return found.has_value();
}

bool NavMeshUtil::FindClosestEdgePosition(Vec3 pos, Vec3& safePos)
{
    const auto found = WalkableArea::Current().FindClosestEdge(pos);
    safePos = found.value_or(pos);
    return found.has_value();
}

Vec3 NavMeshUtil::FindNearPosition(Vec3 center, float radius, float headingFrom, float headingTo, float maxDist)
{
    // Each failed try shrinks the circle: a radius of 10 is followed by 7, 4.9, 3.43 and 2.401,
    // then the center is returned unchecked. The place found is returned as drawn, so it can lie
    // up to maxDist off the walkable area.
    for (int i = 0; i < 5; i++) {
        const float heading = BattleRandom::GetFloat(headingFrom, headingTo);
        const Vec3 place = center + MathUtil::GetHeadingVector(heading * MathUtil::RadianPerDegree) * radius;
        if (WalkableArea::Current().FindNearest(place, maxDist))
            return place;
        radius *= 0.7f;
    }
    return center;
}
