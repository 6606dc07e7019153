/*
 * Waits until its clock has passed the timeout or its effect has run out, whichever comes first,
 * then hits once and ends.
 */
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

#include <utility>

namespace GameLogicInternal {

    TargetAttachProjectileMove::TargetAttachProjectileMove(const ProjectileStart& start) : ProjectileMove(start)
    {
        _sfxDecayTime = _simul.settings.getSfxDecayTime(start.entry.sfx);
    }

    // Its effect may play on after the hit.
    void TargetAttachProjectileMove::Move(float)
    {
        if (_localTime <= _projParam.timeout && !HasSfxEnded())
            return;
        Hit();
        // Taken out before End, which therefore hands the cast an empty reference and leaves this
        // effect alone.
        SfxRef sfx = std::exchange(_ownerSfx, {});
        _simul.ports.sfx->ForceDecayIfHasNoTimeout(sfx);
        End();
    }

}
