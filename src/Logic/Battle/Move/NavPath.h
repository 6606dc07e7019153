#pragma once
#include "Engine/Base/Vec.h"

#include <vector>

// A way over the walkable area, which is walked from corner to corner.
class NavPath {
public:
    bool Find(Vec3 from, Vec3 to);    // false when no way leads there
    void Clear() { _corners.clear(); }
    bool IsPending() const { return _nextCorner < _corners.size(); }    // there is some of it left
    Vec3 GetNextCorner() const { return _corners[_nextCorner]; }

    struct Step {
        Vec3 position, direction;    // the direction of the last piece
    };
    // Where one is so much farther along it. It ends before its last corner, by the stopping distance.
    Step Advance(Step from, float length, float stoppingDistance);

private:
    std::vector<Vec3> _corners;
    size_t _nextCorner = 0;
};
