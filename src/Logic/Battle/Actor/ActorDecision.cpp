/*
 * Each idle update passes a row of gates (pending move, battle state, idle timer) and then settles
 * on at most one skill. DecideSkill fills a single SkillChoice by priority: reserved skill, then
 * the AI's answer, then the normal attack. Act turns the choice into an Attack state, a Move state
 * or nothing. The target hold and the skill ids kept on the actor link these updates, so that a
 * cast that first needed a walk is taken up again on arrival.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/GameCommon.h"

#include <algorithm>

// What an idle actor does next: it goes where it was sent, uses a skill that waits, asks its AI, or strikes.
namespace GameLogicInternal {

    // Without a mover the cast of a null pointer gives null and the answer is false, so callers
    // test _mover separately.
    static bool CanOnlyTurn(const Actor& actor) { return dynamic_cast<const RotationMover*>(actor._mover.get()); }

    void Actor::UpdateState_Idle(float deltaTime)
    {
        QvDebug::Assert(!_currSkillAction, "An idle actor must have no cast.");
        // A lambda, because the state is asked again after TryStartMove, which can change it.
        const auto mayDecide = [&] { return _actorState == ActorState::Idle || _actorState == ActorState::Move; };
        QvDebug::Assert(mayDecide(), "Only idle and moving actors decide what to do.");
        if (_isDecaying || !_enabled)
            return;
        if (_moveCtx.HasNew()) {
            // While the retry timer runs, the whole decision waits, skills included.
            if (_moveCtx.retryTimer > 0)
                return BattleUtil::CountDown(_moveCtx.retryTimer, deltaTime);
            if (TryStartMove() || !mayDecide() || _isDecaying)    // whoever hears of an arrival may do anything to the actor
                return;
        }
        // In this standby only actors whose _forceBattle equals the current hold number may act;
        // any other number keeps them out.
        const bool isForced = _simul.GetState() == BattleState::CombatStandby3 && _simul._holdSeqNo == _forceBattle;
        if (_simul.GetState() != BattleState::Combat && !isForced)
            return;
        // The update that counts the timer down to zero still decides nothing.
        if (_forceIdleTimer > 0)
            return BattleUtil::CountDown(_forceIdleTimer, deltaTime);
        // Asked again, since TryStartMove ran after the assertion at the top.
        if (!_currSkillAction)
            DecideSkill();
        CheckOverstay();
        // Cleared only after a decision: the early returns above keep the arrival for a later
        // update.
        _idleForSkill = 0;
    }

    void Actor::DecideSkill()
    {
        const bool hasHold = _simul.HasHold();
        const bool isManual = _simul.battleCtx->supressAI || (_simul.cheats.battleCheat && _simul.cheats.supressAutoSkill);
        // A gimmick goes on by itself under manual control, but a hold stops it too.
        const bool isAutomatic = (isGimmick || !isManual) && !hasHold;
        const bool isSilenced = HasCC(CCType::Silence);
        const auto isReserved = [](const ActorActiveSkillStatus& slot) { return slot.isReserved; };

        SkillChoice choice;
        if (_battleEnabled) {
            // Heroes in a party slot wait for the player unless auto skill mode is on. For the
            // others a new skill is reserved only when no slot is reserved yet.
            const bool isPlayersChoice = _teamType == TeamType::Ally && _slotIdx >= 0 && !_simul.IsAutoSkillMode();
            if (!isPlayersChoice && isAutomatic && std::ranges::none_of(_activeSkillStatus, isReserved))
                ReserveNextActiveSkill();
        }
        // Silence shuts out both sources and leaves only the normal attack. A hold skips the
        // reserved slots but still lets the AI be asked.
        if (!isSilenced && !(_battleEnabled && !hasHold && TakeReservedSkill(choice)))
            AskAI(choice, isAutomatic);

        if (!_battleEnabled) {
            if (choice.skillDef)
                Act(choice);
            return;
        }
        // The choice is dropped whole, so that no target or flag of the unreachable skill leaks
        // into the normal attack.
        if (choice.skillDef && !IsInReach(choice))
            choice = {};
        if (choice.skillDef || ChooseNormalAttack(choice))
            Act(choice);
    }

    // A skill that finds nobody to be used on gives way to the next one.
    bool Actor::TakeReservedSkill(SkillChoice& choice)
    {
        if (_globalCoolDown != 0 || _stateCoolDown != 0 || _simul.IsGuardianSkillReserved(_teamType))
            return false;
        // Searched from the back: with slots 0 and 2 reserved, slot 2 is taken.
        const auto slot = std::find_if(_activeSkillStatus.rbegin(), _activeSkillStatus.rend(),
            [](const ActorActiveSkillStatus& status) { return status.isReserved; });
        if (slot == _activeSkillStatus.rend())
            return false;
        SkillBlockReason reason{};
        if (CanUseSkill(*slot->skillDef, _currTarget, choice.target, reason, false, false, true)) {
            choice.skillDef = slot->skillDef;
            return true;
        }
        // Any other reason keeps the reservation for a later try. The replacement is not cast now
        // either, since the result stays false.
        if (reason == SkillBlockReason::TargetChangeFailed) {
            ClearSkillReservation(slot->slotIdx);
            ReserveNextActiveSkill();
        }
        return false;
    }

    void Actor::AskAI(SkillChoice& choice, bool isAutomatic)
    {
        if (!_AI || _globalCoolDown != 0 || _stateCoolDown != 0)
            return;
        // The target is reset first, because a failed TakeReservedSkill may have left one in the
        // choice.
        const auto ask = [&](AISkillSelectType type) {
            choice.target = nullptr;
            choice.skillDef = _AI->TrySelectSkill(type, choice.target, choice.doSkillFocus);
        };
        if (GameCommon::IsSkillTestTool()) {
            if (_ttl >= 0)
                ask(AISkillSelectType::Any);
        } else if (!isAutomatic) {
            // Under manual control the AI stays silent, except that a hold still lets its reserved
            // skill out.
            if (_simul.HasHold())
                ask(AISkillSelectType::OnlyReservedSkill);
        } else if (_idleForSkill != 0 && _targetHold.target && _targetHold.skillDef->id == _idleForSkill) {
            // The held choice is used without asking the AI, which could otherwise pick something
            // else at the end of every walk.
            choice = {_targetHold.skillDef, _targetHold.target, _targetHold.isNormalAttack};    // has arrived for it
        } else {
            ask(_battleEnabled && !_simul.HasHoldOrAISupressed() ? AISkillSelectType::Any : AISkillSelectType::OnlyReservedSkill);
        }
    }

    // An actor that can walk gets to every target.
    bool Actor::IsInReach(const SkillChoice& choice) const
    {
        if (_mover && !CanOnlyTurn(*this))
            return true;
        if (!choice.target)
            return BattleUtil::IsTargetlessSkill(*choice.skillDef);
        // Reached only by actors that turn on the spot or have no mover; a cast on oneself needs
        // no distance.
        return choice.target == this || !BattleUtil::SkillNeedMove(*this, *choice.target, choice.skillDef->distance);
    }

    // True can also mean an attack that is still cooling down. On false the choice may be half
    // filled and must not be used.
    bool Actor::ChooseNormalAttack(SkillChoice& choice)
    {
        const std::vector<int>& attackIds = _charDef->attackIds;
        // The conversion to size_t makes a negative index huge, so one comparison covers both
        // ends.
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
        // Act then only closes the distance or turns; the strike itself is held back.
        choice.isOnlyWaiting = true;
        // The held target is kept for the same attack, so waiting does not mean choosing anew on
        // each update.
        const bool isHeld = _targetHold.target && _targetHold.skillDef == &attack;
        choice.target = isHeld ? _targetHold.target : BattleUtil::TryTargetChange(*this, _currTarget, attack);
        return true;
    }

    void Actor::Act(const SkillChoice& choice)
    {
        const SkillDef& skillDef = *choice.skillDef;
        Actor* const target = choice.target;
        const bool isTargetless = BattleUtil::IsTargetlessSkill(skillDef);
        if (!target && !isTargetless)
            return;
        // Renewed only when target or skill differs, so repeating the same choice keeps the time
        // of the first one.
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
        float lead = 0;    // somebody who walks away is approached a little closer
        if (CanOnlyTurn(*this)) {
            if (isFar())
                return SetAttackTarget(nullptr, true, false);
        } else {
            // For an actor that can walk, a distance of zero or less means striking from anywhere.
            if (skillDef.distance <= 0)
                return attack();
            lead = target->IsVisuallyMoving() ? 0.2f * target->moveSpeed.live : 0;
        }
        // The check gets the wider range, the walk the plain one: with distance 4 and a moving
        // target of speed 5, NeedMove is asked with 5 and StartMove with 4.
        if (!_mover->NeedMove(*target, skillDef.distance + lead, onlyHeading))
            return attack();
        if (_mover->StartMove(*target, skillDef.distance, onlyHeading)) {
            _moveForSkill = skillDef.id;
            ChangeActorState(ActorState::Move, nullptr, nullptr, !onlyHeading);
        }
    }

    // With a _ttl of 5 a gimmick is noticed once its local time passes 15. The once-a-second test
    // keeps the warning from filling the log.
    void Actor::CheckOverstay()
    {
        constexpr float tolerance = 10;
        if (!isGimmick || _ttl < 0 || _localTime <= _ttl + tolerance || !_simul.IsEachSecond())
            return;
        if (GameCommon::IsSkillTestTool())
            Decay(0);
        else
            QvDebug::Warning("기믹액터가 너무 오래 남아있습니다: " + _debugName);
    }

}
