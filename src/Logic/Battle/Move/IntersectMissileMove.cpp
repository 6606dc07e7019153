/*
 * Flies a missile in a direction fixed at its start and hits whoever of the target's team it
 * touches on the way. It does not stop at a hit: it ends when its time is over or its effect has
 * ended. The team is read once in the constructor, so a target must exist then.
 */
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"

#include <algorithm>

namespace GameLogicInternal {

    // At a target that stands where the missile starts it flies off anywhere.
    static Vec3 ChooseDirection(Vec3 way, const Actor& caster)
    {
        if (way.SqrLength() < 0.001f) {
            way.x = BattleRandom::GetFloat(-1, 1);
            way.z = BattleRandom::GetFloat(-1, 1);
        }
        // The random draw can still be zero; the caster's heading then serves as direction.
        const Vec3 direction = way.Normalized();
        return direction != Vec3{} ? direction : MathUtil::GetHeadingVector(caster._heading * MathUtil::RadianPerDegree);
    }

    IntersectMissileMove::IntersectMissileMove(const ProjectileStart& start)
        : ProjectileMove(start),
          _direction(ChooseDirection((_targetPos - _position).Flat(), _skillAction.GetCaster())),
          _targetTeam(_target->_teamType)
    {
        _sfxDecayTime = _simul.settings.getSfxDecayTime(start.entry.sfx);
    }

    void IntersectMissileMove::Move(float deltaTime)
    {
        _position += _direction * (_speed * deltaTime);
        for (Actor* actor : _skillAction.HitTest(_position, _projParam.radius, _targetTeam, _hitActorBuffer))
            if (CanHitNow(*actor))
                _skillAction.OnHitTime(_impactIter, actor, false, _position, false);
        if (_localTime > _projParam.timeout || HasSfxEnded())
            End();
    }

    bool IntersectMissileMove::CanHitNow(const Actor& actor)
    {
        const int tick = _simul.GetTickCnt();
        const auto last = std::ranges::find(_lastHits, &actor, &LastHit::actor);
        if (last == _lastHits.end()) {
            _lastHits.push_back({&actor, tick});
            return true;
        }
        // A touch refused here leaves the old tick alone, so staying in contact does not prolong
        // the wait: after a hit at tick 100, the next counts at 100 + HitCoolTimeInTick.
        if (tick - last->tick < HitCoolTimeInTick)
            return false;
        last->tick = tick;
        return true;
    }

}
