/*
 * Homes in on its target and hits on arrival, or at once without one.
 */
#include "Logic/Battle/Move/ProjectileMove.h"

namespace GameLogicInternal {

    void MissileMove::Move(float deltaTime)
    {
        if (_target && !HomeTo(GetAimPosition(), _speed, deltaTime))
            return;
        Hit();
        End();
    }

}
