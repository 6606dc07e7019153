#include "Logic/Battle/Move/ProjectileMove.h"

namespace GameLogicInternal {

    void MissileMove::Move(float deltaTime)
    {
        if (_target && !HomeTo_(GetAimPosition_(), _speed, deltaTime))
            return;
        Hit_();
        End_();
    }

}
