/*
 * Moves one actor's position step by step towards a destination and reports the end through
 * onMoveComplete. Over the grid, SetDestination and SearchPath come first; then each OnSimulUpdate
 * picks the waypoint ahead and steps along the actor's heading. While the move context asks for
 * the walkable area, OnSimulUpdate hands over to NavPath instead, which is searched on demand and
 * needs no SearchPath. Both ways share _position, _direction and _destination, and the same test
 * for being near enough.
 */
#include "Logic/Battle/Move/PathFinder.h"

#include "Engine/Path/PathService.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/Battle/Move/NewABPath.h"
#include "Logic/Battle/Move/PathManager.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Ports/SceneId.h"

#include <algorithm>
#include <span>

namespace GameLogicInternal {

    static float GetSqrDistance(Vec3 a, Vec3 b) { return (a - b).Flat().SqrLength(); }

    // The scene is looked up once, here; a finder that lives on into another scene keeps its first
    // answer.
    PathFinder::PathFinder(const Actor& actor, const ActorMover& mover)
        : _actor(actor),
          _mover(mover),
          _doSamplePositionOnEveryFrame(scenes::Current() == SceneNames::Home)
    {
    }
    PathFinder::~PathFinder() = default;

    void PathFinder::SetDestination(Vec3 destination)
    {
        // The limit is a squared length, so a shift below 0.00001 is no new destination and does
        // not make UpdateNavPathFinder search again.
        if ((destination - _destination).SqrLength() < 1e-10f)
            return;
        _destination = destination;
        _destPosUpdated = true;
    }

    void PathFinder::CancelFinding()
    {
        _currentPath = nullptr;
        _path.Clear();
        // With the destination at its own position, the actor counts as arrived should an update
        // over the walkable area still come.
        _destination = _position;
    }

    bool PathFinder::OnSimulUpdate(float deltaTime)
    {
        if (_actor._moveCtx.CNBTUntilReachGoal)
            return UpdateNavPathFinder(deltaTime);
        if (!FindWayAhead(deltaTime))
            return false;
        // An actor goes where it faces: slowly while it must still turn.
        const Vec3 facing = MathUtil::GetHeadingVector(_actor._heading * MathUtil::RadianPerDegree);
        // Only the part of the speed that points along the way counts: 60 degrees off gives half a
        // step, 90 degrees none. The direction is normalized because FindWayAhead leaves it as
        // long as the distance to the waypoint.
        _position += facing * (speed * Dot(facing, _direction.Normalized()) * deltaTime);
        // Waypoints may differ in height; over the grid the actor is held on the room's floor.
        _position.y = IPathManager_::Get().GetGroundOffset();
        return true;
    }

    // Within one more step.
    bool PathFinder::IsAt(Vec3 place, float deltaTime) const
    {
        // A stopping distance of 0.5 at speed 3 and a tick of 0.1 reaches 0.8. Counting the coming
        // step keeps a fast actor from running past the place. Height plays no part in the
        // distance.
        const float reach = stoppingDistance + speed * deltaTime;
        return GetSqrDistance(_position, place) < reach * reach;
    }

    // ---- Over the grid ----

    bool PathFinder::SearchPath()
    {
        PathService& service = PathService::Get();
        if (service.GetGraphs().empty())
            return false;
        // From here on the destination may be a free place beside the one that was asked for, and
        // GetDestination returns that one.
        _destination = GetMovablePosition(_destination);
        _currentPath = NewABPath::Construct(_actor, noActorCollision, _position, _destination);
        // Waypoint 0 is where the actor starts, so it heads for the one after it.
        _currentWaypointIndex = 1;
        _targetReached = false;
        service.Request(_currentPath);
        // The result is read on the next line, so the request cannot be left waiting in the queue.
        service.ProcessNow();
        if (_currentPath->HasFailed()) {
            // The path is dropped before the callback, so a new search begun from there is not
            // wiped out. The result stays true, because false means only that there is no grid.
            _currentPath = nullptr;
            if (_actor._actorState == ActorState::Move)
                onMoveComplete(false);
        }
        return true;
    }

    // What all levels of one recursive search share: the limits, the nodes already seen and the
    // best place so far.
    struct PathFinder::NodeSearch {
        Vec3 destination;
        float sqCheckRadius;
        GridGraph& graph;
        std::vector<bool>& visited;    // by node
        const GridNode* best = nullptr;
        float sqMinDist = 99999;
    };

    // When somebody stands at the destination: a free place beside it, as far as one is near enough.
    Vec3 PathFinder::GetMovablePosition(Vec3 destination) const
    {
        // Without a node near it the actor stays where it is. If the nearest node is free, the
        // destination is kept exactly and not moved onto the node. If the search finds no free
        // place, the occupied destination is returned after all.
        PathService& service = PathService::Get();
        const GridNode* const nearest = service.FindNearest(destination);
        if (!nearest)
            return _position;
        if (IsMovable(nearest->GetPosition()))
            return destination;

        const Actor* const target = _actor._currTarget;
        // The search may stray from the destination by the actor's own radius, and by the target's
        // as well when that target is the one it is walking to.
        const float radius = _actor.GetRadius() + (target && target == _mover.GetGoalActor() ? target->GetRadius() : 0);
        // front() needs at least one graph, which SearchPath has checked before it comes here.
        GridGraph& graph = *service.GetGraphs().front();
        static std::vector<bool> visited;    // one search at a time
        visited.assign(graph.GetNodes().size(), false);
        NodeSearch search{destination, radius * radius, graph, visited};
        FindBestMovableNode(*nearest, search);
        return search.best ? search.best->GetPosition() : destination;
    }

    // Spreads outwards from an occupied node. It goes on only through nodes that are occupied too;
    // a free one is a candidate and is not searched beyond. The radius and the best distance so
    // far bound the spread.
    void PathFinder::FindBestMovableNode(const GridNode& node, NodeSearch& search) const
    {
        const GridNode* fresh[8];
        int freshCnt = 0;
        search.graph.ForNeighbours(node, [&](const GridNode& next, bool) {
            // The index is the node's offset in the graph's node array, so the node must be an
            // element of that array and not a copy.
            const size_t index = size_t(&next - search.graph.GetNodes().data());
            if (!search.visited[index])
                fresh[freshCnt++] = &next;
            // All neighbours are marked before the first recursion, so a deeper call cannot take
            // up a node that is still waiting in this list.
            search.visited[index] = true;
        });
        for (const GridNode* next : std::span(fresh, size_t(freshCnt))) {
            const Vec3 place = next->GetPosition();
            const float distance = GetSqrDistance(place, search.destination);
            if (distance > search.sqCheckRadius || distance > search.sqMinDist)
                continue;
            if (!IsMovable(place)) {
                FindBestMovableNode(*next, search);
            } else if (GetSqrDistance(place, _position) < search.sqMinDist) {
                search.best = next;
                search.sqMinDist = distance;
            }
        }
    }

    bool PathFinder::IsMovable(Vec3 place) const
    {
        return std::ranges::none_of(_actor._simul.GetAllActors(), [&](const Actor* other) {
            // Somebody small still blocks a full node size around him, so that two actors do not
            // settle on the same node.
            const float reach = std::max(IPathManager_::Get().GetNodeSize(), _actor.GetRadius() + other->GetRadius());
            return other != &_actor && other->IsAlive() && GetSqrDistance(other->_position, place) < reach * reach;
        });
    }

    // Points `_direction` to the next waypoint.
    bool PathFinder::FindWayAhead(float deltaTime)
    {
        // No path, or an empty one, means waiting; nothing is reported.
        if (!_currentPath || _currentPath->waypoints.empty())
            return false;
        if (IsAt(_destination, deltaTime)) {
            OnTargetReached();
            return false;
        }
        std::vector<Vec3>& waypoints = _currentPath->waypoints;
        // A way of one point would leave index 1 out of range. With the present position put in
        // front, that point becomes waypoint 1.
        if (waypoints.size() == 1)
            waypoints.insert(waypoints.begin(), _position);

        const float passed = IPathManager_::Get().GetNodeSize();
        const size_t last = waypoints.size() - 1;
        // A waypoint counts as passed within one node size, so several may be skipped in a tick.
        // The last one is never skipped: it needs the arrival test below.
        while (_currentWaypointIndex < last && GetSqrDistance(_position, waypoints[_currentWaypointIndex]) < passed * passed)
            _currentWaypointIndex++;
        const Vec3 waypoint = waypoints[_currentWaypointIndex];
        const Actor* const obstacle = _currentPath->FindObstacle(waypoint);
        // Somebody at the next waypoint makes the actor wait with its path kept. The actor it is
        // walking to is no obstacle, or it could never come close.
        if (obstacle && obstacle != _mover.GetGoalActor())
            return false;
        if (_currentWaypointIndex == last && IsAt(waypoint, deltaTime)) {    // as near as the way leads
            OnTargetReached();
            return false;
        }
        _direction = waypoint - _position;
        return true;
    }

    void PathFinder::OnTargetReached()
    {
        // Reports once for each search. The flag is set before the call, so a search started from
        // the callback can clear it again and report its own arrival.
        if (!std::exchange(_targetReached, true))
            onMoveComplete(true);
    }

    // ---- Over the walkable area ----

    bool PathFinder::UpdateNavPathFinder(float deltaTime)
    {
        // The two ways exclude each other: a grid path left over from before would be out of date
        // once this one has moved the actor.
        _currentPath = nullptr;
        bool hasArrived = IsAt(_destination, deltaTime);
        // Searches only for a new destination or when no way is left to follow; otherwise the way
        // found earlier goes on.
        if (!hasArrived && (_destPosUpdated || !_path.IsPending())) {
            _destPosUpdated = false;
            if (!_path.Find(_position, _destination)) {    // no way there: it stays where it is
                onMoveComplete(true);
                return false;
            }
            // A way that was found but has nothing left to walk means that the actor is already
            // there.
            hasArrived = !_path.IsPending();
        }
        if (hasArrived) {
            // Arrival is noticed up to one step early. Only a stopping distance of exactly 0 asks
            // for the very spot, so the rest is jumped.
            if (stoppingDistance == 0)
                _position = _destination;
            onMoveComplete(true);
            return false;
        }
        const NavPath::Step step = _path.Advance({_position, _direction}, speed * deltaTime, stoppingDistance);
        _position = step.position;
        _direction = step.direction;
        if (_doSamplePositionOnEveryFrame)
            _position = NavMeshUtil::SamplePosition(_position, 1);
        return true;
    }

}
