#pragma once
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"

#include <functional>
#include <memory>

namespace GameLogicInternal {

class NewABPath;

// Follows a path for one actor. In a fight the path runs over the room's grid and around others; an actor that runs in from
// outside takes the walkable area and passes through them.
class PathFinder {
public:
    PathFinder(Actor& actor, ActorMover& mover, Vec3 position);
    ~PathFinder();

    Vec3 _position;                     // the mover copies it to the actor
    Vec3 _direction;                    // the way it went last
    float speed = 1;
    float stoppingDistance = 0.5f;
    bool noActorCollision = false;
    std::function<void(bool goalReached)> onMoveComplete;

    void SetDestination(Vec3 destination);
    Vec3 GetDestination() const { return _destination; }
    bool SearchPath();                  // false: no way there
    bool OnSimulUpdate(float deltaTime);                // whether it moved
    void CancelFinding();
    void Reset();                       // lets go of its path; for an actor that leaves the field

private:
    void OnPathComplete(std::shared_ptr<NewABPath> path);
    void OnTargetReached();
    Vec3 GetMovablePosition_(Vec3 destination);
    Vec3 CalculateVelocity(float deltaTime);
    bool UpdateNavPathFinder(float deltaTime);
    bool AdvanceAlongPath_(float deltaTime);

    Actor& _actor;
    ActorMover& _mover;
    std::shared_ptr<NewABPath> _currentPath;
    std::vector<Vec3> _corners;         // of the way over the walkable area
    int _nextCorner = -1;
    Vec3 _destination, _targetDirection;
    int _currentWaypointIndex = 0;
    bool _canMove = true, _canSearch = true, _targetReached = false;
    bool _destPosUpdated = false;
};

}
