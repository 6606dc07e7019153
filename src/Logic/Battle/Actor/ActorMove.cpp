/*
 * Carries an actor's movement from order to arrival. An order fills _moveCtx with a goal that
 * waits; TryStartMove hands it to the mover, and OnMoveComplete later ends it or, when a callback
 * still waits for the arrival, leaves it ready for another try. Stopping goes through StopMove_,
 * which settles the goal before it halts the mover, so a new order stops first and writes its goal
 * afterwards. The rest places actors directly and cuts their pointers to actors that leave.
 */
#include "DB/CharacterDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/BattleCommands.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Common/GameConst.h"

// ---- Where it is to go ----

bool ActorMoveCtx::HasNew() const
{
    QvDebug::Assert(!_hasNew || goalType != MoveGoalType::None, "A goal that waits must have a type.");
    return _hasNew;
}

void ActorMoveCtx::SetGoalPos(Vec3 pos, float heading, const std::string& name, ActorCallback whenArrived)
{
    // goalActor and the flags are not written here. Callers clear the context first, or an actor
    // from an earlier goal would still match in ClearTarget and StopFollowing.
    goalType = MoveGoalType::Position;
    goalPos = pos;
    goalHeading = heading;
    goalName = name;
    onArrived = std::move(whenArrived);
    _hasNew = true;
}

void ActorMoveCtx::SetGoalActor(GameLogicInternal::Actor* actor, int skillId, const std::string& name, ActorCallback whenArrived)
{
    goalType = MoveGoalType::Actor;
    goalActor = actor;
    withSkillId = skillId;
    goalName = name;
    onArrived = std::move(whenArrived);
    _hasNew = true;
}

// Place, name and retry time are left as they are.
void ActorMoveCtx::Clear()
{
    // The callback is dropped without being called, so whoever still needs it must copy it first,
    // as TryStartMove and OnMoveComplete do.
    goalActor = nullptr;
    goalType = MoveGoalType::None;
    onArrived = {};
    noCollision = _hasNew = byTacticalPause = byUserClick = CNBTUntilReachGoal = false;
    goalHeading = -1;
    withSkillId = 0;
}

namespace GameLogicInternal {

    // ---- Orders ----

    void Actor::GiveCommand(const Cmd& cmd)
    {
        if (!IsAlive())
            return;
        if (cmd.cmdType == CmdType::SetMovePos) {
            // The cast relies on cmdType matching the real struct. A goal actor whose id is no
            // longer found changes nothing, and the earlier goal stays.
            const auto& move = static_cast<const CmdSetMovePos&>(cmd);
            if (move.goalType == MoveGoalType::Position)
                SetMoveGoalPos(move.goalPos, -1, false, {}, {}, move.byTacticalPause, move.byUserClick);
            else if (Actor* const goal = _simul.FindActor(move.goalActor))
                SetMoveGoalActor(*goal, false, {}, move.byUserClick);
        } else if (cmd.cmdType == CmdType::SetAttackTarget) {
            const auto& attack = static_cast<const CmdSetAttackTarget&>(cmd);
            if (Actor* const target = _simul.FindActor(attack.targetId))
                SetAttackTarget(target, attack.stopMoveFirst, attack.byUserInput);
        }
    }

    void Actor::SetAttackTarget(IActor* newTarget, bool stopMove, bool byUserInput)
    {
        QvDebug::Assert(_actorState != ActorState::Dead, "A dead actor attacks nobody.");
        // Ends the rest that OnMoveComplete imposes after a failed move, so that a new order takes
        // effect without that wait.
        _forceIdleTimer = 0;
        const bool isRunningIn = _moveCtx.CNBTUntilReachGoal;
        Actor* const target = static_cast<Actor*>(newTarget);
        // Stores the new target and compares it with the old one in one step. Ordering the same
        // target again is no change and does not interrupt the running skill.
        const bool isAnother = std::exchange(_currTarget, target) != target;
        if (target && isAnother && byUserInput && _actorState == ActorState::Attack && _currSkillAction)
            _currSkillAction->Stop();

        // A walk that already leads to the new target goes on. SetMoveGoalActor depends on this:
        // it sets its goal first and then calls here with stopMove, which would otherwise cancel
        // the walk just begun.
        const bool leadsThere = _moveCtx.goalType == MoveGoalType::Actor && _moveCtx.goalActor == target;
        if (stopMove && _actorState == ActorState::Move && !isRunningIn && _moveCtx.goalType != MoveGoalType::None
            && !leadsThere) {
            StopMove_(true, false);
            ChangeActorState(ActorState::Idle);
        }
    }

    void Actor::ClearTarget()
    {
        const Actor* const target = std::exchange(_currTarget, nullptr);
        // The test for a null target comes first because goalActor is null for a walk to a
        // position, and two nulls would otherwise match and stop that walk.
        if (target && _actorState == ActorState::Move && _moveCtx.goalActor == target) {
            StopMove_(true, false);
            ChangeActorState(ActorState::Idle);
        }
    }

    void Actor::SetMoveGoalPos(Vec3 pos, float goalHeading, bool noActorCollision, ActorCallback onArrived,
        const std::string& goalName, bool byTacticalPause, bool byUserClick)
    {
        // Has to come first: it clears the whole context, including the collision and click flags
        // that are written below.
        StopMove_(true, true);
        _forceIdleTimer = 0;
        _moveCtx.noCollision = noActorCollision;
        _moveCtx.SetGoalPos(pos, goalHeading, goalName, std::move(onArrived));
        _moveCtx.byTacticalPause = byTacticalPause;
        _moveCtx.byUserClick = byUserClick;

        // Whoever comes from outside the fight, or leaves it, runs through everybody.
        const bool isInCombat = _simul.GetState() == BattleState::Combat && !_simul.HasHoldOrAISupressed();
        // Both ends of the way count. In combat without a hold, a walk from inside to inside keeps
        // the flags as passed; during a hold the same walk sets CNBTUntilReachGoal but still
        // respects noActorCollision; with one end outside, both flags are set.
        const bool isOutside = !_simul.IsPositionInBattleArea(_position) || !_simul.IsPositionInBattleArea(pos);
        if (!isInCombat || isOutside)
            _moveCtx.CNBTUntilReachGoal = true;
        if (isOutside)
            _moveCtx.noCollision = true;
        // The mover was stopped above, so an actor in the Move state must set off again at once or
        // become idle. In other states the goal just waits in _moveCtx.
        if (_actorState == ActorState::Move && !TryStartMove())
            ChangeActorState(ActorState::Idle);
    }

    void Actor::SetMoveGoalActor(Actor& actor, bool noActorCollision, ActorCallback onArrived, bool byUserClick)
    {
        StopMove_(true, true);
        _moveCtx.noCollision = noActorCollision;
        _moveCtx.SetGoalActor(&actor, 0, actor._charDef->nameKey, std::move(onArrived));
        _moveCtx.byUserClick = byUserClick;
        if (_actorState == ActorState::Move && !TryStartMove())
            ChangeActorState(ActorState::Idle);
        // An ally sent to an enemy also takes it as its target. This comes after the goal is set,
        // so that SetAttackTarget sees that the walk leads there.
        if (_teamType == TeamType::Ally && actor._teamType == TeamType::Enemy)
            SetAttackTarget(&actor, true, false);
    }

    // ---- Going there ----

    static void TellArrival(Actor& actor, const ActorCallback& onArrived, const std::string& goalName)
    {
        // Without a callback the event is not raised either. With one, the callback runs before
        // the event.
        if (!onArrived)
            return;
        onArrived(actor);
        actor._simul.Raise(GMActorReachGoal{.actor = &actor, .goalName = goalName});
    }

    // True when the actor sets off. Who is there already, or has only to turn, has arrived.
    bool Actor::TryStartMove()
    {
        QvDebug::Assert(_moveCtx.HasNew(), "There is no goal that waits.");
        QvDebug::Assert(
            _actorState == ActorState::Idle || _actorState == ActorState::Move, "Only idle and moving actors can set off.");
        if (!_moveCtx.HasNew() || !_mover)
            return false;
        // A copy, because StopMove_ below empties _moveCtx while the callback and the name are
        // still needed, and the callback itself may set a new goal.
        const ActorMoveCtx goal = _moveCtx;
        constexpr float space = GameConst::ActorToActorStoppingSpace;
        const bool isActor = goal.goalType == MoveGoalType::Actor;
        bool onlyHeading = false;
        const bool needsMove = isActor ? _mover->NeedMove(*goal.goalActor, space, onlyHeading)
                                       : _mover->NeedMove(goal.goalPos, goal.goalHeading, onlyHeading);
        if (!needsMove || onlyHeading) {
            // Goal and state are settled before anybody is told, so the callback finds an actor
            // without a goal and can give it the next order.
            StopMove_(true, false);
            if (_actorState == ActorState::Move)
                ChangeActorState(ActorState::Idle);
            TellArrival(*this, goal.onArrived, goal.goalName);
            return false;
        }
        const bool hasStarted = isActor ? _mover->StartMove(*goal.goalActor, space, false)
                                        : _mover->StartMove(goal.goalPos, goal.goalHeading, goal.noCollision, false);
        // The goal has not been marked as handled yet, so after a failed start it still waits.
        if (!hasStarted)
            return false;
        // The goal's data stay in _moveCtx during the walk: ClearTarget, StopFollowing and
        // OnMoveComplete still read them.
        _moveCtx.MarkAsHandled(true);
        ChangeActorState(ActorState::Move);
        return true;
    }

    // The mover has stopped: at its goal, or because no way led on.
    void Actor::OnMoveComplete(Actor* goalActor, bool goalReached)
    {
        constexpr float restAfterFailure = 0.2f, timeToRetry = 0.5f;
        // Taken before ClearMoveGoal, which empties the callback and resets the click flags.
        const ActorCallback onArrived = _moveCtx.onArrived;
        const std::string goalName = _moveCtx.goalName;
        const bool byUserClick = _moveCtx.byUserClick && !_moveCtx.byTacticalPause;
        if (goalReached && _moveCtx.goalType != MoveGoalType::None)
            ClearMoveGoal();
        if (_actorState != ActorState::Move)
            QvDebug::Assert(false,
                Format("[{0}] OnMoveComplete() ActorState must be the 'Move' not '{1}'", _debugName, EnumName(_actorState)));
        // Read before the state change and written back after it, so the skill id carries over
        // from moving to idling whatever the change does to these fields.
        const int skillId = _moveForSkill;
        ChangeActorState(ActorState::Idle);
        _idleForSkill = skillId;

        bool isUnreachable = false;
        if (goalReached) {
            TellArrival(*this, onArrived, goalName);
            if (_AI)
                _AI->ClearUnreachableActors();
        } else {
            // Somebody still waits for the arrival, so the failed goal is opened again instead of
            // being given up.
            if (_moveCtx.onArrived)
                _moveCtx.MarkAsHandled(false);
            if (_AI)
                _AI->ResetAggro();
            const float idleTime = _simul.cheats.idleTimeOnPathFailed;
            _forceIdleTimer = idleTime > 0 ? idleTime : restAfterFailure;
            _moveCtx.retryTimer = timeToRetry;
            // Only an actor that is both the goal and the current target counts as unreachable;
            // failing to reach a place or a bystander does not.
            isUnreachable = _moveCtx.goalType == MoveGoalType::Actor && goalActor && goalActor == _currTarget;
        }
        // Must precede ClearTarget, which sets _currTarget to null.
        if (isUnreachable && _AI)
            _AI->AddUnreachableActor(*_currTarget);
        // A walk that the user clicked outside a tactical pause drops the target whether it
        // succeeded or not, so the actor does not turn back to its old opponent.
        if (byUserClick || isUnreachable)
            ClearTarget();
    }

    void Actor::StopMove_(bool forceClearGoal, bool isForNextMove)
    {
        // Unless the clearing is forced, a goal with a callback survives the stop and is opened
        // again, so the walk can be resumed. UseSkillForCutScene stops an actor this way.
        if (_moveCtx.onArrived && !forceClearGoal)
            _moveCtx.MarkAsHandled(false);
        else
            ClearMoveGoal();
        if (_mover)
            _mover->StopMove(isForNextMove);
    }

    // There is nothing to reach any more; the body that it walks to may soon be somebody else's.
    void Actor::StopFollowing(const Actor& leaver)
    {
        // The mover is asked as well as _moveCtx, since it may be walking to the leaver while the
        // context names no such goal. Either match is enough to stop.
        const bool isUnderWay = _mover && _actorState == ActorState::Move && _mover->GetGoalActor() == &leaver;
        if (!isUnderWay && _moveCtx.goalActor != &leaver)
            return;
        StopMove_(true, true);
        if (_actorState == ActorState::Move)
            ChangeActorState(ActorState::Idle);
    }

    // Who has run in takes part from now on.
    void Actor::ClearMoveGoal()
    {
        // The flag is switched off before the passive skills are exchanged, so a nested call does
        // not repeat the exchange. For a dead actor it is merely reset. Clear would wipe the flag
        // too and therefore comes last.
        if (std::exchange(_moveCtx.CNBTUntilReachGoal, false) && _actorState != ActorState::Dead) {
            ClearCNBTFlag(CNBTFlags::UntilReachGoal, CNBTTeamFlags::None);
            if (_simul.GetState() == BattleState::Combat)
                _simul.ExchangePassiveSkills(false, this);
        }
        _moveCtx.Clear();
    }

    // ---- Being put somewhere ----

    void Actor::SetPosition(TS::LocationType locType, const std::string& locName)
    {
        if (locType == TS::LocationType::Actor) {
            // The actor lands on the same spot with a random heading. An unknown name leaves it
            // where it is, with its move untouched.
            if (const Actor* const actor = _simul.FindActorByName(locName))
                SetPosition(actor->_position, BattleRandom::GetFloat(0, 359));
        } else if (locType == TS::LocationType::Beacon) {
            if (const Beacon* const beacon = _simul.FindBeacon(locName)) {
                const BeaconPos place = beacon->GetBeaconPos();
                SetPosition(place.pos, place.heading);
            }
        }
    }

    void Actor::SetPosition(Vec3 pos, float heading)
    {
        // A waiting goal is dropped here and its callback is not called.
        StopMove_(true, false);
        // The previous place is set too, so the jump does not look like a distance travelled.
        // SlidingPosition leaves the previous values alone and does not stop the move.
        _position = _prevPosition = pos;
        _heading = _prevHeading = heading;
    }

    void Actor::SlidingPosition(Vec3 pos, float heading)
    {
        _position = pos;
        _heading = heading;
    }

    void Actor::CopyLocationFromBoundActor()
    {
        // _boundActor must not be null here. The previous values are copied too, so both actors
        // show the same motion.
        _position = _boundActor->_position;
        _prevPosition = _boundActor->_prevPosition;
        _heading = _boundActor->_heading;
        _prevHeading = _boundActor->_prevHeading;
    }

    // Only navRadius changes; GetRadius goes on returning the character's own radius while
    // collision is off.
    void Actor::EnableCollision(bool enable) { navRadius = enable ? _charDef->radius : 0; }
    float Actor::GetRadius() const { return _charDef->radius; }

    // ---- The run to the next room ----

    void Actor::SetActorSpeedyOnRoomMoving(float adjustRate)
    {
        _roomMoveSpeedyRate = adjustRate;
        // The run speed scales straight with the rate, the animation between normal and full run
        // speed: with a roomMoveRunAnimSpeed of 2, a rate of 0.5 halves the run speed and plays at
        // 1.5.
        moveSpeed.live = _simul.settings.roomMoveRunSpeed * adjustRate;
        if (_proxy)
            _proxy->SetPlaybackSpeed(Lerp(1.0f, _simul.settings.roomMoveRunAnimSpeed, adjustRate));
        _moveCtx.retryTimer = 0;
    }

    // Clear keeps goalPos, so this still measures to the last place set after the goal itself is
    // gone.
    float Actor::GetExactDistanceToGoalPosOnRoomMoving() const { return (_moveCtx.goalPos - _position).Length(); }

    // ---- Forgetting others ----

    void Actor::ForgetTargets()
    {
        // The actions go first, while the targets they were cast with are still set.
        RemoveSkillActions();
        _currTarget = _savedChangeTarget = nullptr;
        _targetHold.Clear();
    }

    void Actor::RemoveActorReferencing()
    {
        ForgetTargets();
        _boundActor = _ownerActor = nullptr;
    }

    void Actor::RemoveActorReferencing(const Actor& leaver)
    {
        for (Actor** actor : {&_boundActor, &_ownerActor})
            if (*actor == &leaver)
                *actor = nullptr;
    }

    void Actor::ForgetTarget(const Actor& target)
    {
        // ClearTarget is used instead of a plain null so that a walk towards the target ends as
        // well.
        if (_currTarget == &target)
            ClearTarget();
        for (Actor** actor : {&_targetHold.target, &_savedChangeTarget})
            if (*actor == &target)
                *actor = nullptr;
        if (_AI)
            _AI->RemoveActorReferencing(target);
        if (_currSkillAction)
            _currSkillAction->RemoveActorReferencing(target);
        // Actions set aside by StopCurrSkillAction are still at work and may hold the target too.
        for (SkillAction* action : _projectiledSkillActions)
            action->RemoveActorReferencing(target);
    }

}
