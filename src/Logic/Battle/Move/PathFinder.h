#pragma once
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/Move/NavPath.h"

#include <functional>
#include <memory>

class GridGraph;
struct GridNode;

namespace GameLogicInternal {

    class NewABPath;

    // Follows a path for one actor. In a fight the path runs over the room's grid and around others; an actor that runs in from
    // outside takes the walkable area and passes through them.
    class PathFinder {
    public:
        PathFinder(const Actor& actor, const ActorMover& mover);
        ~PathFinder();

        Vec3 _position;     // the mover copies it to the actor
        Vec3 _direction;    // the way ahead
        float speed = 1;
        float stoppingDistance = 0.5f;
        bool noActorCollision = false;
        std::function<void(bool goalReached)> onMoveComplete;

        void SetDestination(Vec3 destination);
        Vec3 GetDestination() const { return _destination; }
        // False without a grid. A way that does not exist is told as missed.
        bool SearchPath();
        bool OnSimulUpdate(float deltaTime);    // false when it has arrived or must wait
        void CancelFinding();

    private:
        struct NodeSearch;

        Vec3 GetMovablePosition(Vec3 destination) const;
        void FindBestMovableNode(const GridNode& node, NodeSearch& search) const;
        bool IsMovable(Vec3 place) const;
        bool FindWayAhead(float deltaTime);
        void OnTargetReached();
        bool IsAt(Vec3 place, float deltaTime) const;
        bool UpdateNavPathFinder(float deltaTime);

        const Actor& _actor;
        const ActorMover& _mover;
        Vec3 _destination;

        std::shared_ptr<NewABPath> _currentPath;
        size_t _currentWaypointIndex = 0;
        bool _targetReached = false;

        NavPath _path;    // over the walkable area
        bool _destPosUpdated = false;
        const bool _doSamplePositionOnEveryFrame;    // in the home realm, whose ground is not flat
    };

}
