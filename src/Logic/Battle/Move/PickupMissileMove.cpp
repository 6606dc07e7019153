#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"

namespace GameLogicInternal {

    PickupMissileMove::PickupMissileMove(const ProjectileStart& start)
        : ProjectileMove(start),
          _finalPos(_position + (_targetPos - _position).Normalized() * 0.5f),
          _canPickupTarget(CheckCanPickupTarget_())
    {
    }

    PickupMissileMove::~PickupMissileMove() { LetGo_(); }

    bool PickupMissileMove::CheckCanPickupTarget_() const
    {
        if (_target->HasImmunityForCC(CCType::Pull) == ImmunityType::CC_Pull)
            return false;
        return !BattleRandom::ProbTestWithPertth(SkillAction::ComputeCCResistForTarget(*_target, _skillAction.GetSkillLv()));
    }

    void PickupMissileMove::Move(float deltaTime)
    {
        if (!_hasHit && (!_target || HomeTo_(GetAimPosition_(), _speed, deltaTime)))
            Catch_();
        if (_hasHit)
            Haul_(deltaTime);
    }

    void PickupMissileMove::Catch_()
    {
        _hasHit = true;
        Hit_();
        _simul.ports.sfx->Decay(_ownerSfx);
        if (_target && _canPickupTarget) {
            _target->EnableBattle(false);
            _target->StopMove(true);
        }
    }

    void PickupMissileMove::Haul_(float deltaTime)
    {
        const bool hasArrived = !_target || HomeTo_(_finalPos, _projParam.speed2 > 0 ? _projParam.speed2 : _speed, deltaTime);
        if (_target && _canPickupTarget) {
            _target->SlidingPosition({_position.x, _target->_position.y, _position.z}, _target->_heading);
            if (!_target->_mover)    // which would end the sliding
                _target->_prevPosition = _target->_position;
        }
        if (hasArrived) {
            LetGo_();
            End_();
        }
    }

    void PickupMissileMove::LetGo_()
    {
        if (_hasHit && _target && _canPickupTarget)
            _target->EnableBattle(true);
        _canPickupTarget = false;
    }

}
