/*
 * Flies to its target, hits it, then travels back and drags the target along if the pull took
 * hold. Whether it does is settled once, at the start; a target that withstands is still hit, and
 * the projectile returns alone. Catch takes the target out of the battle and LetGo puts it back,
 * so the two must stay paired.
 */
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"

namespace GameLogicInternal {

    // The way back ends half a unit in front of the start: from x = 0 towards a target at x = 10
    // it is x = 0.5. The check reads members of the base class, which are ready by then.
    PickupMissileMove::PickupMissileMove(const ProjectileStart& start)
        : ProjectileMove(start),
          _finalPos(_position + (_targetPos - _position).Normalized() * 0.5f),
          _canPickupTarget(CheckCanPickupTarget())
    {
    }

    PickupMissileMove::~PickupMissileMove() { LetGo(); }

    bool PickupMissileMove::CheckCanPickupTarget() const
    {
        if (_target->HasImmunityForCC(CCType::Pull) == ImmunityType::CC_Pull)
            return false;
        return !BattleRandom::ProbTestWithPertth(SkillAction::ComputeCCResistForTarget(*_target, _skillAction.GetSkillLv()));
    }

    void PickupMissileMove::Move(float deltaTime)
    {
        // With its target gone the projectile hits at once where it is. The haul is tested
        // separately below, so it begins in the same tick.
        if (!_hasHit && (!_target || HomeTo(GetAimPosition(), _speed, deltaTime)))
            Catch();
        if (_hasHit)
            Haul(deltaTime);
    }

    void PickupMissileMove::Catch()
    {
        _hasHit = true;
        Hit();
        _simul.ports.sfx->Decay(_ownerSfx);
        // The hit itself may have removed the target, so it is looked at again.
        if (_target && _canPickupTarget) {
            _target->EnableBattle(false);
            _target->StopMove(true);
        }
    }

    void PickupMissileMove::Haul(float deltaTime)
    {
        // The return uses speed2 if that is above 0, otherwise the speed of the flight out.
        const bool hasArrived = !_target || HomeTo(_finalPos, _projParam.speed2 > 0 ? _projParam.speed2 : _speed, deltaTime);
        if (_target && _canPickupTarget) {
            // The target follows on the ground plan only and keeps its own height and heading.
            _target->SlidingPosition({_position.x, _target->_position.y, _position.z}, _target->_heading);
            if (!_target->_mover)    // which would end the sliding
                _target->_prevPosition = _target->_position;
        }
        if (hasArrived) {
            LetGo();
            End();
        }
    }

    void PickupMissileMove::LetGo()
    {
        // Runs at the end of the haul and again from the destructor, which covers a projectile
        // removed halfway. Clearing the flag makes the second call do nothing.
        if (_hasHit && _target && _canPickupTarget)
            _target->EnableBattle(true);
        _canPickupTarget = false;
    }

}
