#include "Logic/Battle/Move/ProjectileMove.h"

namespace GameLogicInternal {

void TargetAttachProjectileMove::Move(float)
{
    if (_localTime <= _projParam.timeout)
        return;
    Hit_();
    End_();
}

}
