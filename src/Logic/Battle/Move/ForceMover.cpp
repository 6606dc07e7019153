#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"

namespace GameLogicInternal {

    void ForceMover::OnSimUpdate(float deltaTime)
    {
        if (!BeginStep_())
            return;
        ModifyDestination_();
        if (_executing == ExecState::Exec && !Follow_(deltaTime)) {
            if (_goalType == MoveGoalType::Actor)
                _wantHeading = GetHeadingToward_(_goalActor->_position);
            else if (_moveState == MoveState::None && _goalHeading != -1)
                _wantHeading = _goalHeading;
        }
        if (HasFinished_(deltaTime) && _actor._actorState == ActorState::Move)
            Complete_(true);
    }

}
