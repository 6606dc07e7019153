/*
 * Carries out the movement of a cast and its special operation. UpdateDrag picks a dash of the
 * caster, a pull of the hit actors or a teleport; each waits for CanStartDrag, and the drag state
 * then keeps it from starting twice. Dash and pull work out every position from a recorded start
 * and the elapsed time, so errors don't add up over the updates. A pull also needs
 * GatherDragActors to have run, since its lists of positions share their indexes with the hit
 * actors.
 */
#include "Logic/Battle/Skill/SkillAction.h"

#include "DB/SkillDef.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <algorithm>

namespace GameLogicInternal {

    void SkillAction::UpdateDrag(float deltaTime)
    {
        switch (_skillDef->drag) {
        case SkillDragType::None: return;
        case SkillDragType::Dash: return UpdateDrag_Dash(deltaTime);
        case SkillDragType::Full: return UpdateDrag_Full(deltaTime);
        case SkillDragType::TeleportBehind: return UpdateDrag_TeleportBehind();
        }
    }

    // The movement begins after the impact that says so.
    bool SkillAction::CanStartDrag() const
    {
        // The counter is already past the impact, so after the third one the flag is read at index
        // 2.
        return _dragState == DragState::None && _target && _impactTimePassedCnt > 0
            && HasImpactFlag(_impactTimePassedCnt - 1, CastImpactFlags::Drag);
    }

    // The caster runs at its target and stops before it. It follows one that moves.
    void SkillAction::UpdateDrag_Dash(float deltaTime)
    {
        if (CanStartDrag()) {
            if (_visDef->dragSpeed <= 0)
                return;
            _origActorPos = _caster->_position;
            const float distance = (_target->_position - _origActorPos).Length();
            const float space = _target->GetRadius() + _caster->GetRadius() + _simul.settings.dragSkillSpacing;
            _dragTotalTimeMax = distance / _visDef->dragSpeed;
            // The dash is cut short by time: with distance 10, space 2 and speed 20 the full way
            // takes 0.5 and the wanted part 0.4, so it ends at 0.8 of the way. A caster already
            // within the space gets 0 and stays put.
            _dragTotalTimeWant = std::max(0.0f, distance - space) / _visDef->dragSpeed;
            _dragElapsedTime = 0;
            _dragState = DragState::Run;
            return;
        }
        if (_dragState != DragState::Run)
            return;
        // A zero total, from a caster standing on its target, would be a divisor below. A lost
        // target ends the dash where it is.
        if (!_target || _dragTotalTimeMax == 0) {
            _dragState = DragState::End;
            return;
        }
        _dragElapsedTime = std::min(_dragElapsedTime + deltaTime, _dragTotalTimeWant);
        // Taken anew from the fixed start to where the target is now, which bends the path after a
        // moving target.
        const Vec3 way = _target->_position - _origActorPos;
        const float heading = MathUtil::NormalizeHeadingInDegree(MathUtil::GetHeading360FromVector(way));
        _caster->SlidingPosition(_origActorPos + way * (_dragElapsedTime / _dragTotalTimeMax), heading);
        // The equality is exact, because std::min hands back the wanted time itself once it is
        // reached.
        if (_dragElapsedTime == _dragTotalTimeWant)
            _dragState = DragState::End;
    }

    static bool CanBePulled(const Actor& actor)
    {
        return !actor._moveCtx.CNBTUntilReachGoal && actor._mover && !dynamic_cast<const RotationMover*>(actor._mover.get());
    }

    // Who is pulled is known from the start of the cast.
    void SkillAction::GatherDragActors()
    {
        // One start position is added per hit actor, zero for one who stays, so both lists keep
        // the same indexes.
        GatherHitActors(_target, false, {});
        for (const Actor* actor : _hitActors) {
            const bool isLucky = _skillDef->buffRate == 10000 || BattleRandom::GetInt(10000) < _skillDef->buffRate;
            // Drawn even for an actor that failed the first roll. A rate of 10000 skips that first
            // roll, so the number of random draws depends on the skill's rate.
            const bool resists = BattleRandom::GetInt(10000) < ComputeCCResistForTarget(*actor, _skillLv);
            _hitActorsOrigPos.push_back(isLucky && !resists && CanBePulled(*actor) ? actor->_position : Vec3{});
        }
    }

    // Everybody whom the skill reaches is hauled to the caster, at one speed.
    void SkillAction::UpdateDrag_Full(float deltaTime)
    {
        if (CanStartDrag()) {
            if (_visDef->dragSpeed <= 0)
                return;
            _hitActorsFullPos.clear();
            // The end points are fixed here; a caster that moves later doesn't shift them.
            for (size_t i = 0; i < _hitActors.size(); i++)
                _hitActorsFullPos.push_back(IsPulled(i) ? GetPullEnd(*_hitActors[i], _hitActorsOrigPos[i]) : Vec3{});
            _dragElapsedTime = 0;
            _dragState = DragState::Run;
            return;
        }
        if (_dragState != DragState::Run)
            return;
        _dragElapsedTime += deltaTime;
        bool hasArrived = true;
        for (size_t i = 0; i < _hitActorsFullPos.size() && i < _hitActors.size(); i++) {
            // Asked again on each update: an actor that can no longer be pulled is left where it
            // is and doesn't hold up the end of the drag.
            if (!IsPulled(i) || !CanBePulled(*_hitActors[i]))
                continue;
            Actor& actor = *_hitActors[i];
            actor.StopMove(false);
            const float distance = (_caster->_position - _hitActorsOrigPos[i]).Length();
            if (distance == 0)
                continue;
            // Measured on the whole distance to the caster, although the actor stops short of it:
            // at speed 10 and distance 5 it arrives after 0.5, whatever space is kept. Those
            // farther away arrive later.
            const float t = std::min(_visDef->dragSpeed * _dragElapsedTime / distance, 1.0f);
            actor.SlidingPosition(Lerp(_hitActorsOrigPos[i], _hitActorsFullPos[i], t), actor._heading);
            hasArrived &= t == 1;
        }
        if (hasArrived)
            _dragState = DragState::End;
    }

    // An emptied slot counts as not pulled, and so does a zero start position.
    bool SkillAction::IsPulled(size_t hitIdx) const { return _hitActors[hitIdx] && _hitActorsOrigPos[hitIdx] != Vec3{}; }

    Vec3 SkillAction::GetPullEnd(const Actor& actor, Vec3 start) const
    {
        const Vec3 way = _caster->_position - start;
        // With a caster radius of 1, an actor radius of 0.5 and a spacing of 0.5 the space is 2.5:
        // from 10 away the actor travels 7.5, from 2 away it doesn't move.
        const float space = _caster->GetRadius() + 2 * actor.GetRadius() + _simul.settings.dragSkillSpacing;
        return start + way.Normalized() * std::max(0.0f, way.Length() - space);
    }

    Vec3 SkillAction::CalcPositionForTeleportFrontOrBehind(bool front) const
    {
        // Radii of 1 for the target and 0.5 for the caster give 1.7.
        const float distance = _target->GetRadius() * 1.2f + _caster->GetRadius();
        const Vec3 forward = MathUtil::GetHeadingVector(_target->_heading * MathUtil::RadianPerDegree);
        return _target->_position + forward * (front ? distance : -distance);
    }

    // Tries the same two places as the teleport itself. The target must not be null.
    bool SkillAction::CanTeleport() const
    {
        return _simul.IsPositionInBattleArea(CalcPositionForTeleportFrontOrBehind(false))
            || _simul.IsPositionInBattleArea(CalcPositionForTeleportFrontOrBehind(true));
    }

    // Behind the target, or before it when there is no room.
    void SkillAction::UpdateDrag_TeleportBehind()
    {
        if (!CanStartDrag())
            return;
        // Set before a place is found, so when neither lies in the battle area the caster stays
        // and no later update tries again.
        _dragState = DragState::End;
        const Vec3 fromTarget = _caster->_position - _target->_position;
        for (const bool front : {false, true}) {
            const Vec3 place = CalcPositionForTeleportFrontOrBehind(front);
            if (!_simul.IsPositionInBattleArea(place))
                continue;
            // A caster that came from the front looks back at its target either way: along its old
            // direction from behind, against it from before.
            const float heading = MathUtil::GetHeading360FromVector(front ? -fromTarget : fromTarget);
            return _caster->SetPosition(place, MathUtil::NormalizeHeadingInDegree(heading));
        }
    }

    // The one special operation calls two helpers to the caster's side.
    void SkillAction::DoSpecialOp()
    {
        if (SkillSpecialOp(_skillDef->specialOp) != SkillSpecialOp::Op1)
            return;
        std::vector<int> params;
        try {
            params = QvUtil::JsonToObj<std::vector<int>>(_skillDef->specialOpParamJson);
        } catch (const std::exception& e) {
            // Params stay empty after a failed parse, so the size check below stops the operation.
            QvDebug::Error(e.what());
        }
        if (params.size() < 5)
            return QvDebug::Error("specialOpParamJson needs five numbers. skillId: " + std::to_string(_skillDef->id));

        // The first two numbers go to one helper each, the next three to both; a sixth replaces
        // the timeout of 5 seconds.
        const int timeoutSec = params.size() > 5 ? params[5] : 5;
        const bool isAlly = _caster->_teamType == TeamType::Ally;
        const char* const beacons[] = {isAlly ? "MainSpawn1" : "ESpawn1", isAlly ? "MainSpawn2" : "ESpawn2"};
        for (int i : {0, 1})
            _simul.SpawnNpcActor(*_caster, {TS::LocationType::Beacon, beacons[i]}, nullptr,
                {params[size_t(i)], params[2], params[3], params[4], timeoutSec}, "Spawn", [](Actor& arrived) {
                    // The owner is found through the arrival and nothing is captured, so the
                    // callback doesn't depend on this cast, which is pooled and may be reused.
                    Actor* const owner = arrived._ownerActor;
                    if (owner && owner->IsAlive())
                        owner->TryDirectCastPassiveSkillsByEventCondition(SkillEventConditionType::Summon, &arrived);
                });
    }

}
