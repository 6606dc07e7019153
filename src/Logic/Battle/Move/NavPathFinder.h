#pragma once
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/Move/NavPath.h"

#include <functional>

namespace GameLogicInternal {

    // Follows a path over the walkable area and goes around those who stand in the way. Neighbours who leave no gap count as one
    // fence, which is passed where the way around it is shorter. Movers use PathFinder; this one is for whoever walks without a grid.
    class NavPathFinder {
    public:
        NavPathFinder(const Actor& actor, const ActorMover& mover, Vec3 position);

        float radius = 0.5f, speed = 1, stoppingDistance = 0.1f;
        bool noActorCollision = false;
        std::function<void(bool goalReached)> onMoveComplete;

        void SetDestination(Vec3 destination);
        Vec3 GetDestination() const { return _destination; }
        Vec3 GetPosition() const { return _position; }
        Vec3 GetDirection() const { return _direction; }
        void CancelFinding();
        bool OnSimulUpdate(float deltaTime);    // false when it has not moved

    private:
        enum class AvoidDir { CW, CCW };

        // What is blocked, as degrees from the way ahead: clockwise and against it.
        struct Fence {
            std::vector<const Actor*> actors;
            float maxAngleCW = 0, minAngleCCW = 0;
        };

        bool End(bool goalReached);
        const Actor* FindCollision() const;
        bool IsObstacle(const Actor& other) const;
        bool IsBlockedAtGoal(const Actor& blocker) const;
        Fence BuildFence(const Actor& blocker) const;
        void Widen(Fence& fence, const Actor& member) const;
        bool Avoid(const Actor& blocker, const NavPath::Step& plain, float deltaTime);
        AvoidDir ChooseSide(const Fence& fence, float deltaTime);
        bool IsWayFree(Vec3 place) const;

        const Actor& _actor;
        const ActorMover& _mover;
        Vec3 _position, _direction, _destination;
        NavPath _path;
        bool _destPosUpdated = false, needRecalculatePath = false;
        AvoidDir _prevAvoidDir{};
        float _avoidDirInertia = 0;    // 0: it avoids nobody
    };

}
