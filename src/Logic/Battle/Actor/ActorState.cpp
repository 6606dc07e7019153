/*
 * Carries one actor through a simulation step and moves it from state to state. OnSimUpdate works
 * in a fixed order: timers, decay, regeneration, passives, the handler of the present state,
 * running casts, status effects and last the AI. Transitions go through ChangeActorState, which
 * leaves the old state, does the entry work of the new one and then tells the view and the AI. A
 * cast sits in _currSkillAction while it binds the actor and moves to _projectiledSkillActions
 * when just its projectiles remain. Idling is reported late, so OnSimPostUpdate has to follow
 * OnSimUpdate. The closing part decides who may target the actor.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/ArrayUtil.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "Logic/Battle/Skill/StatusEffect.h"
#include "Logic/GameCommon.h"

#include <algorithm>

namespace GameLogicInternal {

    // ---- The target that a skill has chosen ----

    void TargetHoldInfo::AssginNew(Actor* newTarget, const SkillDef* newSkillDef, bool newIsNormalAttack, float now)
    {
        *this = {newTarget, newSkillDef, newIsNormalAttack, now};
    }

    void TargetHoldInfo::OnUpdate(float now)
    {
        // Runs out strictly after TIMEOUT seconds since AssginNew. Without a target there is
        // nothing to let go.
        if (target && now - startTime > TIMEOUT)
            Clear();
    }

    // ---- One step ----

    void Actor::OnSimUpdate(float deltaTime, bool playTimeUpdated)
    {
        // Goes by the clock of the simulator, the same one that startTime is compared with, and
        // not by the step length.
        _targetHold.OnUpdate(_simul.GetTime());
        // The global cooldown waits while play time stands still; the state cooldown and the state
        // timer below run on regardless.
        if (playTimeUpdated)
            BattleUtil::CountDown(_globalCoolDown, deltaTime);
        BattleUtil::CountDown(_stateCoolDown, deltaTime);
        if (!_moveCtx.CNBTUntilReachGoal)    // who runs in does not age
            _localTime += deltaTime;
        _stateTimer += deltaTime;
        // What decays gets no regeneration, state handler, status effects or AI any more. It just
        // waits for its delay and its remaining casts.
        if (_isDecaying)
            return UpdateDecaying(deltaTime);
        // Decay sets _isDecaying, so from the next step on the return above keeps this from
        // starting again. The rest of the present step still runs.
        if (_summonLifeType == SummonLifeType::DecayOnTimeout && _ttl < _localTime) {
            ShowSpawnEffect("Spawn");
            Decay(0.3f);
        }

        // A hold or a suppressed AI pauses regeneration, skill cooldowns and status effects, but
        // the state handlers and the casts go on.
        const bool isCombatRunning = _simul.GetState() == BattleState::Combat && !_simul.HasHoldOrAISupressed();
        if (isCombatRunning && _simul.IsEachSecond()) {
            RestoreHPPerSecond();
            RestoreMPPerSecond();
        }
        if (_boundActor)
            CopyLocationFromBoundActor();
        if (isCombatRunning)
            _skillCoolManager->OnSimUpdate(deltaTime);
        if (_AI)
            _AI->OnActorStateUpdate(_actorState);
        CastActionlessPassive();

        // Stands ahead of the switch because it may end the attack. The switch then reads the new
        // state, and an actor that became idle can act within the same step.
        if (_actorState == ActorState::Attack)
            UpdateState_Attack();
        switch (_actorState) {
        case ActorState::Idle: UpdateState_Idle(deltaTime); break;
        case ActorState::Move: UpdateState_Move(deltaTime); break;
        case ActorState::Dead: UpdateState_Dead(); break;
        case ActorState::SpecialAction: UpdateState_SpecialAction(); break;
        default: break;
        }
        // Follows the state handlers, so that a cast begun by one of them advances in this step
        // already.
        UpdateActions(deltaTime);
        if (isCombatRunning) {
            UpdateStatusEffects(deltaTime);
            // An effect may have killed its holder, and the AI must not think for it then.
            if (!IsAlive())
                return;
        }
        if (_simul.battleCtx->supressAI || !_AI || _actorState == ActorState::Dead)
            return;
        // Outside combat a SummonAI still thinks, while other kinds of AI rest.
        if (_simul.GetState() == BattleState::Combat || dynamic_cast<SummonAI*>(_AI.get()))
            _AI->OnSimUpdate();
    }

    // The view hears of idling only now, so that an actor who has found something else to do within the step never looks idle.
    void Actor::OnSimPostUpdate()
    {
        constexpr float settleTime = 0.3f;
        // Taking the flag reports each idling once. ChangeActorState clears it on the way into
        // another state, so it survives to this point just for those who are still idle.
        if (!std::exchange(_hasDeferredIdleState, false))
            return;
        if (_proxy)
            _proxy->OnChangeActionState(ActorState::Idle, 0);
        // UpdateState_Attack returns early until this has run down, so an attack begun right
        // afterwards is not broken off for a new move or a reserved skill during the first 0.3
        // seconds.
        _stateCoolDown = settleTime;
    }

    // Skills without a motion of their own come in between whatever the actor does.
    void Actor::CastActionlessPassive()
    {
        // Idle is left out as well as the disabled states: the passive comes in beside an attack
        // or a walk.
        const bool isBusy = _actorState == ActorState::Attack || _actorState == ActorState::Move;
        if (_isDecaying || !_enabled || !_battleEnabled || !_AI || !isBusy)
            return;
        Actor* target = nullptr;
        bool doSkillFocus = false;
        const SkillDef* const skillDef = _AI->TrySelectSkill(AISkillSelectType::OnlyActionlessPassiveSkill, target, doSkillFocus);
        // A skill that is already being cast is not cast a second time on top of itself.
        if (!skillDef || (_currSkillAction && &_currSkillAction->GetSkillDef() == skillDef))
            return;
        // This action lives for the length of the call. It never enters _currSkillAction, so the
        // running motion and the actor's state stay as they are, and it must be given back here.
        SkillAction& action = _simul.AcquireSkillActionObj();
        action.Init({.caster = this, .target = target, .skillDef = skillDef, .skillLv = _lv0});
        action.CastDirect();
        _simul.ReleaseSkillActionObj(action);
    }

    // From the last to the first. One that deals damage may kill its holder, and then nothing of the actor is touched any more.
    void Actor::UpdateStatusEffects(float deltaTime)
    {
        // The flags and sums of the actor are made anew once after the loop and not for each
        // effect that ends.
        bool hasRemoved = false;
        // The size is read again each time because an update may shorten the list. If five effects
        // become two while index 4 runs, index 3 fails the second test and the loop ends instead
        // of reading past the end.
        for (size_t i = _statusEffects.size(); i-- > 0 && i < _statusEffects.size();) {
            // The copy keeps the effect alive while it runs, even if it is taken out of the list
            // meanwhile.
            const std::shared_ptr<StatusEffect> effect = _statusEffects[i];
            effect->OnSimUpdate(deltaTime);
            if (!IsAlive())
                return;
            // When erase finds nothing, somebody else has removed the effect already, and it must
            // not be announced twice.
            if (!effect->IsDestroyed() || std::erase(_statusEffects, effect) == 0)
                continue;
            OnRemoveStatusEffect(*effect);
            hasRemoved = true;
        }
        if (hasRemoved)
            OnAddOrRemoveStatusEffect();
    }

    void Actor::RestoreHPPerSecond()
    {
        // hpRes.live is kept at zero or more by its stat, so less than 1 means that there is
        // nothing to regain.
        if (_actorState == ActorState::Dead || HasCC(CCType::Shocked) || hpRes.live < 1 || hp >= maxHp)
            return;
        const int64_t prevHp = hp;
        // With 990 of 1000 HP and 25 to regain, HP becomes 1000 and the message carries 10, what
        // was really gained.
        hp = std::min(maxHp, hp + hpRes.live);
        _simul.Raise(GMActorHPChanged{.actor = this, .delta = hp - prevHp});
    }

    void Actor::RestoreMPPerSecond()
    {
        // mpRes is applied to the amount that the actor regains by itself, and the result is kept
        // from falling below zero. With a unit of ten-thousandths, 20 MP and a rate of -5000 leave
        // 10.
        const int amount = _actorState == ActorState::Dead ? 0 : mpRes.ApplyStat(_mpResSecOrig, true);
        if (amount < 1 || mp >= _maxMp)
            return;
        mp = std::min(_maxMp, mp + amount);
        _simul.Raise(GMActorMPChanged{.actor = this});
    }

    // ---- While it does something ----

    void Actor::UpdateState_Attack()
    {
        if (_stateCoolDown != 0)
            return;
        // A new order to move comes before any cast. If stopping empties _currSkillAction, the
        // last check of this method turns the actor idle at once.
        if (_currSkillAction && _moveCtx.HasNew()) {
            StopCurrSkillAction();
        } else if (_currSkillAction && (_currSkillAction->IsNormalAttack() || GameCommon::IsSkillTestTool())) {
            // Being reserved is not enough: the skill must be usable now, or the normal attack
            // would be given up for nothing. A running skill does not yield to a reserved one,
            // except in the skill test tool.
            const auto isReady = [&](const ActorActiveSkillStatus& slot) {
                return slot.isReserved && CanUseSkill(*slot.skillDef);
            };
            if (std::ranges::any_of(_activeSkillStatus, isReady))
                StopCurrSkillAction();
        }
        // The state is asked again because stopping the cast may have changed it.
        if (_actorState == ActorState::Attack && !_currSkillAction)
            ChangeActorState(ActorState::Idle);
    }

    void Actor::UpdateState_Move(float deltaTime)
    {
        if (_moveCtx.HasNew()) {
            TryStartMove();
            return;
        }
        const auto isReserved = [](const ActorActiveSkillStatus& slot) { return slot.isReserved; };
        // A walk towards a skill target, one that the user ordered and one with an arrival
        // callback are finished first. Any other walk lets a reserved skill in: the idle handler
        // is asked although the state is still Move.
        if (_moveForSkill == 0 && !_moveCtx.byUserClick && !_moveCtx.onArrived
            && std::ranges::any_of(_activeSkillStatus, isReserved))
            UpdateState_Idle(deltaTime);
    }

    // The body stays until it has fallen and its last projectiles have arrived.
    void Actor::UpdateState_Dead()
    {
        constexpr float longest = 4, afterwards = 0.5f;
        QvDebug::Assert(!_currSkillAction, "A dead actor must have no cast.");
        const float dying = _simul.settings.GetModelMetrics(_charDef->model).dyingLength;
        // A fall of 2 seconds keeps the body for 2.5 seconds, one of 6 seconds is cut at 4.
        // Projectiles still under way hold it longer than either.
        if (_projectiledSkillActions.empty() && _stateTimer > std::min(longest, dying + afterwards))
            _wantDestroy = true;
    }

    void Actor::UpdateState_SpecialAction()
    {
        // Without a model there is no motion to wait for, so the action ends with its first
        // update.
        const float length = _charDef->model.empty() ? 0 : _simul.settings.GetModelMetrics(_charDef->model).specialActionLength;
        // Leaving the state this way is also what makes ChangeActorState run the callback of
        // DoSpecialAction.
        if (_stateTimer >= length)
            ChangeActorState(ActorState::Idle);
    }

    void Actor::UpdateActions(float deltaTime)
    {
        for (size_t i = _projectiledSkillActions.size(); i-- > 0 && i < _projectiledSkillActions.size();) {
            SkillAction* const action = _projectiledSkillActions[i];
            action->OnSimUpdate(deltaTime);
            // The action goes back to the simulator just when this call took it from the list.
            // Otherwise it could be released twice.
            if (action->IsFinished() && std::erase(_projectiledSkillActions, action) > 0)
                _simul.ReleaseSkillActionObj(*action);
        }
        // The update may stop or replace the current cast, so the pointer is kept to compare with
        // afterwards. If the two differ, the old action is no longer handled here.
        SkillAction* const action = _currSkillAction;
        if (!action)
            return;
        action->OnSimUpdate(deltaTime);
        if (_currSkillAction == action) {
            // A cast that merely waits for its end no longer binds the actor. It joins the list
            // above and is updated there until it is finished.
            if (!action->IsFinished() && !action->IsWaitFinishing())
                return;
            _currSkillAction = nullptr;
            if (action->IsFinished())
                _simul.ReleaseSkillActionObj(*action);
            else
                _projectiledSkillActions.push_back(action);
        }
        if (_actorState != ActorState::Attack || _currSkillAction)
            return;
        ChangeActorState(ActorState::Idle);
        // Asking the idle handler right away lets the next skill follow without a step in between.
        // The state is checked because ChangeActorState may have refused the change.
        if (_actorState == ActorState::Idle)
            UpdateState_Idle(deltaTime);
    }

    // ---- Changing its state ----

    void Actor::ShowState(int specialActionIdx)
    {
        if (_proxy)
            _proxy->OnChangeActionState(_actorState, specialActionIdx);
    }

    void Actor::ChangeActorState(ActorState newState, const SkillDef* wantSkillDef, Actor* skillTarget, bool noti,
        int specialActionIdx, bool isNormalAttack, bool forceSkillFocus)
    {
        // EnterDead holds this lock, so nothing that it sets off can take the actor out of death
        // halfway.
        if (_supressActorStateChange)
            return;
        // A walk that began without notice is shown when Move is asked for again. This has to
        // precede the test for the same state, which would swallow the request. A request for
        // another state merely drops the mark.
        if (std::exchange(_moveNotiHasSupressed, false) && newState == ActorState::Move)
            return ShowState(specialActionIdx);
        // Asking for the present state changes nothing: the timer runs on and the entry work is
        // not repeated.
        if (newState == _actorState)
            return;
        const ActorState oldState = _actorState;
        if (_AI)
            _AI->OnActorStateExit(oldState);
        // _actorState must still hold the old state here, since LeaveState decides by it.
        LeaveState(newState);
        _actorState = newState;
        _stateTimer = 0;

        bool isSilent = !noti;
        // Cleared ahead of the switch, where EnterIdle alone sets it again. Any other state
        // therefore cancels an idling that the view has not heard of yet.
        _hasDeferredIdleState = false;
        switch (newState) {
        case ActorState::Idle:
            EnterIdle(oldState);
            isSilent = true;
            break;
        case ActorState::Attack:
            QvDebug::Assert(wantSkillDef, "An attack needs a skill.");
            if (wantSkillDef)
                EnterAttack(*wantSkillDef, skillTarget, isNormalAttack, forceSkillFocus);
            break;
        case ActorState::Move: _moveNotiHasSupressed = !noti; break;
        case ActorState::Dead: EnterDead(); break;
        case ActorState::Stun:
        case ActorState::Float:
        case ActorState::Sink:
        case ActorState::Motionless:
        case ActorState::NoWalkable: StopMove_(false, false); break;
        default: break;
        }
        // Comes after the entry work, so that the cast of an attack exists by the time the view
        // hears of it.
        if (!isSilent)
            ShowState(specialActionIdx);
        if (_AI)
            _AI->OnActorStateEnter(newState);
        // Last of all, because the callback may change the state again and needs a settled actor.
        // Emptying the slot first makes it run once and leaves room for a new one.
        if (oldState == ActorState::SpecialAction)
            if (const IActorCallback callback = std::exchange(_specialActionCb, {}))
                callback(*this);
    }

    void Actor::LeaveState(ActorState newState)
    {
        if (_actorState == ActorState::Idle) {
            _idleForSkill = 0;
        } else if (_actorState == ActorState::Move) {
            StopMove_(false, false);
            _moveForSkill = 0;
        } else if (_actorState == ActorState::Dead && !_isPooled) {
            // Of all actors, just a pooled one is expected to start again at Idle after it was
            // dead.
            QvDebug::Assert(newState != ActorState::Idle, _debugName + ": Invalid Transition. Dead -> Idle");
        }
    }

    // The view hears of it at the end of the step, when the actor has found nothing else to do.
    void Actor::EnterIdle(ActorState oldState)
    {
        // The life of such a summon ends between two doings. With a _ttl of 2 and 2.5 seconds
        // lived, it ends after an attack but not after a walk, which asks for a _ttl of 3 or more.
        // A negative _ttl ends it in neither case.
        const bool isOver =
            _ttl < _localTime && ((oldState == ActorState::Move && _ttl >= 3) || (oldState == ActorState::Attack && _ttl >= 0));
        if (_summonLifeType == SummonLifeType::GimmickStyle && isOver)
            Decay(0);
        _hasDeferredIdleState = true;
    }

    void Actor::EnterAttack(const SkillDef& skillDef, Actor* target, bool isNormalAttack, bool forceSkillFocus)
    {
        _targetHold.Clear();
        if (_AI)
            _AI->ClearUnreachableActors();
        // During a hold or with the AI suppressed these conditions may be broken without
        // complaint.
        const auto check = [&](bool holds, std::string_view problem) {
            if (!holds && !_simul.HasHoldOrAISupressed())
                QvDebug::Assert(false, Format("[{0}] ChangeActorState('Attack') - {1}", _debugName, problem));
        };
        check(target || BattleUtil::IsTargetlessSkill(skillDef), "'currTarget' is null.");
        check(isNormalAttack || _globalCoolDown == 0, "'globalCoolDown' must be zero.");
        for (ActorActiveSkillStatus& slot : _activeSkillStatus)
            if (slot.skillDef == &skillDef) {
                // Read ahead of SetStateCasting, so that the message goes by what the slot was
                // before the cast.
                const bool wasReserved = slot.isReserved;
                slot.SetStateCasting();
                if (wasReserved)
                    _simul.Raise(GMSkillReservationChanged{.actor = this, .skillIdx = slot.slotIdx});
            }
        // A skill aimed at the actor's own side does not replace its target, whatever its flags
        // say.
        if (target && Has(skillDef.flags, SkillFlags::KeepSkillTarget) && target->_teamType == BattleUtil::GetOppyTeam(_teamType))
            _currTarget = target;
        CreateSkillAction(skillDef, target, isNormalAttack, forceSkillFocus);

        // Done after the cast was created: the index moves on to the attack for next time. Normal
        // attacks leave the global cooldown alone, and the max keeps a longer one from being
        // shortened.
        if (isNormalAttack)
            AdvanceNormalAttack();
        else if (!BattleUtil::IsInstantPassiveSkill(skillDef))
            _globalCoolDown = std::max(_globalCoolDown, GlobalCool::value);
        if (GameCommon::IsSkillTestTool())
            _globalCoolDown = std::max(_globalCoolDown, GlobalCool::transCool);
    }

    void Actor::CreateSkillAction(const SkillDef& skillDef, Actor* target, bool isNormalAttack, bool forceSkillFocus)
    {
        // The old pointer is overwritten, so an earlier cast must have been stopped or handed on
        // before. UpdateActions gives the action back when it is finished.
        _currSkillAction = &_simul.AcquireSkillActionObj();
        _currSkillAction->Init({.caster = this,
            .target = target,
            .skillDef = &skillDef,
            .isNormalAttack = isNormalAttack,
            .forceSkillFocus = forceSkillFocus});
    }

    void Actor::AdvanceNormalAttack()
    {
        const std::vector<int>& attackIds = _charDef->attackIds;
        // With the ids 11, -1 and 13 and index 0, the entry -1 is passed over and index 2 is
        // taken. If no entry is allowed, the index comes round to where it was. An empty list
        // never reaches the modulo.
        for (size_t tries = 0; tries < attackIds.size(); tries++) {
            _currAttackSkillIdx = (_currAttackSkillIdx + 1) % int(attackIds.size());
            const int skillId = attackIds[size_t(_currAttackSkillIdx)];
            if (skillId != -1 && (!_AI || _AI->IsSkillAllowed(skillId)))
                return;
        }
    }

    void Actor::EnterDead()
    {
        _supressActorStateChange = true;
        SetCNBTFlag(CNBTFlags::ByDecay, CNBTTeamFlags::None);
        // Points into _statusEffects, so the revive info has to be made before the effects are
        // removed below. ReviveHP goes before ReviveImmortal.
        StatusEffect* reviving = GetStatusEffect(BuffType::ReviveHP);
        if (!reviving)
            reviving = GetStatusEffect(BuffType::ReviveImmortal);
        if (reviving || _slotIdx >= 0)
            CreateReviveInfo(reviving);
        // The effect is used up by this death, and the pointer must not be used after this.
        if (reviving)
            RemoveStatusEffect(reviving->GetSkillDef().id);

        _simul.RemoveActorReferencing(*this);
        RemoveAllStatusEffects(false);
        mp = 0;
        _simul.Raise(GMActorMPChanged{.actor = this});
        _simul.Raise(GMActorDied{.actor = this});
        if (_teamType == TeamType::Enemy && dropBoxInfo)
            _simul.DoFieldItemDrop(*this, *dropBoxInfo);
        if (_teamType == TeamType::Enemy && _actorNo > 0)
            _simul.OnBossDied(*this);
        CastSkillOnDied();
        // The lock opens after the skill cast on death, so that this cannot change the state
        // either.
        _supressActorStateChange = false;
    }

    void Actor::ChangeCastState(CastState castState, const SkillDef* skillDef)
    {
        if (_proxy)
            _proxy->OnChangeCastState(castState, skillDef);
    }

    void Actor::DoSpecialAction(int index, IActorCallback cb)
    {
        IActorCallback interrupted;
        if (_actorState == ActorState::SpecialAction) {
            // Set directly, because ChangeActorState would run the old callback before the new
            // action has begun, and would ignore a change from SpecialAction to itself.
            _actorState = ActorState::Idle;
            interrupted = std::move(_specialActionCb);
        } else if (_actorState == ActorState::Move) {
            StopMove(false);
            ChangeActorState(ActorState::Idle);
        }
        // An actor that attacks, is disabled or is dead refuses, and cb is neither kept nor
        // called.
        if (_actorState != ActorState::Idle)
            return;
        _specialActionCb = std::move(cb);
        // The change starts from Idle, so the callback stored just now is not run by it.
        ChangeActorState(ActorState::SpecialAction, nullptr, nullptr, true, index);
        if (interrupted)    // somebody waits for it
            interrupted(*this);
    }

    // ---- Taking part, and leaving ----

    void Actor::Decay(float delayTime)
    {
        RemoveSkillActions();
        SetCNBTFlag(CNBTFlags::ByDecay, CNBTTeamFlags::None);
        _simul.RemoveActorReferencing(*this);
        _isDecaying = true;
        _decayTimer = delayTime;
    }

    void Actor::UpdateDecaying(float deltaTime)
    {
        BattleUtil::CountDown(_decayTimer, deltaTime);
        UpdateActions(deltaTime);
        // The test for exactly zero counts on CountDown stopping there. Casts that are still under
        // way delay the removal.
        if (!_currSkillAction && _projectiledSkillActions.empty() && _decayTimer == 0)
            _wantDestroy = true;
    }

    void Actor::CancelCombat(BuffRemoveLevel buffRemoveLevel)
    {
        ClearTarget();
        StopCurrSkillAction();
        if (buffRemoveLevel == BuffRemoveLevel::OnlyDebuffs)
            RemoveBuffs(BuffRemoveType::DebuffsNonPassive);
        else if (buffRemoveLevel == BuffRemoveLevel::All)
            RemoveAllStatusEffects(false);
    }

    void Actor::EnableBattle(bool enable)
    {
        _battleEnabled = enable;
        // Switching on just sets the flag; the clearing up below belongs to switching off.
        if (enable)
            return;
        StopMove(false);
        StopCurrSkillAction();
        // The dead must stay dead, as Idle would bring them back.
        if (IsAlive())
            ChangeActorState(ActorState::Idle);
        // Both directions are cut: whom this actor aims at, and who aims at it.
        ForgetTargets();
        _simul.RemoveTargetFor(*this);
        if (_AI)
            _AI->ReserveSkill(nullptr, false, false, false);
    }

    // A zombie stays on the field without HP.
    void Actor::SetZombieMode(bool state)
    {
        // Setting the same mode again does nothing. This matters when the mode ends, because
        // leaving it kills the actor.
        if (std::exchange(_isZombie, state) == state)
            return;
        if (state)
            RemoveAllStatusEffects(true);
        else
            Kill();
    }

    void Actor::OnGameMsg(const GameMsg& msg)
    {
        if (_AI)
            _AI->OnGameMsg(msg);
    }

    // ---- Can it be targeted? ----

    void Actor::SetCNBTFlag(CNBTFlags flag, CNBTTeamFlags teamFilter)
    {
        const bool wasTargetable = _cnbtFlags == CNBTFlags{};
        _cnbtFlags = _cnbtFlags | flag;
        _cnbtTeamFilter = _cnbtTeamFilter | teamFilter;
        // Others are told to drop the actor when the first flag arrives; further flags on top do
        // not repeat it.
        if (wasTargetable)
            _simul.RemoveTargetFor(*this);
    }

    void Actor::ClearCNBTFlag(CNBTFlags flag, CNBTTeamFlags teamFlags)
    {
        _cnbtFlags = _cnbtFlags & ~flag;
        // When the last flag is gone the whole filter goes with it, whatever teamFlags names.
        // Otherwise a leftover would weigh on the next flag.
        _cnbtTeamFilter = _cnbtFlags == CNBTFlags{} ? CNBTTeamFlags::None : _cnbtTeamFilter & ~teamFlags;
    }

    void Actor::SetInitialCNBT()
    {
        // As long as this is set, OnSimUpdate does not add to _localTime, so the run-in costs no
        // life time.
        _moveCtx.CNBTUntilReachGoal = true;
        SetCNBTFlag(CNBTFlags::UntilReachGoal, CNBTTeamFlags::None);
    }

    // A filter that names one side only lets the other one through.
    bool Actor::CanTargetBy(TeamType casterTeamType) const
    {
        if (!IsAlive())
            return false;
        const bool refusesSelf = Has(_cnbtTeamFilter, CNBTTeamFlags::SelfMask),
                   refusesOppy = Has(_cnbtTeamFilter, CNBTTeamFlags::OppyMask);
        // With just OppyMask set, a caster of the same team passes here, and one of the other team
        // falls through to the flags, which refuse it. With both masks or neither, the flags alone
        // decide for everybody.
        if (refusesSelf != refusesOppy && refusesOppy == (casterTeamType == _teamType))
            return true;
        return _cnbtFlags == CNBTFlags{};
    }

}
