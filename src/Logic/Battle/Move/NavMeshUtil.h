#pragma once
#include "Engine/Base/Vec.h"

// Puts places onto the walkable area of the battlefield.
namespace NavMeshUtil {
    int defaultLayerNo();    // the number of the ground "Walkable", the only one that these ask for

    // The nearest walkable place within a distance.
    bool SamplePosition(Vec3 pos, float errorLen, Vec3& samplePos);    // zero when there is none
    Vec3 SamplePosition(Vec3 pos, float maxDist);                      // the place itself when there is none
    bool FindSafePosition(Vec3 pos, float maxDist, Vec3& safePos);     // the same, with an answer whether there is one
    bool FindClosestEdgePosition(Vec3 pos, Vec3& safePos);
    // A place on a circle that lies near the walkable area, drawn at random.
    Vec3 FindNearPosition(Vec3 center, float radius, float headingFrom, float headingTo, float maxDist);
}

// Kinds of ground as bits.
struct NavMeshLayerMasks {
    static const int Default;    // "Walkable"
};
