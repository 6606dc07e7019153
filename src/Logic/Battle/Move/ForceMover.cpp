/*
 * Does one step of a walk, choosing a heading to turn to only when Follow returns false.
 */
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"

namespace GameLogicInternal {

    void ForceMover::OnSimUpdate(float deltaTime)
    {
        if (!BeginStep())
            return;
        ModifyDestination();
        if (_executing == ExecState::Exec && !Follow(deltaTime)) {
            // A goal actor outranks the goal's own heading, which waits until the move state is
            // None.
            if (_goal.actor)
                _wantHeading = GetHeadingToward(_goal.actor->_position);
            else if (_moveState == MoveState::None && _goal.heading != -1)
                _wantHeading = _goal.heading;
        }
        if (HasFinished(deltaTime) && _actor._actorState == ActorState::Move)
            Complete(true);
    }

}
