/*
 * Decides for one actor whom it attacks and which passive skill it uses next. The constructor sets
 * up an aggro table and sorts passive skills into lists; later updates and battle messages change
 * points, targets and queued skills. Target choice ends in SetAttackTarget on the actor, while
 * TrySelectSkill only proposes a skill, so a use must be reported through OnSkillUsed before a
 * reservation is given up. The derived classes reuse this flow for escort attackers that vanish
 * after their skill, for gimmicks, and for summons that follow their owner's target and death.
 */
#include "Logic/Battle/Actor/ActorAI.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"

#include <algorithm>

namespace GameLogicInternal {

    // ---- Aggro points ----

    int* AggroTable::Find(const Actor& actor)
    {
        const auto entry = std::ranges::find(_entries, &actor, &Entry::actor);
        return entry == _entries.end() ? nullptr : &entry->points;
    }

    // Finds or creates the opponent's entry. The returned reference lasts only until the next
    // insertion, since growth of the vector can move the entries.
    int& AggroTable::operator[](Actor& actor)
    {
        if (int* const points = Find(actor))
            return *points;
        if (_freePlaces.empty())
            return _entries.emplace_back(&actor).points;
        // The place freed last is filled first: after places 1 and 3 are removed in that order,
        // the next newcomer gets 3 and the one after it gets 1. Assigning a fresh entry resets the
        // points.
        Entry& entry = _entries[size_t(_freePlaces.back())];
        _freePlaces.pop_back();
        entry = {&actor};
        return entry.points;
    }

    // Blanks the entry instead of erasing it, because erasing would shift later entries and spoil
    // the indices kept in _freePlaces. Walkers over the entries must therefore skip those with a
    // null actor.
    void AggroTable::Remove(const Actor& actor)
    {
        const auto entry = std::ranges::find(_entries, &actor, &Entry::actor);
        if (entry == _entries.end())
            return;
        *entry = {};
        _freePlaces.push_back(int(entry - _entries.begin()));
    }

    void AggroTable::Clear()
    {
        _entries.clear();
        _freePlaces.clear();
    }

    static bool AreOpponents(const Actor& a, const Actor& b)
    {
        return a._teamType != TeamType::None && b._teamType == BattleUtil::GetOppyTeam(a._teamType);
    }
    // Whole-number division drops the remainder: an aggro of 250 gives 2 points, and one of 99
    // gives 0.
    static int GetFirstAggro(const Actor& opponent) { return opponent._charDef->aggro / 100; }

    // ---- What it is made of ----

    ActorAI::ActorAI(Actor& actor, int defaultSkillId) : _actor(actor)
    {
        // An id of -1 means that no skill is reserved from the start.
        if (defaultSkillId != -1)
            _reserveSkillDef = &actor.GetSkillDef(defaultSkillId);
        // This can already set an attack target, so the actor's team, mover, simulator and
        // character definition must be in place before its AI is built.
        InitAggro();
        RegisterPassiveSkills();
    }

    ActorAI::~ActorAI() = default;

    // Only those fight by aggro who can walk to their opponents and be hit by them.
    void ActorAI::InitAggro()
    {
        const BattleSimulator& simul = _actor._simul;
        const TeamType opposing = _actor._teamType == TeamType::Ally ? TeamType::Enemy : TeamType::Ally;
        // Enemies use aggro by default, allies only with the allyUseAggro cheat, and notUseAggro
        // overrules both.
        _useAggro = !simul.cheats.notUseAggro && (simul.cheats.allyUseAggro || _actor._teamType == TeamType::Enemy)
            && !dynamic_cast<const RotationMover*>(_actor._mover.get()) && _actor.CanTargetBy(opposing);
        if (!_useAggro || _actor._teamType == TeamType::None)
            return;
        // The target can change while the table fills: first points of 2, 5 and 3 select the first
        // opponent, then the second, and the third changes nothing.
        for (Actor* opponent : simul.GetAllActorsForTeam(opposing))
            if (opponent->IsAlive())
                AddAggro(*opponent, GetFirstAggro(*opponent));
    }

    void ActorAI::RegisterPassiveSkills()
    {
        _eventCondPassiveSkills.clear();
        _stateCondPassiveSkills.clear();
        _uncondPassiveSkills.clear();
        // The order of registration is also the priority, since the search later takes the first
        // usable skill: the character's own skills, then those from skill mods, then leader
        // skills.
        for (const int skillId : _actor._charDef->exSkillIds)
            RegisterPassiveSkill(skillId, 0);
        for (const SkillMod& mod : _actor._externalStat.skillMods)
            if (mod.op == SkillModOp::Passive)
                RegisterPassiveSkill(mod.skillId, 0);
        for (const LeaderSkillProperty& property : _actor.leaderSkills)
            RegisterPassiveSkill(property.id, 0);
        // Each event type sets one bit, which OnActorDied tests before looking for matching
        // skills. The mask keeps the shift within 32 bits.
        for (const SkillDef* skillDef : _eventCondPassiveSkills)
            _actor.skillEventFilter |= 1u << (int(skillDef->eventCondType) & 31);
    }

    // The simulator casts what works from the start of a fight. Only the skills that it adds are left to the actor.
    void ActorAI::RegisterPassiveSkill(int skillId, int depth)
    {
        // Depths 0, 1 and 2 are registered and depth 3 is refused, which also ends the recursion
        // when skills add each other in a circle.
        constexpr int maxDepth = 2;
        if (depth > maxDepth)
            return QvDebug::Error(Format("_RegisterPassiveSkill() reached max recursive depth. AddSkill: {0}", skillId));
        const SkillDef& skillDef = _actor.GetSkillDef(skillId);
        if (!_actor._simul.IsMatchDungeon(skillDef))
            return;
        if (skillDef.preCoolTime > 0)
            _actor._skillCoolManager->SetPreCoolTime(skillDef, skillDef.preCoolTime);
        // Entrance types must be tested before the general event condition, or they would land in
        // the event list and their added skills would not be registered.
        if (skillDef.eventCondType == SkillEventConditionType::Entrance
            || skillDef.eventCondType == SkillEventConditionType::EntranceAndSpawn) {
            for (const int addedId : skillDef.addSkill)
                RegisterPassiveSkill(addedId, depth + 1);
        } else if (skillDef.HasEventCondition()) {
            _eventCondPassiveSkills.push_back(&skillDef);
        } else if (skillDef.HasStateCondition()) {
            // A skill with both an event and a state condition goes into the event list only,
            // because that test comes first.
            _stateCondPassiveSkills.push_back(&skillDef);
        } else if (skillDef.coolTime > 0) {
            // A skill with neither condition nor cooldown is kept in no list, so TrySelectSkill
            // does not offer it from here.
            _uncondPassiveSkills.push_back(&skillDef);
        }
    }

    // ---- Whom it attacks ----

    void ActorAI::OnSimUpdate()
    {
        // While the simulator holds or suppresses AI, only a reserved skill marked as forced lets
        // the actor look for a target.
        const bool mayAct = !_actor._simul.HasHoldOrAISupressed() || (_reserveSkillDef && _reserveSkillForce);
        if (_actor._currTarget || !mayAct)
            return;
        Actor* const target = TryChooseTarget();
        if (target && _actor._moveCtx.goalType == MoveGoalType::None)
            _actor.SetAttackTarget(target, false, true);
    }

    // Unlike OnSimUpdate, this ignores holds and an existing move goal, but a living actor that
    // already has a target still keeps it.
    void ActorAI::ForceSetAttackTarget()
    {
        if (_actor._currTarget || !_actor.IsAlive())
            return;
        if (Actor* const target = TryChooseTarget())
            _actor.SetAttackTarget(target, false, true);
    }

    Actor* ActorAI::TryChooseTarget()
    {
        const BattleSimulator& simul = _actor._simul;
        if (_actor._moveCtx.onArrived)
            return nullptr;
        // Confusion comes before aggro and passes the actor's own team to the search. The list of
        // unreachable actors is used by the distance searches, not by the aggro choice.
        if (_actor.HasCC(CCType::Confusion))
            return simul.GetClosestActor(_actor, _actor._teamType, false, &_unreachableActors);
        return _useAggro ? FindBestAggroTarget() : simul.GetClosestEnemy(_actor, false, &_unreachableActors);
    }

    Actor* ActorAI::FindBestAggroTarget() const
    {
        AggroTable::Entry best;
        // The strict comparison lets the earlier entry win a tie: of 5, 8 and 8 points, the second
        // entry is taken. An opponent must also exceed the default points of an empty entry.
        for (const AggroTable::Entry& entry : _aggroes.GetEntries())
            if (entry.actor && entry.points > best.points)
                best = entry;
        return best.actor;
    }

    void ActorAI::AddAggro(Actor& opponent, int points)
    {
        if (!_useAggro)
            return;
        // The sum is copied out at once. Points still accumulate under confusion; only the switch
        // of target is left out.
        const int sum = _aggroes[opponent] += points;
        if (!_actor.HasCC(CCType::Confusion))
            TryChangeBestAggroTarget(opponent, sum);
    }

    void ActorAI::TryChangeBestAggroTarget(Actor& opponent, int points)
    {
        if (_actor._simul.HasHold() || _currBestAggroTarget == &opponent)
            return;
        if (_currBestAggroTarget) {
            const int* const best = _aggroes.Find(*_currBestAggroTarget);
            // A tie keeps the current target, which avoids needless switching: against 5 points, 5
            // changes nothing and 6 takes over. A current target without an entry counts as 0.
            if ((best ? *best : 0) >= points)
                return;
        }
        _currBestAggroTarget = &opponent;
        _actor.SetAttackTarget(&opponent, false, true);
    }

    // Searches the whole table instead of comparing one opponent with the current best. If nobody
    // qualifies, the current best is left as it was.
    void ActorAI::TryChangeBestAggroTarget()
    {
        if (_actor._simul.HasHold() || _actor._actorState == ActorState::Dead)
            return;
        if (Actor* const best = FindBestAggroTarget()) {
            _currBestAggroTarget = best;
            _actor.SetAttackTarget(best, false, true);
        }
    }

    void ActorAI::StartTauntAggro(Actor* taunter)
    {
        if (!_useAggro || !taunter)
            return;
        if (_currBestAggroTarget) {
            const int* const best = _aggroes.Find(*_currBestAggroTarget);
            // The points must be copied before the next line, because inserting the taunter can
            // move the entries and leave the pointer dangling.
            const int points = best ? *best : 0;
            // The taunter leads by a single point: with the current best at 40 it gets 41, so
            // another opponent who reaches 42 through AddAggro can take over.
            _aggroes[*taunter] = points + 1;
        }
        _currBestAggroTarget = _tauntDestActor = taunter;
        _actor.SetAttackTarget(taunter, false, true);
    }

    // The points given by the taunt stay in the table, so its end alone does not change the
    // target.
    void ActorAI::StopTauntAggro() { _tauntDestActor = nullptr; }

    // The current best is kept but has no entry any more, so it counts as 0 and another opponent
    // who gains points can replace it.
    void ActorAI::ResetAggro()
    {
        _aggroes.Clear();
        _tauntDestActor = nullptr;
    }

    void ActorAI::AddUnreachableActor(const Actor& actor)
    {
        if (!std::ranges::count(_unreachableActors, actor._actorId))
            _unreachableActors.push_back(actor._actorId);
    }

    void ActorAI::RemoveActorReferencing(const Actor& actor)
    {
        std::erase(_unreachableActors, actor._actorId);
        if (_tauntDestActor == &actor)
            _tauntDestActor = nullptr;
        ForgetOpponent(actor);
    }

    void ActorAI::ForgetOpponent(const Actor& actor)
    {
        // The entry must go before the new search, or the leaving actor could be chosen again.
        _aggroes.Remove(actor);
        if (_currBestAggroTarget != &actor)
            return;
        // Cleared first so that no pointer to the leaving actor remains when the table holds no
        // successor.
        _currBestAggroTarget = nullptr;
        TryChangeBestAggroTarget();
    }

    // ---- Which skill comes next ----

    void ActorAI::ReserveSkill(const SkillDef* skillDef, bool once, bool force, bool doSkillFocus)
    {
        // There is a single reservation: a new one replaces the old, and null cancels it.
        _reserveSkillDef = skillDef;
        _reserveSkillOnce = once;
        _reserveSkillForce = force;
        _reserveSkillDoSkillFocus = doSkillFocus;
    }

    // No value lifts the limit, while an empty list forbids every skill. Only the state-condition
    // and unconditional lists are checked against it; reserved and event skills pass regardless.
    void ActorAI::AllowSkills(std::optional<std::vector<const SkillDef*>> skillDefs) { _allowedSkillDefs = std::move(skillDefs); }

    bool ActorAI::IsSkillAllowed(int skillId) const
    {
        return !_allowedSkillDefs || std::ranges::count(*_allowedSkillDefs, skillId, &SkillDef::id) > 0;
    }

    static bool CanUse(const Actor& actor, const SkillDef& skillDef, Actor*& newTarget)
    {
        SkillBlockReason reason{};
        return actor.CanUseSkill(skillDef, actor._currTarget, newTarget, reason, false, false, true);
    }

    const SkillDef* ActorAI::TrySelectSkill(AISkillSelectType type, Actor*& newTarget, bool& doSkillFocus)
    {
        newTarget = nullptr;
        doSkillFocus = false;
        const bool onlyInstant = type == AISkillSelectType::OnlyActionlessPassiveSkill;
        // A reserved skill blocks everything below it: if it cannot be used now, nothing is
        // selected. The exception is a search for instant skills with a non-instant reservation,
        // which goes on to the lists.
        if (_reserveSkillDef && (!onlyInstant || BattleUtil::IsInstantPassiveSkill(*_reserveSkillDef))) {
            const bool isHeldBack = type == AISkillSelectType::OnlyReservedSkill && !_reserveSkillForce;
            if (isHeldBack || !CanUse(_actor, *_reserveSkillDef, newTarget))
                return nullptr;
            doSkillFocus = _reserveSkillDoSkillFocus;
            return _reserveSkillDef;
        }
        if (type == AISkillSelectType::OnlyReservedSkill)
            return nullptr;
        if (const SkillDef* const skillDef = GetReservedEventCondSkill(onlyInstant, newTarget))
            return skillDef;
        if (const SkillDef* const skillDef = FindPossiblePassiveSkill(_stateCondPassiveSkills, type, newTarget))
            return skillDef;
        return FindPossiblePassiveSkill(_uncondPassiveSkills, type, newTarget);
    }

    // It stays in the queue until it has been used.
    const SkillDef* ActorAI::GetReservedEventCondSkill(bool onlyInstant, Actor*& newTarget)
    {
        if (_reservedEventCondSkills.empty())
            return nullptr;
        const auto [skillDef, targetActorId] = _reservedEventCondSkills.front();
        Actor* const target = targetActorId == -1 ? nullptr : _actor._simul.FindActor(targetActorId);
        // If the target has gone, the entry is dropped and the next one waits for a later call,
        // though the caller still goes on to the other lists.
        if (targetActorId != -1 && !target) {
            _reservedEventCondSkills.pop_front();
            return nullptr;
        }
        const bool hasCooledDown = _actor._globalCoolDown == 0 && _actor._stateCoolDown == 0;
        // Instant skills ignore both cooldowns. A skill that must wait stays at the front and
        // holds up those queued behind it.
        if (!BattleUtil::IsInstantPassiveSkill(*skillDef) && (onlyInstant || !hasCooledDown))
            return nullptr;
        newTarget = target;
        return skillDef;
    }

    const SkillDef* ActorAI::FindPossiblePassiveSkill(
        const std::vector<const SkillDef*>& skills, AISkillSelectType type, Actor*& newTarget)
    {
        const bool onlyInstant = type == AISkillSelectType::OnlyActionlessPassiveSkill;
        for (const SkillDef* skillDef : skills)
            if ((!onlyInstant || BattleUtil::IsInstantPassiveSkill(*skillDef)) && IsSkillAllowed(skillDef->id)
                && CanUse(_actor, *skillDef, newTarget))
                return skillDef;
        // Failed attempts receive the target by reference, so it is reset to keep a leftover from
        // reaching the caller.
        newTarget = nullptr;
        return nullptr;
    }

    void ActorAI::OnSkillUsed(const SkillDef& skillDef)
    {
        // One use settles at most one reservation. If the same skill is reserved once and also
        // heads the queue, the queued entry remains for another use.
        if (_reserveSkillDef == &skillDef && _reserveSkillOnce)
            _reserveSkillDef = nullptr;
        else if (!_reservedEventCondSkills.empty() && _reservedEventCondSkills.front().skillDef == &skillDef)
            _reservedEventCondSkills.pop_front();
    }

    // ---- What it hears ----

    void ActorAI::OnGameMsg(const GameMsg& msg)
    {
        if (const auto* died = msg.As<GMActorDied>())
            OnActorDied(static_cast<Actor&>(*died->actor));
        else if (const auto* left = msg.As<GMActorWillDestroy>())
            OnActorGone(static_cast<Actor&>(*left->actor));
        else if (const auto* created = msg.As<GMActorCreated>(); created && _useAggro && _actor._actorState != ActorState::Dead)
            if (Actor& newcomer = static_cast<Actor&>(*created->actor); AreOpponents(_actor, newcomer))
                AddAggro(newcomer, GetFirstAggro(newcomer));
    }

    void ActorAI::OnActorGone(const Actor& actor)
    {
        if (&actor != &_actor)
            return ForgetOpponent(actor);
        // On its own removal the actor drops everything without searching for a new target.
        _currBestAggroTarget = nullptr;
        _aggroes.Clear();
    }

    void ActorAI::OnActorDied(Actor& deadActor)
    {
        // Comes before the early return so that dead gimmicks leave the aggro table too.
        OnActorGone(deadActor);
        if (deadActor.isGimmick || &deadActor == &_actor)
            return;
        const bool isAlly = deadActor._teamType == _actor._teamType;
        const SkillEventConditionType condition =
            isAlly ? SkillEventConditionType::AnyAllyDied : SkillEventConditionType::AnyOppyDied;
        if ((isAlly || AreOpponents(deadActor, _actor)) && _actor.skillEventFilter >> int(condition) & 1)
            TryCastEventConditionSkill(deadActor, condition);
    }

    void ActorAI::TryCastEventConditionSkill(Actor& target, SkillEventConditionType condition)
    {
        _actor.ForEachPassiveSkillByEventCondition(condition, [&](const SkillDef& skillDef) {
            const bool isInstant = BattleUtil::IsInstantPassiveSkill(skillDef);
            if (!isInstant)
                QvDebug::Error(
                    Format("The passive skill for the event condition should not contain the CastDurationTime ('CastDT'). "
                           "SkillId: {0}",
                        skillDef.id));
            Actor* newTarget = nullptr;
            SkillBlockReason reason{};
            // Conditions are checked at the moment of the event, but the skill waits in the queue.
            // The target is therefore stored by id, with -1 for none, and looked up again when the
            // skill is selected.
            if (_actor.CanUseSkill(skillDef, &target, newTarget, reason, false, isInstant, true))
                _reservedEventCondSkills.push_back({&skillDef, newTarget ? newTarget->_actorId : -1});
        });
    }

    // ---- Escort attackers ----

    EscortAttackAI::EscortAttackAI(Actor& actor, int skillId) : ActorAI(actor, skillId)
    {
        // Reserves the skill again, now as a single use, so that OnSkillUsed clears it and the
        // escort can move on to disappearing.
        if (const SkillDef* const skillDef = actor.FindSkillDef(skillId))
            ReserveSkill(skillDef, true, false, false);
        AllowSkills(std::vector<const SkillDef*>());
        actor.SetCNBTFlag(CNBTFlags::EscortAttackActor, CNBTTeamFlags::None);
        actor._moveCtx.noCollision = true;
    }

    void EscortAttackAI::OnActorStateUpdate(ActorState)
    {
        // The escort waits for its reserved skill, its running action and its projectiled actions
        // to finish, so that it does not vanish in the middle of an attack.
        const bool isBusy = _reserveSkillDef || _actor._currSkillAction || !_actor._projectiledSkillActions.empty();
        if (_state == State::Init && !isBusy) {
            _state = State::HideEffect;
            _stateTime = 0;
        }
    }

    // Leaving the attack state ends the reservation even if no use was reported; otherwise the
    // escort would count as busy and stay.
    void EscortAttackAI::OnActorStateExit(ActorState state)
    {
        if (state == ActorState::Attack)
            _reserveSkillDef = nullptr;
    }

    // It disappears even while the battle's playback stands still.
    void EscortAttackAI::OnSimUpdate()
    {
        constexpr float stepLength = 0.05f, hideTime = 3;
        ActorAI::OnSimUpdate();
        // Time advances by a fixed 0.05 per call, so hiding takes about 60 updates. The destroy
        // flag follows on the second update after that, since 0.05 is not yet greater than
        // stepLength.
        _stateTime += stepLength;
        if (_state == State::HideEffect && _stateTime > hideTime) {
            _state = State::WantDestroy;
            _stateTime = 0;
        } else if (_state == State::WantDestroy && _stateTime > stepLength) {
            _actor._wantDestroy = true;
        }
    }

    // ---- Gimmicks ----

    SkillGimmickAI::SkillGimmickAI(Actor& actor, int skillId) : ActorAI(actor, skillId) { actor._moveCtx.noCollision = true; }

    // ---- Summons ----

    void SummonAI::OnSimUpdate()
    {
        ActorAI::OnSimUpdate();
        Actor* const owner = _actor._ownerActor;
        if (!owner)
            return;
        // Refreshed while the owner is still known, because OnGameMsg needs the id afterwards.
        _ownerActorId = owner->_actorId;
        if (_actor._actorState == ActorState::Idle && _actor._simul._state == BattleState::MoveRoom)
            _actor.SetMoveGoalActor(*owner, false);
    }

    // A summon helps against its owner's target, unless the owner is confused and strikes its own team.
    Actor* SummonAI::TryChooseTarget()
    {
        if (!_actor._ownerActor)
            return ActorAI::TryChooseTarget();
        // With an owner present, neither aggro nor distance counts: if the owner has no target,
        // the summon gets none.
        Actor* const target = _actor._ownerActor->_currTarget;
        return target && target->_teamType != _actor._teamType ? target : nullptr;
    }

    // A summon dies with its owner. The reference to the owner is gone by the time the message comes, so it compares the id.
    void SummonAI::OnGameMsg(const GameMsg& msg)
    {
        ActorAI::OnGameMsg(msg);
        const auto* const died = msg.As<GMActorDied>();
        // The state check keeps a summon that is already dead from having its HP set to zero
        // again.
        if (died && died->actor->GetActorId() == _ownerActorId && _actor._actorState != ActorState::Dead)
            _actor.ChangeHP(0);
    }

}
