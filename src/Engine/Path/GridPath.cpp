/*
 * Stores the answer to a path request, decides whether a node may be entered, and clears a path
 * for its next use.
 */
#include "Engine/Path/GridPath.h"

void GridPath::Complete(std::vector<Vec3> way)
{
    _state = State::Complete;
    waypoints = std::move(way);
}

bool GridPath::CanEnter(const GridNode& node) const
{
    const Vec3 place = node.GetPosition();
    for (const Blocker& blocker : blockers)
        if (blocker.Covers(place))
            return false;
    // Tags share bits modulo 32: tag 33 is tested against bit 1.
    return node.isWalkable && (tagMask >> (node.tag % 32) & 1);
}

void GridPath::Reset()
{
    // GridSearch::Finish appends to the waypoints, so they must be empty before the next search.
    waypoints.clear();
    blockers.clear();
    onComplete = nullptr;
    tagMask = ~0u;
    maxSearchedNodes = std::numeric_limits<int>::max();
    allowsPartial = false;
    _state = State::Waiting;
    _searchedNodes = 0;
}
