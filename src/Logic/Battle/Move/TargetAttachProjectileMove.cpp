#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

#include <utility>

namespace GameLogicInternal {

    // Its effect plays on after the hit.
    void TargetAttachProjectileMove::Move(float)
    {
        if (_localTime <= _projParam.timeout)
            return;
        Hit_();
        SfxRef sfx = std::exchange(_ownerSfx, {});
        _simul.ports.sfx->ForceDecayIfHasNoTimeout(sfx);
        End_();
    }

}
