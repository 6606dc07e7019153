#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"

namespace GameLogicInternal {

    void ForceMover::OnSimUpdate(float deltaTime)
    {
        if (!BeginStep_())
            return;
        ModifyDestination();
        if (_executing == ExecState::Exec && !Follow_(deltaTime)) {
            if (_goalType == MoveGoalType::Actor)
                _wantHeading = GetHeadingToward(_goalActor->_position);
            else if (_moveState == MoveState::None && _goalHeading != -1)
                _wantHeading = _goalHeading;
        }
        if (HasFinished(deltaTime) && _actor._actorState == ActorState::Move)
            Complete_(true);
    }

}
