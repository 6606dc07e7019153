#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/ArrayUtil.h"
#include "Framework/Format.h"
#include "Framework/QvDebug.h"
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

static bool IsSkillTestTool() { return GameCommon::appType == AppType::SkillTestTool; }
static void CountDown(float& seconds, float deltaTime) { seconds = std::max(0.0f, seconds - deltaTime); }
static bool CanOnlyTurn(const Actor& actor) { return dynamic_cast<const RotationMover*>(actor._mover.get()); }

// ---- The target that a skill has chosen ----

void TargetHoldInfo::AssginNew(Actor* newTarget, const SkillDef* newSkillDef, bool newIsNormalAttack, float now)
{
    *this = {newTarget, newSkillDef, newIsNormalAttack, now};
}

void TargetHoldInfo::OnUpdate(float now)
{
    if (target && now - startTime > TIMEOUT)
        Clear();
}

// ---- One step ----

void Actor::OnSimUpdate(float deltaTime, bool playTimeUpdated)
{
    _targetHold.OnUpdate(_simul.GetTime());
    if (playTimeUpdated)
        CountDown(_globalCoolDown, deltaTime);
    CountDown(_stateCoolDown, deltaTime);
    if (!_moveCtx.CNBTUntilReachGoal)           // who runs in does not age
        _localTime += deltaTime;
    _stateTimer += deltaTime;
    if (_isDecaying)
        return UpdateDecaying_(deltaTime);
    if (_summonLifeType == SummonLifeType::DecayOnTimeout && _ttl < _localTime) {
        ShowSpawnEffect("Spawn");
        Decay(0.3f);
    }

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
    CastActionlessPassive_();

    if (_actorState == ActorState::Attack)
        UpdateState_Attack_();
    switch (_actorState) {
    case ActorState::Idle: UpdateState_Idle_(deltaTime); break;
    case ActorState::Move: UpdateState_Move_(deltaTime); break;
    case ActorState::Dead: UpdateState_Dead_(); break;
    case ActorState::SpecialAction: UpdateState_SpecialAction_(); break;
    default: break;
    }
    UpdateActions_(deltaTime);
    if (isCombatRunning) {
        UpdateStatusEffects_(deltaTime);
        if (!IsAlive())
            return;
    }
    if (_simul.battleCtx->supressAI || !_AI || _actorState == ActorState::Dead)
        return;
    if (_simul.GetState() == BattleState::Combat || dynamic_cast<SummonAI*>(_AI.get()))
        _AI->OnSimUpdate();
}

// Who was idle for a moment only never looks it.
void Actor::OnSimPostUpdate()
{
    constexpr float settleTime = 0.3f;
    if (!std::exchange(_hasDeferredIdleState, false))
        return;
    if (_proxy)
        _proxy->OnChangeActionState(ActorState::Idle, 0);
    _stateCoolDown = settleTime;
}

// Skills without a motion of their own come in between whatever the actor does.
void Actor::CastActionlessPassive_()
{
    const bool isBusy = _actorState == ActorState::Attack || _actorState == ActorState::Move;
    if (_isDecaying || !_enabled || !_battleEnabled || !_AI || !isBusy)
        return;
    Actor* target = nullptr;
    bool doSkillFocus = false;
    const SkillDef* const skillDef = _AI->TrySelectSkill(AISkillSelectType::OnlyActionlessPassiveSkill, target, doSkillFocus);
    if (!skillDef || (_currSkillAction && &_currSkillAction->GetSkillDef() == skillDef))
        return;
    SkillAction& action = _simul.AcquireSkillActionObj();
    action.Init({.caster = this, .target = target, .skillDef = skillDef, .skillLv = _lv0});
    action.CastDirect();
    _simul.ReleaseSkillActionObj(action);
}

// From the last to the first. One that deals damage may kill its holder, and then nothing of the actor is touched any more.
void Actor::UpdateStatusEffects_(float deltaTime)
{
    bool hasRemoved = false;
    for (size_t i = _statusEffects.size(); i-- > 0 && i < _statusEffects.size();) {
        const std::shared_ptr<StatusEffect> effect = _statusEffects[i];
        effect->OnSimUpdate(deltaTime);
        if (!IsAlive())
            return;
        if (!effect->IsDestroyed() || std::erase(_statusEffects, effect) == 0)
            continue;
        OnRemoveStatusEffect(*effect);
        hasRemoved = true;
    }
    if (hasRemoved)
        OnAddOrRemoveStatusEffect_();
}

void Actor::RestoreHPPerSecond()
{
    if (_actorState == ActorState::Dead || HasCC(CCType::Shocked) || hpRes.live < 1 || hp >= maxHp)
        return;
    const int64_t prevHp = hp;
    hp = std::min(maxHp, hp + hpRes.live);
    _simul.Raise(GMActorHPChanged{.actor = this, .delta = hp - prevHp});
}

void Actor::RestoreMPPerSecond()
{
    const int amount = _actorState == ActorState::Dead ? 0 : mpRes.ApplyStat(_mpResSecOrig, true);
    if (amount < 1 || mp >= _maxMp)
        return;
    mp = std::min(_maxMp, mp + amount);
    _simul.Raise(GMActorMPChanged{.actor = this});
}

// ---- What it does next ----

void Actor::UpdateState_Idle_(float deltaTime)
{
    QvDebug::Assert(!_currSkillAction, "An idle actor must have no cast.");
    const auto mayDecide = [&] { return _actorState == ActorState::Idle || _actorState == ActorState::Move; };
    QvDebug::Assert(mayDecide(), "Only idle and moving actors decide what to do.");
    if (_isDecaying || !_enabled)
        return;
    if (_moveCtx.HasNew()) {
        if (_moveCtx.retryTimer > 0)
            return CountDown(_moveCtx.retryTimer, deltaTime);
        if (TryStartMove_() || !mayDecide() || _isDecaying)     // whoever hears of an arrival may do anything to the actor
            return;
    }
    const bool isForced = _simul.GetState() == BattleState::CombatStandby3 && _simul._holdSeqNo == _forceBattle;
    if (_simul.GetState() != BattleState::Combat && !isForced)
        return;
    if (_forceIdleTimer > 0)
        return CountDown(_forceIdleTimer, deltaTime);
    if (!_currSkillAction)
        DecideSkill_();
    CheckOverstay_();
    _idleForSkill = 0;
}

void Actor::DecideSkill_()
{
    const bool hasHold = _simul.HasHold();
    const bool isManual = _simul.battleCtx->supressAI || (_simul.cheats.battleCheat && _simul.cheats.supressAutoSkill);
    const bool isAutomatic = (isGimmick || !isManual) && !hasHold;
    const bool isSilenced = HasCC(CCType::Silence);
    const auto isReserved = [](const ActorActiveSkillStatus& slot) { return slot.isReserved; };

    SkillChoice choice;
    if (_battleEnabled) {
        const bool isPlayersChoice = _teamType == TeamType::Ally && _slotIdx >= 0 && !_simul.IsAutoSkillMode();
        if (!isPlayersChoice && isAutomatic && std::ranges::none_of(_activeSkillStatus, isReserved))
            ReserveNextActiveSkill_();
    }
    if (!isSilenced && !(_battleEnabled && !hasHold && TakeReservedSkill_(choice)))
        AskAI_(choice, isAutomatic);

    if (!_battleEnabled) {
        if (choice.skillDef)
            Act_(choice);
        return;
    }
    if (choice.skillDef && !IsInReach_(choice))
        choice = {};
    if (choice.skillDef || ChooseNormalAttack_(choice))
        Act_(choice);
}

// A skill that finds nobody to be used on gives way to the next one.
bool Actor::TakeReservedSkill_(SkillChoice& choice)
{
    if (_globalCoolDown != 0 || _stateCoolDown != 0 || _simul.IsGuardianSkillReserved(_teamType))
        return false;
    const auto slot = std::find_if(_activeSkillStatus.rbegin(), _activeSkillStatus.rend(),
                                   [](const ActorActiveSkillStatus& status) { return status.isReserved; });
    if (slot == _activeSkillStatus.rend())
        return false;
    SkillBlockReason reason{};
    if (CanUseSkill(*slot->skillDef, _currTarget, choice.target, reason, false, false, true)) {
        choice.skillDef = slot->skillDef;
        return true;
    }
    if (reason == SkillBlockReason::TargetChangeFailed) {
        ClearSkillReservation(slot->slotIdx);
        ReserveNextActiveSkill_();
    }
    return false;
}

void Actor::AskAI_(SkillChoice& choice, bool isAutomatic)
{
    if (!_AI || _globalCoolDown != 0 || _stateCoolDown != 0)
        return;
    const auto ask = [&](AISkillSelectType type) {
        choice.target = nullptr;
        choice.skillDef = _AI->TrySelectSkill(type, choice.target, choice.doSkillFocus);
    };
    if (IsSkillTestTool()) {
        if (_ttl >= 0)
            ask(AISkillSelectType::Any);
    } else if (!isAutomatic) {
        if (_simul.HasHold())
            ask(AISkillSelectType::OnlyReservedSkill);
    } else if (_idleForSkill != 0 && _targetHold.target && _targetHold.skillDef->id == _idleForSkill) {
        choice = {_targetHold.skillDef, _targetHold.target, _targetHold.isNormalAttack};    // has arrived for it
    } else {
        ask(_battleEnabled && !_simul.HasHoldOrAISupressed() ? AISkillSelectType::Any : AISkillSelectType::OnlyReservedSkill);
    }
}

// Who can walk can reach everybody.
bool Actor::IsInReach_(const SkillChoice& choice) const
{
    if (_mover && !CanOnlyTurn(*this))
        return true;
    if (!choice.target)
        return BattleUtil::IsTargetlessSkill(*choice.skillDef);
    return choice.target == this || !BattleUtil::SkillNeedMove(*this, *choice.target, choice.skillDef->distance);
}

bool Actor::ChooseNormalAttack_(SkillChoice& choice)
{
    const std::vector<int>& attackIds = _charDef->attackIds;
    if (size_t(_currAttackSkillIdx) >= attackIds.size() || attackIds[size_t(_currAttackSkillIdx)] == -1)
        return false;
    if (!_AI || _simul.HasHoldOrAISupressed() || _simul.battleCtx->supressAutoNormAtt)
        return false;
    const SkillDef& attack = GetSkillDef(attackIds[size_t(_currAttackSkillIdx)]);
    if (!_AI->IsSkillAllowed(attack.id))
        return false;
    choice.skillDef = &attack;
    choice.isNormalAttack = true;
    SkillBlockReason reason{};
    if (CanUseSkill(attack, _currTarget, choice.target, reason, true, false, true))
        return true;
    if (!_currTarget || (reason != SkillBlockReason::CoolDown && reason != SkillBlockReason::StateCool))
        return false;
    choice.isOnlyWaiting = true;
    const bool isHeld = _targetHold.target && _targetHold.skillDef == &attack;
    choice.target = isHeld ? _targetHold.target : BattleUtil::TryTargetChange(*this, _currTarget, attack);
    return true;
}

void Actor::Act_(const SkillChoice& choice)
{
    const SkillDef& skillDef = *choice.skillDef;
    Actor* const target = choice.target;
    const bool isTargetless = BattleUtil::IsTargetlessSkill(skillDef);
    if (!target && !isTargetless)
        return;
    if (_targetHold.target != target || _targetHold.skillDef != &skillDef)
        _targetHold.AssginNew(target, &skillDef, choice.isNormalAttack, _simul.GetTime());
    _savedChangeTarget = target;

    const auto attack = [&] {
        if (!choice.isOnlyWaiting)
            ChangeActorState(ActorState::Attack, &skillDef, target, true, 0, choice.isNormalAttack, choice.doSkillFocus);
    };
    if (!target) {
        if (skillDef.targetChange == TargetChangeType::None)
            attack();
        return;
    }
    const auto isFar = [&] { return BattleUtil::SkillNeedMove(*this, *target, skillDef.distance); };
    bool onlyHeading = false;
    if (target == this)
        return attack();
    if (!_mover) {
        if (!isFar())
            attack();
        return;
    }
    float lead = 0;                     // somebody who walks away is approached a little closer
    if (CanOnlyTurn(*this)) {
        if (isFar())
            return SetAttackTarget(nullptr, true, false);
    } else {
        if (skillDef.distance <= 0)
            return attack();
        lead = target->IsVisuallyMoving() ? 0.2f * target->moveSpeed.live : 0;
    }
    if (!_mover->NeedMove(*target, skillDef.distance + lead, onlyHeading))
        return attack();
    if (_mover->StartMove(*target, skillDef.distance, onlyHeading)) {
        _moveForSkill = skillDef.id;
        ChangeActorState(ActorState::Move, nullptr, nullptr, !onlyHeading);
    }
}

void Actor::CheckOverstay_()
{
    constexpr float tolerance = 10;
    if (!isGimmick || _ttl < 0 || _localTime <= _ttl + tolerance || !_simul.IsEachSecond())
        return;
    if (IsSkillTestTool())
        Decay(0);
    else
        QvDebug::Warning("기믹액터가 너무 오래 남아있습니다: " + _debugName);
}

// ---- While it does something ----

void Actor::UpdateState_Attack_()
{
    if (_stateCoolDown != 0)
        return;
    if (_currSkillAction && _moveCtx.HasNew()) {
        StopCurrSkillAction_();
    } else if (_currSkillAction && (_currSkillAction->IsNormalAttack() || IsSkillTestTool())) {
        const auto isReady = [&](const ActorActiveSkillStatus& slot) { return slot.isReserved && CanUseSkill(*slot.skillDef); };
        if (std::ranges::any_of(_activeSkillStatus, isReady))
            StopCurrSkillAction_();
    }
    if (_actorState == ActorState::Attack && !_currSkillAction)
        ChangeActorState(ActorState::Idle);
}

void Actor::UpdateState_Move_(float deltaTime)
{
    if (_moveCtx.HasNew()) {
        TryStartMove_();
        return;
    }
    const auto isReserved = [](const ActorActiveSkillStatus& slot) { return slot.isReserved; };
    if (_moveForSkill == 0 && !_moveCtx.byUserClick && !_moveCtx.onArrived && std::ranges::any_of(_activeSkillStatus, isReserved))
        UpdateState_Idle_(deltaTime);
}

// The body stays until it has fallen and its last projectiles have arrived.
void Actor::UpdateState_Dead_()
{
    constexpr float longest = 4, afterwards = 0.5f;
    QvDebug::Assert(!_currSkillAction, "A dead actor must have no cast.");
    const float dying = _simul.settings.GetModelMetrics(_charDef->model).dyingLength;
    if (_projectiledSkillActions.empty() && _stateTimer > std::min(longest, dying + afterwards))
        _wantDestroy = true;
}

void Actor::UpdateState_SpecialAction_()
{
    const float length = _charDef->model.empty() ? 0 : _simul.settings.GetModelMetrics(_charDef->model).specialActionLength;
    if (_stateTimer >= length)
        ChangeActorState(ActorState::Idle);
}

void Actor::UpdateActions_(float deltaTime)
{
    for (size_t i = _projectiledSkillActions.size(); i-- > 0 && i < _projectiledSkillActions.size();) {
        SkillAction* const action = _projectiledSkillActions[i];
        action->OnSimUpdate(deltaTime);
        if (action->IsFinished() && std::erase(_projectiledSkillActions, action) > 0)
            _simul.ReleaseSkillActionObj(*action);
    }
    SkillAction* const action = _currSkillAction;
    if (!action)
        return;
    action->OnSimUpdate(deltaTime);
    if (_currSkillAction == action) {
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
    if (_actorState == ActorState::Idle)
        UpdateState_Idle_(deltaTime);
}

// ---- Changing its state ----

void Actor::ShowState_(int specialActionIdx)
{
    if (_proxy)
        _proxy->OnChangeActionState(_actorState, specialActionIdx);
}

void Actor::ChangeActorState(ActorState newState, const SkillDef* wantSkillDef, Actor* skillTarget, bool noti,
                             int specialActionIdx, bool isNormalAttack, bool forceSkillFocus)
{
    if (_supressActorStateChange)
        return;
    if (std::exchange(_moveNotiHasSupressed, false) && newState == ActorState::Move)
        return ShowState_(specialActionIdx);
    if (newState == _actorState)
        return;
    const ActorState oldState = _actorState;
    if (_AI)
        _AI->OnActorStateExit(oldState);
    LeaveState_(newState);
    _actorState = newState;
    _stateTimer = 0;

    bool isSilent = !noti;
    _hasDeferredIdleState = false;
    switch (newState) {
    case ActorState::Idle:
        EnterIdle_(oldState);
        isSilent = true;
        break;
    case ActorState::Attack:
        QvDebug::Assert(wantSkillDef, "An attack needs a skill.");
        if (wantSkillDef)
            EnterAttack_(*wantSkillDef, skillTarget, isNormalAttack, forceSkillFocus);
        break;
    case ActorState::Move: _moveNotiHasSupressed = !noti; break;
    case ActorState::Dead: EnterDead_(); break;
    case ActorState::Stun:
    case ActorState::Float:
    case ActorState::Sink:
    case ActorState::Motionless:
    case ActorState::NoWalkable: StopMove_(false, false); break;
    default: break;
    }
    if (!isSilent)
        ShowState_(specialActionIdx);
    if (_AI)
        _AI->OnActorStateEnter(newState);
    if (oldState == ActorState::SpecialAction)
        if (const IActorCallback callback = std::exchange(_specialActionCb, {}))
            callback(*this);
}

void Actor::LeaveState_(ActorState newState)
{
    if (_actorState == ActorState::Idle) {
        _idleForSkill = 0;
    } else if (_actorState == ActorState::Move) {
        StopMove_(false, false);
        _moveForSkill = 0;
    } else if (_actorState == ActorState::Dead && !_isPooled) {
        QvDebug::Assert(newState != ActorState::Idle, _debugName + ": Invalid Transition. Dead -> Idle");
    }
}

// The view hears of it at the end of the step, when the actor has found nothing else to do.
void Actor::EnterIdle_(ActorState oldState)
{
    const bool isOver = _ttl < _localTime &&
        ((oldState == ActorState::Move && _ttl >= 3) || (oldState == ActorState::Attack && _ttl >= 0));
    if (_summonLifeType == SummonLifeType::GimmickStyle && isOver)
        Decay(0);
    _hasDeferredIdleState = true;
}

void Actor::EnterAttack_(const SkillDef& skillDef, Actor* target, bool isNormalAttack, bool forceSkillFocus)
{
    _targetHold.Clear();
    if (_AI)
        _AI->ClearUnreachableActors();
    const auto check = [&](bool holds, std::string_view problem) {
        if (!holds && !_simul.HasHoldOrAISupressed())
            QvDebug::Assert(false, Format("[{0}] ChangeActorState('Attack') - {1}", _debugName, problem));
    };
    check(target || BattleUtil::IsTargetlessSkill(skillDef), "'currTarget' is null.");
    check(isNormalAttack || _globalCoolDown == 0, "'globalCoolDown' must be zero.");
    for (ActorActiveSkillStatus& slot : _activeSkillStatus)
        if (slot.skillDef == &skillDef) {
            const bool wasReserved = slot.isReserved;
            slot.SetStateCasting_();
            if (wasReserved)
                _simul.Raise(GMSkillReservationChanged{.actor = this, .skillIdx = slot.slotIdx});
        }
    if (target && Has(skillDef.flags, SkillFlags::KeepSkillTarget) && target->_teamType == BattleUtil::GetOppyTeam(_teamType))
        _currTarget = target;
    CreateSkillAction_(skillDef, target, isNormalAttack, forceSkillFocus);

    if (isNormalAttack)
        AdvanceNormalAttack_();
    else if (!BattleUtil::IsInstantPassiveSkill(skillDef))
        _globalCoolDown = std::max(_globalCoolDown, GlobalCool::value);
    if (IsSkillTestTool())
        _globalCoolDown = std::max(_globalCoolDown, GlobalCool::transCool);
}

void Actor::CreateSkillAction_(const SkillDef& skillDef, Actor* target, bool isNormalAttack, bool forceSkillFocus)
{
    _currSkillAction = &_simul.AcquireSkillActionObj();
    _currSkillAction->Init({.caster = this, .target = target, .skillDef = &skillDef, .isNormalAttack = isNormalAttack,
                            .forceSkillFocus = forceSkillFocus});
}

void Actor::AdvanceNormalAttack_()
{
    const std::vector<int>& attackIds = _charDef->attackIds;
    for (size_t tries = 0; tries < attackIds.size(); tries++) {
        _currAttackSkillIdx = (_currAttackSkillIdx + 1) % int(attackIds.size());
        const int skillId = attackIds[size_t(_currAttackSkillIdx)];
        if (skillId != -1 && (!_AI || _AI->IsSkillAllowed(skillId)))
            return;
    }
}

void Actor::EnterDead_()
{
    _supressActorStateChange = true;
    SetCNBTFlag(CNBTFlags::ByDecay, CNBTTeamFlags::None);
    StatusEffect* reviving = GetStatusEffect(BuffType::ReviveHP);
    if (!reviving)
        reviving = GetStatusEffect(BuffType::ReviveImmortal);
    if (reviving || _slotIdx >= 0)
        CreateReviveInfo_(reviving);
    if (reviving)
        RemoveStatusEffect(reviving->GetSkillDef().id);

    _simul.RemoveActorReferencing(*this);
    RemoveAllStatusEffects_(false);
    mp = 0;
    _simul.Raise(GMActorMPChanged{.actor = this});
    _simul.Raise(GMActorDied{.actor = this});
    if (_teamType == TeamType::Enemy && dropBoxInfo)
        _simul.DoFieldItemDrop(*this, *dropBoxInfo);
    if (_teamType == TeamType::Enemy && _actorNo > 0)
        _simul.OnBossDied_(*this);
    CastSkillOnDied_();
    _supressActorStateChange = false;
}

void Actor::ChangeCastState_(CastState castState, const SkillDef* skillDef)
{
    if (_proxy)
        _proxy->OnChangeCastState(castState, skillDef);
}

void Actor::DoSpecialAction(int index, IActorCallback cb)
{
    IActorCallback interrupted;
    if (_actorState == ActorState::SpecialAction) {
        _actorState = ActorState::Idle;
        interrupted = std::move(_specialActionCb);
    } else if (_actorState == ActorState::Move) {
        StopMove(false);
        ChangeActorState(ActorState::Idle);
    }
    if (_actorState != ActorState::Idle)
        return;
    _specialActionCb = std::move(cb);
    ChangeActorState(ActorState::SpecialAction, nullptr, nullptr, true, index);
    if (interrupted)                    // somebody waits for it
        interrupted(*this);
}

// ---- Taking part, and leaving ----

void Actor::Decay(float delayTime)
{
    RemoveSkillActions_();
    SetCNBTFlag(CNBTFlags::ByDecay, CNBTTeamFlags::None);
    _simul.RemoveActorReferencing(*this);
    _isDecaying = true;
    _decayTimer = delayTime;
}

void Actor::UpdateDecaying_(float deltaTime)
{
    CountDown(_decayTimer, deltaTime);
    UpdateActions_(deltaTime);
    if (!_currSkillAction && _projectiledSkillActions.empty() && _decayTimer == 0)
        _wantDestroy = true;
}

void Actor::CancelCombat(BuffRemoveLevel buffRemoveLevel)
{
    ClearTarget();
    StopCurrSkillAction_();
    if (buffRemoveLevel == BuffRemoveLevel::OnlyDebuffs)
        RemoveBuffs(BuffRemoveType::DebuffsNonPassive);
    else if (buffRemoveLevel == BuffRemoveLevel::All)
        RemoveAllStatusEffects_(false);
}

void Actor::EnableBattle(bool enable)
{
    _battleEnabled = enable;
    if (enable)
        return;
    StopMove(false);
    StopCurrSkillAction_();
    if (IsAlive())
        ChangeActorState(ActorState::Idle);
    _simul.RemoveActorReferencing(*this);
    if (_AI)
        _AI->ReserveSkill(nullptr, false, false, false);
}

// A zombie stays on the field without HP.
void Actor::SetZombieMode(bool state)
{
    if (std::exchange(_isZombie, state) == state)
        return;
    if (state)
        RemoveAllStatusEffects_(true);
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
    if (wasTargetable)
        _simul.RemoveTargetFor(*this);
}

void Actor::ClearCNBTFlag(CNBTFlags flag, CNBTTeamFlags teamFlags)
{
    _cnbtFlags = _cnbtFlags & ~flag;
    _cnbtTeamFilter = _cnbtFlags == CNBTFlags{} ? CNBTTeamFlags::None : _cnbtTeamFilter & ~teamFlags;
}

void Actor::SetInitialCNBT()
{
    _moveCtx.CNBTUntilReachGoal = true;
    SetCNBTFlag(CNBTFlags::UntilReachGoal, CNBTTeamFlags::None);
}

// A filter that names one side only lets the other one through.
bool Actor::CanTargetBy(TeamType casterTeamType) const
{
    if (!IsAlive())
        return false;
    const bool refusesSelf = Has(_cnbtTeamFilter, CNBTTeamFlags::SelfMask), refusesOppy = Has(_cnbtTeamFilter, CNBTTeamFlags::OppyMask);
    if (refusesSelf != refusesOppy && refusesOppy == (casterTeamType == _teamType))
        return true;
    return _cnbtFlags == CNBTFlags{};
}

}
