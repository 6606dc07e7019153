/*
 * Decides whether an actor may use a skill and on whom, and keeps its skill slots, cooldowns and
 * running skill actions in order. The action being cast is _currSkillAction; once stopped, it
 * either moves to _projectiledSkillActions to finish there or goes back to the simulator. A hit
 * can lead to further skills, each cast one skillDepth deeper, and IsTooDeep ends such chains.
 * Passive skills tied to events are looked up by their condition and cast directly, without
 * passing through CanUseSkill.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/ArrayUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Battle/Skill/SkillConditionUtil.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "Logic/Battle/Skill/StatusEffect.h"
#include "Logic/GameCommon.h"

#include <algorithm>

namespace GameLogicInternal {

    using ArrayUtil::IndexOf;

    // ---- May a skill be used now? ----

    static bool LacksHP(const Actor& actor, const SkillDef& skillDef)
    {
        return skillDef.hpUse != 0 && actor.hp + 1 < skillDef.hpUse;
    }
    // The cost must be covered in full: with an mpUse of 30, 30 MP will do and 29 will not.
    static bool LacksMP(const Actor& actor, const SkillDef& skillDef) { return skillDef.mpUse != 0 && actor.mp < skillDef.mpUse; }

    // What the actor itself says against a skill, whoever the target is.
    static SkillBlockReason GetOwnReason(const Actor& actor, const SkillDef& skillDef, bool isNormalAttack, bool ignoreGlobalCool)
    {
        // Skills that are exchanged when a fight begins are free.
        if (actor._simul._passiveExchangeType == PassiveExchangeType::None) {
            // The first obstacle found is the one reported. The global cooldown does not hold back
            // normal attacks, but the state cooldown below does; ignoreGlobalCool lifts both.
            if (!ignoreGlobalCool && !isNormalAttack && actor._globalCoolDown != 0)
                return SkillBlockReason::GlobalCool;
            if (!ignoreGlobalCool && actor._stateCoolDown != 0)
                return SkillBlockReason::StateCool;
            if (LacksHP(actor, skillDef))
                return SkillBlockReason::LowHP;
            if (LacksMP(actor, skillDef))
                return SkillBlockReason::LowMP;
        }
        // The skill's own cooldown counts even while passive skills are being exchanged.
        return actor._skillCoolManager->GetRemainTime(skillDef.id) > 0 ? SkillBlockReason::CoolDown : SkillBlockReason{};
    }

    static bool MustChangeTarget(const Actor& actor, const SkillDef& skillDef)
    {
        // A value at or beyond the end marker is broken skill data and throws, naming the skill.
        if (skillDef.targetChange >= TargetChangeType::NumOfTypes_)
            ExceptionUtil::ThrowText(skillDef.Name());
        // Confusion forces a new target even for skills that ask for none.
        return actor.HasCC(CCType::Confusion) || skillDef.targetChange > TargetChangeType::None;
    }

    static bool MeetsConditions(const Actor& actor, const SkillDef& skillDef, const Actor* target)
    {
        // While passive skills are exchanged, the skill's conditions are not tested. The client
        // then asks only whether the skill fits the dungeon, and other app types accept it.
        if (actor._simul._passiveExchangeType != PassiveExchangeType::None)
            return GameCommon::appType != AppType::Client || actor._simul.IsMatchDungeon(skillDef);
        // Without conditions the test is skipped, so a null target is no obstacle for such a
        // skill.
        return (!skillDef.HasStateCondition() && !skillDef.HasDungeonCondition())
            || SkillConditionUtil::TestCondition(skillDef, actor, target);
    }

    bool Actor::CanUseSkill(const SkillDef& skillDef, Actor* currTarget, Actor*& newTarget, SkillBlockReason& reason,
        bool isNormalAttack, bool ignoreGlobalCool, bool checkTargetChange) const
    {
        // Callers must go by the return value: newTarget may be set although a later check fails,
        // and it may be null although the skill is allowed, when the current target cannot be
        // targeted and no change of target is asked for.
        newTarget = nullptr;
        reason = GetOwnReason(*this, skillDef, isNormalAttack, ignoreGlobalCool);
        if (reason != SkillBlockReason{})
            return false;

        const auto isTargetable = [&](const Actor* target) { return target && target->CanTargetBy(_teamType); };
        // The first case that fits decides: the given target unchecked, then a target held for
        // this very skill, then a change of target, then the current target. A held target
        // therefore wins even over confusion. The held skill is compared by address, not by id.
        if (!checkTargetChange) {
            newTarget = currTarget;
        } else if (_targetHold.skillDef == &skillDef && isTargetable(_targetHold.target)) {
            newTarget = _targetHold.target;
        } else if (MustChangeTarget(*this, skillDef)) {
            newTarget = BattleUtil::TryTargetChange(const_cast<Actor&>(*this), currTarget, skillDef);    // maybe itself
            if (!newTarget)
                reason = SkillBlockReason::TargetChangeFailed;
        } else if (isTargetable(currTarget)) {
            newTarget = currTarget;
        }

        const bool revives = skillDef.deal == DealType::Revive || skillDef.deal == DealType::Immortal;
        // The checks from here on run only while no reason is set, so an earlier one is not
        // overwritten.
        if (reason == SkillBlockReason{} && revives && !_simul.HasRevivableActorBySkill(_teamType))
            reason = SkillBlockReason::NoRevivableActors;
        // Comes after the choice of target because the conditions are tested against the new
        // target, not the current one.
        if (reason == SkillBlockReason{} && !MeetsConditions(*this, skillDef, newTarget))
            reason = SkillBlockReason::ConditionFailed;
        return reason == SkillBlockReason{};
    }

    bool Actor::CanUseSkill(const SkillDef& skillDef) const
    {
        Actor* newTarget = nullptr;
        SkillBlockReason reason{};
        // Asks for the current target as an ordinary skill, with cooldowns and target change
        // applied; the chosen target and the reason are thrown away.
        return CanUseSkill(skillDef, _currTarget, newTarget, reason, false, false, true);
    }

    SkillBlockReason Actor::GetSkillDisabledReason(const SkillDef& skillDef, bool isNormalAttack) const
    {
        // Unlike CanUseSkill, this gathers the reasons as combined flags instead of stopping at
        // the first. It tests neither target nor conditions, and makes no exception for an
        // exchange of passive skills.
        SkillBlockReason reasons{};
        const auto add = [&](bool holds, SkillBlockReason reason) {
            if (holds)
                reasons = reasons | reason;
        };
        // A skill counts as being cast until its first impact; after that this reason no longer
        // applies, though the action may still run.
        add(_currSkillAction && &_currSkillAction->GetSkillDef() == &skillDef && _currSkillAction->GetImpactTimePassedCnt() == 0,
            SkillBlockReason::IsCasting);
        add(!isNormalAttack && _globalCoolDown != 0, SkillBlockReason::GlobalCool);
        add(_stateCoolDown != 0, SkillBlockReason::StateCool);
        add(LacksHP(*this, skillDef), SkillBlockReason::LowHP);
        add(LacksMP(*this, skillDef), SkillBlockReason::LowMP);
        add(_skillCoolManager->GetRemainTime(skillDef.id) > 0, SkillBlockReason::CoolDown);
        return reasons;
    }

    // ---- Reservations ----

    void Actor::ReserveNextActiveSkill()
    {
        // Starts with the slot after the last one and wraps round. With 3 slots and last = 1 the
        // order is 2, 0, 1; with last = -1 it is 0, 1, 2. The index is set to -1 first and stays
        // so when there are no slots or the AI allows none of their skills. An empty list also
        // never reaches the modulo.
        const int slotCnt = int(_activeSkillStatus.size()), last = std::exchange(_currActiveSkillIndex, -1);
        for (int i = 1; i <= slotCnt; i++) {
            const int slotIdx = (last + i) % slotCnt;
            ActorActiveSkillStatus& slot = _activeSkillStatus[size_t(slotIdx)];
            if (_AI && !_AI->IsSkillAllowed(slot.skillDef->id))
                continue;
            _currActiveSkillIndex = slotIdx;
            slot.SetStateReserved();
            return _simul.Raise(GMSkillReservationChanged{.actor = this, .skillIdx = slotIdx});
        }
    }

    void Actor::SetSkillReservation(int slotIdx)
    {
        // A slot that does not exist or is already reserved is left alone, so the event is raised
        // only for a real change. ClearSkillReservation mirrors this.
        if (!GetActiveSkillStatus(slotIdx) || _activeSkillStatus[size_t(slotIdx)].isReserved)
            return;
        _activeSkillStatus[size_t(slotIdx)].SetStateReserved();
        _simul.Raise(GMSkillReservationChanged{.actor = this, .skillIdx = slotIdx});
    }

    void Actor::ClearSkillReservation(int slotIdx)
    {
        if (!GetActiveSkillStatus(slotIdx) || !_activeSkillStatus[size_t(slotIdx)].isReserved)
            return;
        _activeSkillStatus[size_t(slotIdx)].ClearStateReserved();
        _simul.Raise(GMSkillReservationChanged{.actor = this, .skillIdx = slotIdx});
    }

    void Actor::ReserveSkillById(int skillId)
    {
        // Slot 0 is created if need be and then overwritten with the wanted skill, whichever one
        // it held before.
        if (_activeSkillStatus.empty())
            _activeSkillStatus.emplace_back();
        _activeSkillStatus.front().Init(0, &GetSkillDef(skillId));
        SetSkillReservation(0);
    }

    bool Actor::ReserveSkillByIdx(int skillIdx)
    {
        // The id is -1 for an empty slot or an index out of range. Unlike ReserveSkillById, this
        // only initialises the slot again and does not call SetSkillReservation.
        const int skillId = GetSituationalActiveSkillId(skillIdx);
        if (skillId == -1 || !GetActiveSkillStatus(skillIdx))
            return false;
        _activeSkillStatus[size_t(skillIdx)].Init(skillIdx, &GetSkillDef(skillId));
        return true;
    }

    void Actor::ClearActiveSkillStatus(const SkillDef& skillDef)
    {
        // Slots are matched by the address of the definition, so another definition object with
        // the same id would not be found. A skill that fills no slot is ignored.
        const auto slot = std::ranges::find(_activeSkillStatus, &skillDef, &ActorActiveSkillStatus::skillDef);
        if (slot != _activeSkillStatus.end())
            slot->ClearStateCasting();
    }

    // ---- Orders ----

    void Actor::UseSkill(int skillId, bool force, bool doSkillFocus)
    {
        const SkillDef& skillDef = GetSkillDef(skillId);
        if (_AI)
            _AI->ReserveSkill(&skillDef, true, force, doSkillFocus);
        // Lifts the global and the skill's own cooldown so that they do not block the order. The
        // state cooldown and the costs still apply. Without an AI nothing is reserved, but the
        // cooldowns are cleared all the same.
        _globalCoolDown = 0;
        _skillCoolManager->ClearCoolDown(skillDef.id);
    }

    void Actor::UseSkillByName(const std::string& skillName, bool force)
    {
        UseSkill(GetSkillDefByName(skillName).id, force, false);
    }

    void Actor::UseSkillForCutScene(int skillId)
    {
        if (!_simul.HasHold())
            return QvDebug::Error("컷씬용 스킬연출을 했지만 현재 전투홀드상태가 아닙니다.");
        // Not forced, so a goal with a callback outlives the scene.
        StopMove_(false, false);
        // Must precede the change to Attack: stopping a skill of an attacking actor puts it back
        // to Idle.
        StopCurrSkillAction();
        ChangeActorState(ActorState::Attack, &GetSkillDef(skillId));
    }

    void Actor::AllowSkills(const std::vector<int>& skillIds)
    {
        if (!_AI)
            return;
        std::vector<const SkillDef*> skillDefs;
        for (const int skillId : skillIds)
            skillDefs.push_back(&GetSkillDef(skillId));
        _AI->AllowSkills(std::move(skillDefs));
        // A reservation made earlier may name a skill that is no longer allowed. Only the
        // reservation is taken back; the index stays, so ReserveNextActiveSkill goes on from
        // there.
        if (const ActorActiveSkillStatus* next = GetActiveSkillStatus(_currActiveSkillIndex);
            next && !_AI->IsSkillAllowed(next->skillDef->id))
            _activeSkillStatus[size_t(_currActiveSkillIndex)].ClearStateReserved();
    }

    void Actor::AllowSkillsByName(const std::vector<std::string>& skillNames)
    {
        std::vector<const SkillDef*> skillDefs;
        for (const std::string& name : skillNames)
            skillDefs.push_back(&GetSkillDefByName(name));
        if (_AI)
            _AI->AllowSkills(std::move(skillDefs));
    }

    // ---- Look-ups ----

    const SkillDef* Actor::FindSkillDef(int skillId) const
    {
        // The actor's own version of a skill takes precedence over the one in the database.
        const auto own = _skillDefModDic.find(skillId);
        return own != _skillDefModDic.end() ? own->second : SkillDB::Get().FindDef(skillId);
    }

    const SkillDef& Actor::GetSkillDefByName(const std::string& skillName) const
    {
        // The database is used only to turn the name into an id; the definition itself then comes
        // from the actor's own look-up.
        return GetSkillDef(SkillDB::Get().GetDefByName(skillName).id);
    }

    int Actor::GetSkillLv(const SkillDef& skillDef) const
    {
        // A level fixed in the skill wins over the actor's levels; -1 means that there is none.
        if (skillDef.customSkillLv() != -1)
            return skillDef.customSkillLv();
        const int activeIdx = GetActiveSkillIdx(skillDef.id), extraIdx = IndexOf(_charDef->exSkillIds, skillDef.id);
        if (!_skillLvs || (activeIdx == -1 && extraIdx == -1))
            return _lv0;
        // One list holds the levels of the active skills followed by those of the extra ones. With
        // 4 active skills, the extra skill at index 1 has its level at 4 + 1 = 5. A skill in
        // neither list has already been answered with _lv0.
        const size_t idx = activeIdx != -1 ? size_t(activeIdx) : _charDef->skillIds.size() + size_t(extraIdx);
        if (idx < _skillLvs->size())
            return (*_skillLvs)[idx];
        QvDebug::Warning("Character.skillLvs Length Mismatch.");
        return 0;
    }

    CoolLeftInfo Actor::GetSkillCoolLeft(int skillIdx, bool isExtendedSkill) const
    {
        const std::vector<int>& skillIds = isExtendedSkill ? _charDef->exSkillIds : _charDef->skillIds;
        // A negative index becomes a huge number in the cast, so one comparison catches both ends.
        // An id of -1 marks an empty slot.
        if (size_t(skillIdx) >= skillIds.size() || skillIds[size_t(skillIdx)] == -1)
            return {};
        const SkillDef& skillDef = GetSkillDef(skillIds[size_t(skillIdx)]);
        return {skillDef.coolTime, _skillCoolManager->GetRemainTime(skillDef.id)};
    }

    float Actor::GetCondSkillCoolLeft(int index) const
    {
        return size_t(index) < _condSkillDefs.size() ? _skillCoolManager->GetRemainTime(*_condSkillDefs[size_t(index)]) : 0;
    }

    const ISkillAction* Actor::GetCurrSkillAction() const { return _currSkillAction; }

    const ActorActiveSkillStatus* Actor::GetActiveSkillStatus(int slotIdx) const
    {
        // The pointer leads into the vector's own storage and must not be kept across changes to
        // the list.
        return size_t(slotIdx) < _activeSkillStatus.size() ? &_activeSkillStatus[size_t(slotIdx)] : nullptr;
    }

    int Actor::GetSituationalActiveSkillId(int slotIdx) const
    {
        return size_t(slotIdx) < _charDef->skillIds.size() ? _charDef->skillIds[size_t(slotIdx)] : -1;
    }

    int Actor::GetActiveSkillIdx(int skillId) const { return IndexOf(_charDef->skillIds, skillId); }
    int Actor::GetActiveSkillIdxCasting() const
    {
        // Gives -1 also when the running skill is not one of the active ones, such as a normal
        // attack.
        return _currSkillAction ? GetActiveSkillIdx(_currSkillAction->GetSkillDef().id) : -1;
    }
    int Actor::GetActiveSkillIdxPreparingFire() const
    {
        // Once the first impact has passed, the skill no longer counts as preparing.
        return _currSkillAction && _currSkillAction->GetImpactTimePassedCnt() == 0 ? GetActiveSkillIdxCasting() : -1;
    }

    void Actor::GetAllActiveSkillTargetSfxes(std::vector<SfxRef>& sfxes) const
    {
        if (_currSkillAction)
            _currSkillAction->GetAllActiveSkillTargetSfxes(sfxes);
        // Actions that were set aside to finish still have effects on their targets, so they are
        // asked as well.
        for (const SkillAction* action : _projectiledSkillActions)
            action->GetAllActiveSkillTargetSfxes(sfxes);
    }

    // ---- The end of a cast ----

    // Skills that a scenario forces during a hold cost no time.
    void Actor::OnSkillCastSuccess(SkillAction& action)
    {
        const SkillDef& skillDef = action.GetSkillDef();
        if (!action.IsNormalAttack())
            ClearActiveSkillStatus(skillDef);
        const BattleCheats& cheats = _simul.cheats;
        // The MP cheat of the actor's own team also spares the cooldown, but only together with
        // battleCheat and only for active skills.
        const bool isFree = (_teamType == TeamType::Ally && cheats.allyDontConsumeMP)
            || (_teamType == TeamType::Enemy && cheats.enemyDontConsumeMP);
        // _forceBattle holds the number of the hold it was set for, so a value left from an
        // earlier hold does not match the present one.
        const bool isForced = _simul.HasHold() && _forceBattle == _simul._holdSeqNo;
        if (!isForced && !(cheats.battleCheat && isFree && IsActiveSkill(skillDef.id)))
            _skillCoolManager->StartCoolDown(skillDef);
    }

    // A failed cast frees the slot but, unlike a successful one, starts no cooldown.
    void Actor::OnSkillCastFail(SkillAction& action) { ClearActiveSkillStatus(action.GetSkillDef()); }

    void Actor::StopCurrSkillAction()
    {
        if (!_currSkillAction)
            return;
        // The action stays current while it is stopped and the state changes. Either step may
        // already take it away, hence the second test for null after the exchange.
        _currSkillAction->Stop();
        if (_actorState == ActorState::Attack)
            ChangeActorState(ActorState::Idle);
        SkillAction* const action = std::exchange(_currSkillAction, nullptr);
        // An action that still has something to finish is kept in the list; another one is
        // released and must not be touched again.
        if (action && action->IsWaitFinishing())
            _projectiledSkillActions.push_back(action);
        else if (action)
            _simul.ReleaseSkillActionObj(*action);
    }

    void Actor::RemoveSkillActions()
    {
        // Harsher than StopCurrSkillAction: actions still waiting to finish are destroyed too, and
        // the actor's state is left as it is.
        const auto remove = [&](SkillAction& action) {
            action.Destroy();
            _simul.ReleaseSkillActionObj(action);
        };
        // The member is emptied before the action is destroyed, so nothing called on the way finds
        // a dying action there.
        if (SkillAction* const current = std::exchange(_currSkillAction, nullptr))
            remove(*current);
        // A force meant for a single skill ends with that skill; a lasting one stays.
        if (std::exchange(_forceBattleOneTimeSkill, false))
            _forceBattle = -1;
        for (SkillAction* action : _projectiledSkillActions)
            remove(*action);
        _projectiledSkillActions.clear();
    }

    void Actor::CancelSkillActionExceptActiveSkill()
    {
        // Normal attacks and other skills outside the active slots are cut short, while an active
        // skill runs on.
        if (_currSkillAction && !IsActiveSkill(_currSkillAction->GetSkillDef().id))
            StopCurrSkillAction();
    }

    void Actor::StopSkillFocus()
    {
        if (_currSkillAction)
            _currSkillAction->StopActionFocus();
    }

    // ---- Skills that follow from others ----

    static bool IsTooDeep(int skillDepth)
    {
        // Depth 5 still passes and 6 is refused. A skill at depth 5 can thus cast one more at
        // depth 6, which then adds nothing further.
        constexpr int maxDepth = 5;
        if (skillDepth > maxDepth)
            QvDebug::Error("SkillAction Depth is too deep.");
        return skillDepth > maxDepth;
    }

    void Actor::CreateAddSkill(
        Actor* caster, Actor& target, const SkillDef& skillDef, int skillLv, const CombatResult* result, int skillDepth)
    {
        if (IsTooDeep(skillDepth) || !caster)
            return;
        // Without a result the added skills are still cast, with 0 as the previous damage, but the
        // buffs below are not asked.
        const int64_t dealPnt = result ? result->recvDealPnt : 0;
        caster->CastAddSkills(target, skillDef, skillLv, dealPnt, skillDepth);
        // Buffs answer only a direct damaging hit at depth 0. If skills cast by buffs counted as
        // well, two actors could keep answering each other until the depth limit.
        if (skillDepth != 0 || !result || (skillDef.deal != DealType::Damage && skillDef.deal != DealType::DamageDiv))
            return;

        const bool isCritical = result->judgeType == CombatJudgeType::Critical;
        const auto castByBuff = [&](Actor& holder, Actor& other, BuffType buffType) {
            if (holder.HasBuff(buffType))
                holder.CreateAddSkillByBuffOfAtkCallAdd(buffType, other, dealPnt, skillLv, skillDepth);
        };
        // The attacker's buffs cast on the target, the target's buffs cast back on the attacker. A
        // critical hit sets off both the general and the critical kind on either side.
        castByBuff(*caster, target, BuffType::AtkCallAdd);
        if (isCritical)
            castByBuff(*caster, target, BuffType::AtkCriCallAdd);
        castByBuff(target, *caster, BuffType::HitCallAdd);
        if (isCritical)
            castByBuff(target, *caster, BuffType::HitCriCallAdd);
    }

    void Actor::CastAddSkills(Actor& target, const SkillDef& baseSkillDef, int skillLv, int64_t dealPnt, int skillDepth)
    {
        const std::vector<int>&skillIds = baseSkillDef.addSkill, &chances = baseSkillDef.addSkillPer;
        // Skills and chances are paired by index and the shorter list sets the limit: with 3
        // skills and 2 chances, the third is never cast. Each pair is drawn on its own, so several
        // may be cast or none.
        for (size_t i = 0; i < std::min(skillIds.size(), chances.size()); i++) {
            if (!BattleRandom::ProbTestWithPercent(chances[i]))
                continue;
            const SkillDef& skillDef = GetSkillDef(skillIds[i]);
            if (_simul.PassiveExchangeConditionMatchTest_ForAddSkillsAndSiblingSkills(skillDef))
                SkillAction::CastNow({.caster = this,
                                         .target = &target,
                                         .skillDef = &skillDef,
                                         .prevDealPnt = dealPnt,
                                         .skillDepth = skillDepth + 1,
                                         .skillLv = skillLv},
                    true);
        }
    }

    // What is cast may change the list of effects: it is walked by index, with the size of the moment.
    void Actor::CreateAddSkillByBuffOfAtkCallAdd(BuffType buffType, Actor& target, int64_t dealPnt, int skillLv, int skillDepth)
    {
        for (size_t i = 0; i < _statusEffects.size(); i++) {
            const SkillDef& buffDef = _statusEffects[i]->GetSkillDef();
            if (buffDef.buff != buffType)
                continue;
            // buffParam is the id of the skill to cast and buffAdd its chance in percent. An
            // unknown id is logged and skipped, and the remaining effects still get their turn.
            const SkillDef* const skillDef = FindSkillDef(buffDef.buffParam);
            if (!skillDef)
                QvDebug::Error(Format("Skill({0}) has the Invalid buffParam:{1}", buffDef.id, buffDef.buffParam));
            else if (BattleRandom::ProbTestWithPercent(buffDef.buffAdd)
                && _simul.PassiveExchangeConditionMatchTest_ForAddSkillsAndSiblingSkills(*skillDef))
                SkillAction::CastNow({.caster = this,
                                         .target = &target,
                                         .skillDef = skillDef,
                                         .prevDealPnt = dealPnt,
                                         .skillDepth = skillDepth + 1,
                                         .skillLv = skillLv},
                    true);
        }
    }

    // All chances are drawn before the first skill is cast.
    void Actor::CastNormAtkProbSkills(Actor& caster, Actor& target, int skillLv, int skillDepth, const CombatResult& result)
    {
        if (IsTooDeep(skillDepth))
            return;
        // Collecting the ids first also protects the loop below it: casting may change the list of
        // effects, which would invalidate its iterators.
        std::vector<int> skillIds;
        for (const auto& effect : caster._statusEffects) {
            const BuffType type = effect->GetBuffType();
            if (type != BuffType::NormAtkProbCC && type != BuffType::NormAtkProbSkill)
                continue;
            if (BattleRandom::ProbTestWithPertth(effect->GetBuffValAdd() + effect->GetBuffValMul()))
                skillIds.push_back(effect->GetBuffParam());
        }
        for (const int skillId : skillIds)
            SkillAction::CastNow({.caster = &caster,
                                     .target = &target,
                                     .skillDef = &caster.GetSkillDef(skillId),
                                     .prevDealPnt = result.recvDealPnt,
                                     .skillDepth = skillDepth + 1,
                                     .skillLv = skillLv},
                false);
    }

    void Actor::CastSkillOnDied()
    {
        // Only the first matching skill is cast. It starts at depth 1, so it does not count as a
        // direct hit in the depth test of CreateAddSkill. The target may be null when the actor
        // had none.
        if (const SkillDef* const skillDef = FindPassiveSkillByEventCondition(SkillEventConditionType::SelfDied))
            SkillAction::CastNow({.caster = this, .target = _currTarget, .skillDef = skillDef, .skillDepth = 1});
    }

    // ---- Passive skills ----

    // A hero has as many of its extra skills as it has stars, anybody else those that it has levels for.
    bool Actor::HasPassiveSkill(int skillId) const
    {
        if (!_skillLvs)
            return false;
        // Without a slot, the levels left after the active skills decide: 7 levels and 4 active
        // skills make the first 3 extra skills owned. With a slot the character's rarity is the
        // number. The order of exSkillIds therefore matters.
        const int ownedCnt = _slotIdx == -1 ? int(_skillLvs->size()) - int(_charDef->skillIds.size()) : _charDef->rarity;
        const int idx = IndexOf(_charDef->exSkillIds, skillId);
        return idx != -1 && idx < ownedCnt;
    }

    const SkillDef* Actor::FindPassiveSkillByEventCondition(SkillEventConditionType condition) const
    {
        const SkillDef* first = nullptr;
        // The walk cannot be broken off, so it goes through all matches and keeps the first.
        ForEachPassiveSkillByEventCondition(condition, [&](const SkillDef& skillDef) { first = first ? first : &skillDef; });
        return first;
    }

    // Who is called back may give the actor other skills.
    void Actor::ForEachPassiveSkillByEventCondition(
        SkillEventConditionType condition, const std::function<void(const SkillDef&)>& callback) const
    {
        const auto tryCall = [&](const SkillDef& skillDef) {
            if (skillDef.eventCondType == condition)
                callback(skillDef);
        };
        // The list is fetched anew and its size read again on each round, because a callback may
        // change it. Without an AI the character's extra skills are walked as they stand, without
        // asking HasPassiveSkill.
        if (_AI)
            for (size_t i = 0; i < _AI->GetEventCondPassiveSkills().size(); i++)
                tryCall(*_AI->GetEventCondPassiveSkills()[i]);
        else
            for (size_t i = 0; i < _charDef->exSkillIds.size(); i++)
                tryCall(GetSkillDef(_charDef->exSkillIds[i]));
    }

    void Actor::TryDirectCastPassiveSkillsByEventCondition(SkillEventConditionType condition, Actor* defaultTarget)
    {
        // A target found here holds for the whole round, even if a cast changes _currTarget. If
        // there is none, TryDirectCastPassiveSkill looks at _currTarget again for each skill.
        Actor* const target = defaultTarget ? defaultTarget : _currTarget;
        ForEachPassiveSkillByEventCondition(
            condition, [&](const SkillDef& skillDef) { TryDirectCastPassiveSkill(skillDef, target); });
    }

    void Actor::TryDirectCastPassiveSkill(const SkillDef& skillDef, Actor* defaultTarget)
    {
        // Neither costs nor cooldowns are checked here, and the level is _lv0 instead of the one
        // GetSkillLv would give.
        SkillAction::CastNow(
            {.caster = this, .target = defaultTarget ? defaultTarget : _currTarget, .skillDef = &skillDef, .skillLv = _lv0},
            true);
    }

}
