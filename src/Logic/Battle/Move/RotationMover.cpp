/*
 * Serves actors that turn towards a goal; the steps here change no position. StartMove only stores
 * the goal, and each OnSimUpdate turns a little further until the heading fits and the move is
 * reported as complete. The approach distance has no say in whether a move is needed.
 */
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"

namespace GameLogicInternal {

    void RotationMover::StopMove(bool) { ForgetGoal(); }

    bool RotationMover::StartMove(Vec3 pos, float heading, bool noActorCollision, bool onlyHeading)
    {
        SetGoal(pos, heading, noActorCollision, onlyHeading);
        return true;
    }

    bool RotationMover::StartMove(Actor& goalActor, float approachDist, bool onlyHeading)
    {
        SetGoal(goalActor, approachDist, onlyHeading);
        return true;
    }

    bool RotationMover::NeedMove(Vec3 pos, float, bool& onlyNeedHeading) const
    {
        // The assignment is meant: the answer and onlyNeedHeading are one value, so whenever a
        // move is needed, it is a turn.
        return onlyNeedHeading = NeedTurn(GetHeadingToward(pos));
    }

    bool RotationMover::NeedMove(const Actor& goalActor, float, bool& onlyNeedHeading) const
    {
        return onlyNeedHeading = NeedTurn(GetHeadingToward(goalActor._position));
    }

    void RotationMover::OnSimUpdate(float deltaTime)
    {
        if (!BeginStep())
            return;
        // Worked out anew at each step, so the actor keeps turning after a goal that moves.
        _wantHeading = GetHeadingToward(_goal.actor ? _goal.actor->_position : _goal.pos);
        if (TurnToWantedHeading(deltaTime)) {
            // Cleared before Complete, so that a move started in response is not switched off
            // afterwards.
            _executing = ExecState::None;
            Complete(true);
        }
    }

}
