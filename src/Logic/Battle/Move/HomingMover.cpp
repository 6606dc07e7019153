/*
 * Slides an actor over the ground toward a goal point or the current position of a goal actor,
 * using no path. StartMove records the goal and sets the move state; each step then aims the
 * heading, covers some distance and completes once HasFinished agrees.
 */
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"

#include <algorithm>

namespace GameLogicInternal {

    void HomingMover::StopMove(bool) { ForgetGoal(); }

    bool HomingMover::StartMove(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading)
    {
        SetGoal(pos, heading, noActorCollision, onlyHeading);
        _moveState = MoveState::Move;
        return true;
    }

    bool HomingMover::StartMove(Actor& goalActor, float approachDist, bool onlyHeading)
    {
        SetGoal(goalActor, approachDist, onlyHeading);
        _moveState = MoveState::Move;
        return true;
    }

    bool HomingMover::NeedMove(Vec3 pos, float, bool& onlyNeedHeading) const
    {
        return ActorMover::NeedMove(pos, -1, onlyNeedHeading);
    }

    void HomingMover::OnSimUpdate(float deltaTime)
    {
        if (!BeginStep())
            return;
        const Vec3 way = ((_goal.actor ? _goal.actor->_position : _goal.pos) - _actor._position).Flat();
        // Standing right on the goal gives no direction, so the last heading stays.
        if (way != Vec3{})
            _wantHeading = MathUtil::NormalizeHeadingInDegree(MathUtil::GetHeading360FromVector(way));
        if (_moveState == MoveState::Move) {
            // With 1.0 to go, a stopping distance of 0.8 and a step of 0.5, it moves 0.2 and the
            // move state ends.
            const float left = std::max(0.0f, way.Length() - GetStoppingDistance()), step = _speed * deltaTime;
            _actor._position += way.Normalized() * std::min(left, step);
            if (left < step)
                _moveState = MoveState::None;
        }
        if (HasFinished(deltaTime))
            Complete(true);
    }

}
