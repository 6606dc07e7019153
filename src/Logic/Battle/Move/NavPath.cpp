/*
 * Keeps a found path as corners and an index that only moves forward until the next Find. Advance
 * uses up corners as it passes them, so a caller who drops its result needs a new path.
 */
#include "Logic/Battle/Move/NavPath.h"

#include "Engine/Path/WalkableArea.h"

#include <algorithm>

bool NavPath::Find(Vec3 from, Vec3 to)
{
    _corners = WalkableArea::Current().FindPath(from, to);
    // Corner 0 is the start.
    _nextCorner = 1;
    return !_corners.empty();
}

NavPath::Step NavPath::Advance(Step from, float length, float stoppingDistance)
{
    auto [position, direction] = from;
    for (float left = length; _nextCorner < _corners.size(); _nextCorner++) {
        const bool isLast = _nextCorner == _corners.size() - 1;
        const Vec3 way = _corners[_nextCorner] - position;
        const float whole = way.Length(), distance = isLast ? std::max(0.0f, whole - stoppingDistance) : whole;
        if (whole > 0)
            direction = way.Normalized();
        if (left < distance)
            return {position + direction * left, direction};
        // The end lies up to 0.01 inside the stopping distance: 0.1 leaves 0.09.
        if (!isLast)
            position = _corners[_nextCorner];
        else if (distance > 0)
            position += direction * (distance + std::min(stoppingDistance, 0.01f));
        left -= distance;
    }
    return {position, direction};
}
