/*
 * Flies a shot along an arc to a goal fixed at construction, then reports the impact there with no
 * actor named and ends.
 */
#include "Engine/Base/Trig.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Skill/SkillAction.h"

#include <algorithm>

namespace GameLogicInternal {

    CannonMove::CannonMove(const ProjectileStart& start)
        : ProjectileMove(start),
          _startPos(_position),
          _goal(_targetPos),
          _totalTime((_goal - _startPos).Length() / _speed)
    {
    }

    void CannonMove::Move(float deltaTime)
    {
        _flightTime += deltaTime;
        // A lost target or zero flight time gives 1, so it lands at once, undivided.
        const float t = _target && _flightTime < _totalTime ? _flightTime / _totalTime : 1;
        _position = Lerp(_startPos, _goal, t);
        _position.y += _projParam.height * float(trig::Sin(t * trig::pi));
        if (t < 1)
            return;
        _skillAction.OnHitTime(_impactIter, nullptr, true, _goal, true);
        End();
    }

}
