#pragma once
#include "Engine/Path/GridGraph.h"

#include <functional>
#include <limits>

// A request for the way between two places, and its answer. Derive from it to say which nodes may be entered.
//
//   const auto path = GridPath::Take<ActorPath>();
//   path->start = …; path->end = …;
//   requester.Start(path);
//   PathService::Get().ProcessNow();
//
// Whoever holds the pointer has claimed the path. When nobody does any more it is reset and used again.
class GridPath {
public:
    enum class State : uint8_t { Waiting, Complete, Partial, Failed };
    // Nodes whose centre is nearer than the reach, seen from above, are not entered.
    struct Blocker {
        float x, z, sqReach;
        bool Covers(Vec3 place) const { return (x - place.x) * (x - place.x) + (z - place.z) * (z - place.z) < sqReach; }
    };

    Vec3 start, end;
    std::vector<Blocker> blockers;
    uint32_t tagMask = ~0u;    // nodes whose tag has no bit here are not entered
    int maxSearchedNodes = std::numeric_limits<int>::max();
    bool allowsPartial = false;    // at the cap: the way to the searched node that seems closest to the end
    std::function<void(GridPath&)> onComplete;

    // The first waypoint is the start itself; the last one of a complete path is the end itself.
    std::vector<Vec3> waypoints;

    virtual ~GridPath() = default;
    State GetState() const { return _state; }
    bool HasFailed() const { return _state == State::Failed; }
    int GetSearchedNodes() const { return _searchedNodes; }
    void Fail() { _state = State::Failed; }
    void Complete(std::vector<Vec3> way);

    virtual bool CanEnter(const GridNode& node) const;
    virtual void Reset();    // before it is used again

    template<class T> static std::shared_ptr<T> Take()
    {
        static auto& paths = *new std::vector<std::shared_ptr<T>>;    // outlives whoever holds one
        for (const std::shared_ptr<T>& path : paths)
            if (path.use_count() == 1) {
                path->Reset();
                return path;
            }
        return paths.emplace_back(std::make_shared<T>());
    }

private:
    friend class GridSearch;
    State _state = State::Waiting;
    int _searchedNodes = 0;
};
using GridPathRef = std::shared_ptr<GridPath>;
