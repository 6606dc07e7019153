/*
 * Carries what all projectiles share, while the derived classes decide in Move how to fly and when
 * to call Hit and End. OnUpdate advances the clock, lets Move change the position and then takes
 * the visible effect along. When an actor is destroyed, OnActorWillDestroy has to be told first,
 * so that the projectile flies on to the last known place instead of following a dead pointer.
 */
#include "Logic/Battle/Move/ProjectileMove.h"

#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"

#include <algorithm>

namespace GameLogicInternal {

    // A type without a class of its own flies as a plain homing missile.
    std::unique_ptr<ProjectileMove> ProjectileMove::Make(const ProjectileStart& start)
    {
        switch (start.entry.projType) {
        case ProjectileType::Cannon: return std::make_unique<CannonMove>(start);
        case ProjectileType::TargetAttach: return std::make_unique<TargetAttachProjectileMove>(start);
        case ProjectileType::PickupMissile: return std::make_unique<PickupMissileMove>(start);
        case ProjectileType::IntersectMissile: return std::make_unique<IntersectMissileMove>(start);
        default: return std::make_unique<MissileMove>(start);
        }
    }

    // The target must exist at the start, since the simulator and the first aim are read from it;
    // only later may it become null.
    ProjectileMove::ProjectileMove(const ProjectileStart& start)
        : _simul(start.target->_simul),
          _skillAction(start.skillAction),
          _ownerSfx(start.sfx),
          _target(start.target),
          _aimSite(start.aimSite),
          _position(start.startPos),
          _targetPos(start.target->GetSitePosition(start.aimSite)),
          _speed(start.speed),
          _projParam(start.entry.projParam),
          _impactIter(start.impactIter)
    {
    }

    ProjectileMove::~ProjectileMove() = default;

    void ProjectileMove::OnUpdate(float deltaTime)
    {
        if (_isDone)
            return;
        const Vec3 from = _position;
        // The clock follows the caster's playback speed: a tick of 0.1 at speed 2 counts 0.2. Move
        // still gets the plain tick, so flight speed is not scaled here.
        _localTime += deltaTime * _skillAction.GetCaster()._playbackSpeed;
        Move(deltaTime);
        if (_ownerSfx && _position != from)
            _simul.ports.sfx->Move(_ownerSfx, from, _position);
    }

    void ProjectileMove::OnActorWillDestroy(const Actor& actor)
    {
        _skillAction.RemoveActorReferencing(actor);    // nobody else may know the cast any more
        if (_target != &actor)
            return;
        // The aim is taken while the target can still be asked; the other order would keep the old
        // position.
        _targetPos = GetAimPosition();
        _target = nullptr;
    }

    Vec3 ProjectileMove::GetAimPosition() const { return _target ? _target->GetSitePosition(_aimSite) : _targetPos; }

    bool ProjectileMove::HomeTo(Vec3 goal, float speed, float deltaTime)
    {
        const Vec3 way = goal - _position;
        const float distance = way.Length(), step = speed * deltaTime;
        // So close counts as there, which also keeps the division below away from a distance of
        // zero.
        if (distance < 0.01f)
            return true;
        // Never overshoots: at distance 1 a step of 0.25 covers a quarter of the way, and a step
        // of 1.5 lands exactly on the goal and returns true.
        _position = step < distance ? _position + way * (step / distance) : goal;
        return step >= distance;
    }

    // The target may be null here if it was destroyed during the flight.
    void ProjectileMove::Hit() { _skillAction.OnHitTime(_impactIter, _target, false, {}, true); }

    void ProjectileMove::End()
    {
        // Marked as done before the cast is told, so an update set off by that report would no
        // longer move it.
        _isDone = true;
        _skillAction.OnProjectileEnd(_ownerSfx);
    }

}
