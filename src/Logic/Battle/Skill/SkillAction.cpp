/*
 * Runs one use of a skill, from the precast through the cast to its end. Init has to come first,
 * since the other methods use the caster, the skill and its look without checking them. After
 * that, OnSimUpdate moves the time of the stage on and fires the impacts or ticks that are due,
 * the first of which pays the cost. Siblings are further actions acquired from the simulator,
 * which follow the stages of the one that started them and are given back in Destroy. The number
 * of projectiles in flight decides whether a finished cast still has to wait.
 */
#include "Logic/Battle/Skill/SkillAction.h"

#include "DB/SkillDB.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/CombatUtil.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/GameCommon.h"

#include <algorithm>

namespace GameLogicInternal {

    SkillAction::SkillAction(BattleSimulator& simul) : _simul(simul), _show(simul) {}
    SkillAction::~SkillAction() = default;

    static bool LaunchesPickup(const SkillVisualDef& visual)
    {
        return visual.isProjectile && std::ranges::any_of(visual.projectileSfxes, [](const SfxEntry& entry) {
            return entry.projType == ProjectileType::PickupMissile;
        });
    }

    void SkillAction::Init(const SkillActionInit& init)
    {
        // The object may have served another skill, and what that left behind must not reach this
        // one.
        Reset();
        _caster = init.caster;
        _target = init.target;
        // Kept beside the pointer, so that HasLostTarget can tell when the actor behind it is no
        // longer the same.
        _origTargetActorId = _target ? _target->_actorId : -1;
        _skillDef = init.skillDef;
        _visDef = &SkillDB::Get().GetSkillVisualDef(*_skillDef, _caster->_costumeDef);
        _show.Begin(*_caster, *_skillDef, *_visDef);
        _forceSkillFocus = init.forceSkillFocus;
        _skillDepth = init.skillDepth;
        // Taken here, while _target is still the actor itself and not the marked place that a
        // meteor aims at.
        _dealSource = CombatUtil::GetDealSource(_skillDef->dealSrcType, _caster, _target, init.prevDealPnt);
        _isNormalAttack = init.isNormalAttack;
        // Needed before IsHead and HasFlowFlag are asked. An action without a given head is its
        // own.
        _headAction = init.headAction ? init.headAction : this;
        _instId = ++_instIdGen;
        // The level comes from the skill's own setting, then from the caller, and else from the
        // caster, with -1 for not set. A sibling without a level takes that of its head.
        _skillLv = _skillDef->customSkillLv() != -1 ? _skillDef->customSkillLv() : init.skillLv;
        if (_skillLv == -1)
            _skillLv = IsHead() ? _caster->GetSkillLv(*_skillDef) : _headAction->_skillLv;
        const bool isDrag = _skillDef->drag != SkillDragType::None;
        QvDebug::Assert(!isDrag || _skillDef->impactTimes.size() > 1, "A skill that drags needs more than one impact.");
        LogUse("UseSkill");

        InitImpacts();
        // There are no siblings yet, so this moves only the action itself. Each sibling enters its
        // first stage in its own Init.
        ChangeStage(HasFlowFlag(CastPart::Precast) ? SkillActionStage::Precasting : SkillActionStage::Casting);
        InitSiblings();
        if (IsHead())
            _simul.Raise(GMSkillUse{.actor = _caster, .target = _target, .skillId = _skillDef->id});
        // Stands after the siblings and the event, which are to get the actor and not the place.
        if (_target && Has(_skillDef->flags, SkillFlags::Meteor))
            _target = &_simul.MarkPlaceOf(*_target);
        if (_skillDef->drag == SkillDragType::Full)
            GatherDragActors();
    }

    void SkillAction::Reset()
    {
        _stage = SkillActionStage::None;
        _stageTime = 0;
        _impactTimePassedCnt = _flyingProjectileCnt = 0;
        _hitActors.clear();
        _hasHitActors = false;
        _hitActorsBuffCapaStates.clear();
        _hitActorsOrigPos.clear();
        _hitActorsFullPos.clear();
        _dragState = DragState::None;
        // The siblings are only forgotten here. Giving them back is the work of ReleaseSiblings,
        // which has to come earlier.
        _siblingActions.clear();
    }

    // The look says which impacts hit and which one starts a drag. The first hit that may give the status effect moves on to
    // one that hits at all.
    void SkillAction::InitImpacts()
    {
        const std::vector<float>& times = _skillDef->impactTimes;
        _castImpactFlags.clear();
        // An older look and a skill with ticks leave the list empty, which HasImpactFlag takes to
        // mean that every impact hits.
        if (_visDef->version >= SkillVisualDef::CURRENT_VERSION && _skillDef->tickTime == 0) {
            _castImpactFlags = _visDef->castImpactFlags;
            // Brings the list to one entry per impact: surplus ones are cut off, absent ones are
            // filled with zero.
            _castImpactFlags.resize(times.size());
        }
        _seImpactIdx = _skillDef->seImpactIdx;
        if (_seImpactIdx >= 0 && !HasImpactFlag(_seImpactIdx, CastImpactFlags::Hit))
            for (int i = _seImpactIdx + 1; i < int(times.size()); i++)
                if (HasImpactFlag(i, CastImpactFlags::Hit))
                    _seImpactIdx = i;

        _isProjectile = _visDef->isProjectile;
        _hasProjectilePostOp = LaunchesPickup(*_visDef);
        // The first tick falls on the first impact time, or right at the start of the cast when
        // there is none.
        _nextTickTime = IsLoopSkill() && !times.empty() ? times.front() : 0;
    }

    // Skills that are cast at the same moment, each as far as it may be used.
    void SkillAction::InitSiblings()
    {
        constexpr int maxCnt = 32;    // a skill may name itself
        for (const int siblingId : _skillDef->siblingSkillIds) {
            // Siblings make their own siblings inside Init, and the numbers rise with each action.
            // Under a head numbered 100, action 133 is the first to be refused, which ends a skill
            // that names itself.
            if (_instId - _headAction->_instId > maxCnt)
                return QvDebug::Error(Format("Skill {0} has too many siblings.", _headAction->_skillDef->id));
            const SkillDef& sibling = _caster->GetSkillDef(siblingId);
            Actor* newTarget = nullptr;
            SkillBlockReason reason{};
            const bool changesTarget = sibling.targetChange != _skillDef->targetChange;
            // A sibling that cannot be used is left out without holding up the others.
            if (!_caster->CanUseSkill(sibling, _target, newTarget, reason, _isNormalAttack, true, changesTarget))
                continue;
            SkillAction& action = _simul.AcquireSkillActionObj();
            action.Init({.caster = _caster,
                .target = newTarget,
                .skillDef = &sibling,
                .skillDepth = _skillDepth,
                .headAction = _headAction});
            _siblingActions.push_back(&action);
        }
    }

    void SkillAction::LogUse(std::string_view what) const
    {
        // Asks first whether the line is wanted, which saves building the text.
        if (!_isNormalAttack && LogService::IsWanted(LogCat::SkillAction))
            QvDebug::Log(LogCat::SkillAction,
                Format("<color=Orange>[{0}] {1} [{2},{3}] depth:{4}</color>", _caster->_debugName, what, _skillDef->id,
                    _skillDef->Name(), _skillDepth));
    }

    // The head's look decides, so siblings go through the same stages as their head whatever their
    // own look says.
    bool SkillAction::HasFlowFlag(int flag) const { return _headAction->_visDef->HasFlowFlag(flag); }
    bool SkillAction::IsLoopSkill() const { return _skillDef->tickTime > 0; }
    bool SkillAction::HasImpactFlag(int impactIdx, CastImpactFlags flag) const
    {
        // Without a list, every impact hits and has no other flag.
        if (_castImpactFlags.empty())
            return flag == CastImpactFlags::Hit;
        // The cast turns a negative index into a huge one, so a single comparison rejects both
        // ends.
        return size_t(impactIdx) < _castImpactFlags.size() && Has(_castImpactFlags[size_t(impactIdx)], flag);
    }

    // ---- Stages ----

    void SkillAction::ChangeStage(SkillActionStage newStage)
    {
        const bool isActing = _stage != SkillActionStage::WaitFinish && _skillDepth == 0 && _visDef->castAnim != AnimId::None;
        if (isActing && _caster->_actorState != ActorState::Attack)
            QvDebug::Assert(
                false, Format("[{0}] actorState must be 'Attack' (curr={1})", _caster->_debugName, _caster->_actorState));

        if (newStage == SkillActionStage::Precasting) {
            if (IsHead())
                _caster->ChangeCastState(CastState::PrecastLoop, _skillDef);
            _show.CreateEffects(*_caster, _target, SkillVisualPhase::Precast);
        } else if (newStage == SkillActionStage::Casting) {
            if (IsHead() && _skillDepth == 0)
                _caster->ChangeCastState(HasFlowFlag(CastPart::Cast) ? CastState::CastInstant : CastState::CastLoop, _skillDef);
            _show.EndPhase(SkillVisualPhase::Precast);
            StartCast();
        }
        _stage = newStage;
        // Impact times therefore count from the start of the cast and not of the precast. What the
        // precast ran over is not carried on.
        _stageTime = 0;
        // Siblings that are in the stage already are passed over, or their effects would start a
        // second time.
        for (size_t i = 0; i < _siblingActions.size(); i++)
            if (_siblingActions[i]->_stage != newStage)
                _siblingActions[i]->ChangeStage(newStage);
    }

    void SkillAction::StartCast()
    {
        const bool isHero = _caster->_teamType == TeamType::Ally && _caster->_slotIdx >= 0;
        // A party hero gets the focus only for the head action. A forced focus is given to any
        // caster and to siblings as well.
        if (_forceSkillFocus || (isHero && IsHead())) {
            const bool isActive = _caster->IsActiveSkill(_skillDef->id);
            const bool isTest = GameCommon::appType == AppType::SkillTestTool && _simul.cheats.enableSkillFocusOnTestScene;
            if (isActive || _forceSkillFocus || isTest)
                _show.StartActionFocus(_target, GetFocusImpactTime(), _forceSkillFocus);
            if (isActive && _caster->_slotIdx == 0)
                _simul.AddCastTime(0);
        }
        const bool isLoop = _visDef->castFlow == CastFlowType::L;
        _show.CreateEffects(*_caster, _target, isLoop ? SkillVisualPhase::CastLoop : SkillVisualPhase::Cast);
        _show.PlayMiscFXs(FxStartStage::AtCast);
    }

    // The first impact of a skill that goes on, the last one of others.
    float SkillAction::GetFocusImpactTime() const
    {
        const std::vector<float>& times = _skillDef->impactTimes;
        return times.empty() ? 0 : HasFlowFlag(CastPart::Loop) ? times.front() : times.back();
    }

    void SkillAction::OnSimUpdate(float deltaTime)
    {
        const CallGuard guard(*this);
        _stageTime += deltaTime;
        // Blows still to come are dropped. During the precast nothing has hit yet, so Stop also
        // cancels the skill.
        if (HasLostTarget()) {
            if (_stage == SkillActionStage::Casting)
                EndCastStage(false);
            else if (_stage == SkillActionStage::Precasting)
                Stop();
        }
        // The stage is read anew, as the block above may have ended the cast.
        if (_stage == SkillActionStage::Casting)
            UpdateCasting(deltaTime);
        else if (_stage == SkillActionStage::Precasting && _stageTime > _skillDef->precastDT)
            ChangeStage(SkillActionStage::Casting);
    }

    // A normal attack of several blows stops when its target has fallen, unless only the last blow is left.
    bool SkillAction::HasLostTarget() const
    {
        const int impactCnt = int(_skillDef->impactTimes.size());
        // With three impacts, the attack can be broken off while none or one has passed. Once two
        // have, the last blow is carried out.
        if (!_isNormalAttack || !IsHead() || impactCnt < 2 || _impactTimePassedCnt >= impactCnt - 1)
            return false;
        // The pointer is null when the actor was removed, and a different id means that it now
        // stands for someone else.
        return !_target || _target->_actorState == ActorState::Dead || _target->_actorId != _origTargetActorId;
    }

    void SkillAction::UpdateCasting(float deltaTime)
    {
        // Negative until the impact that the focus is timed for, positive after it.
        _show.UpdateActionFocus(_stageTime - GetFocusImpactTime());
        if (IsLoopSkill())
            UpdateTicks();
        else
            UpdateImpacts(deltaTime);

        const bool hasHitAll = IsLoopSkill() || _impactTimePassedCnt >= int(_skillDef->impactTimes.size());
        // A skill whose projectile is to be picked up again stays in its cast until none is in
        // flight.
        const bool awaitsCatch = _hasProjectilePostOp && _flyingProjectileCnt > 0;
        // The stage has to be asked about again: an impact above that could not be paid for has
        // ended the cast already, and EndCastStage asserts that it still runs.
        if (_stage == SkillActionStage::Casting && _stageTime >= _skillDef->castDT && hasHitAll && !awaitsCatch
            && _caster->_actorState != ActorState::Dead)
            EndCastStage(false);
    }

    // A skill that repeats itself: one impact every tick.
    void SkillAction::UpdateTicks()
    {
        if (_stageTime >= _nextTickTime) {
            // Counted from the time that was due, not from now, so delays do not add up. A first
            // tick at 0.5 with a tick time of 0.3 is followed by 0.8 and 1.1. One update fires one
            // tick at most, and a tick that is overdue comes with the next update.
            _nextTickTime += _skillDef->tickTime;
            FireNextImpact(ConsumeMPOrHP(_impactTimePassedCnt));
        }
    }

    void SkillAction::UpdateImpacts(float deltaTime)
    {
        const std::vector<float>& times = _skillDef->impactTimes;
        // Tested before the first impact only, when nothing has been paid yet. For the same
        // reason, Stop cancels the skill.
        if (_skillDef->drag == SkillDragType::TeleportBehind && _impactTimePassedCnt == 0 && _target && !CanTeleport()) {
            _caster->OnSkillCastFail(*this);
            return Stop();
        }
        // Comes before the impacts, because a drag that is running holds back the next one.
        UpdateDrag(deltaTime);
        const size_t next = size_t(_impactTimePassedCnt);
        // One impact per update at most, even when a long step passes several times.
        if (_dragState != DragState::Run && next < times.size() && _stageTime > times[next])
            FireNextImpact(PrepareImpact());
    }

    void SkillAction::FireNextImpact(bool isReady)
    {
        // An impact that cannot be paid for or has nobody to revive ends the cast, along with all
        // that would have followed.
        if (!isReady)
            return EndCastStage(false);
        if (_impactTimePassedCnt == 0)
            _caster->OnSkillCastSuccess(*this);
        // The count is raised before the call begins, so code that runs inside it already sees
        // this impact as passed.
        OnImpactTime(_impactTimePassedCnt++);
    }

    // Pays for it, and brings the dead back if the skill does. False when one or the other is impossible.
    bool SkillAction::PrepareImpact()
    {
        if (_skillDef->deal != DealType::Revive && _skillDef->deal != DealType::Immortal)
            return ConsumeMPOrHP(_impactTimePassedCnt);
        // Looks for the fallen before paying, so that nothing is spent when there is nobody to
        // bring back.
        const std::vector<ReviveInfo> infos = _simul.FindRevivableActors(*_caster, _skillDef->targetChange);
        if (infos.empty() || !ConsumeMPOrHP(_impactTimePassedCnt))
            return false;
        for (const ReviveInfo& info : infos)
            _simul.DoReviveActor(info, *_caster, *_skillDef, _skillLv, _visDef->castAnim == AnimId::None);
        return true;
    }

    // Only the first impact costs.
    bool SkillAction::ConsumeMPOrHP(int iteration)
    {
        if (iteration > 0)
            return true;
        const BattleCheats& cheats = _simul.cheats;
        // Each side has its own switch. It works only while the battle cheat is on, and only for
        // the caster's active skills.
        const bool isFree = (_caster->_teamType == TeamType::Ally && cheats.allyDontConsumeMP)
            || (_caster->_teamType == TeamType::Enemy && cheats.enemyDontConsumeMP);
        if (cheats.battleCheat && isFree && _caster->IsActiveSkill(_skillDef->id))
            return true;
        if (_skillDef->mpUse != 0 && !_caster->TryConsumeMP(_skillDef->mpUse))
            return false;
        return _skillDef->hpUse == 0 || _caster->TryConsumeHP(_skillDef->hpUse);
    }

    void SkillAction::EndCastStage(bool decayEffectNow)
    {
        QvDebug::Assert(_stage == SkillActionStage::Casting, "EndCastStage() - the stage must be 'Casting'.");
        _show.RemoveCastEffects(decayEffectNow);
        // Siblings let their cast effects fade in the usual way, whatever was asked for this
        // action.
        for (SkillAction* sibling : _siblingActions)
            sibling->_show.RemoveCastEffects(false);
        // Projectiles in flight still have to arrive, so the action waits for them. The change
        // takes the siblings along.
        ChangeStage(_flyingProjectileCnt > 0 ? SkillActionStage::WaitFinish : SkillActionStage::Finished);
        StopActionFocus();
    }

    void SkillAction::Stop()
    {
        // Before the first impact, the use counts as cancelled. After it, the skill has been paid
        // for and only the rest is cut off.
        if (_impactTimePassedCnt == 0)
            Cancel();
        if (_stage == SkillActionStage::Casting)
            EndCastStage(true);
        else if (_stage == SkillActionStage::Precasting)
            ChangeStage(SkillActionStage::Finished);
    }

    void SkillAction::Cancel()
    {
        LogUse("Skill Cancelled");
        // Siblings are cancelled through their show alone, so the event below is raised once for
        // the whole use.
        CancelShow();
        if (_caster->_teamType == TeamType::Ally)
            _simul.Raise(GMAllySkillActionCancelled{.actor = _caster, .skillId = _skillDef->id});
    }

    void SkillAction::CancelShow()
    {
        _show.Cancel();
        for (SkillAction* sibling : _siblingActions)
            sibling->CancelShow();
    }

    void SkillAction::SetAllSfxesPlaybackSpeed(float speed)
    {
        _show.SetAllSfxesPlaybackSpeed(speed);
        for (SkillAction* sibling : _siblingActions)
            sibling->SetAllSfxesPlaybackSpeed(speed);
    }

    // Lets go of all that the cast shows. Its projectiles fly on.
    void SkillAction::Destroy()
    {
        _show.End();
        // Siblings must be taken down before they are handed back, since they are out of reach
        // afterwards.
        for (SkillAction* sibling : _siblingActions)
            sibling->Destroy();
        ReleaseSiblings();
        // The list of those hit is kept as long as a projectile is in flight.
        if (_flyingProjectileCnt == 0)
            _hitActors.clear();
        _hitActorsBuffCapaStates.clear();
    }

    void SkillAction::ReleaseSiblings()
    {
        for (SkillAction* sibling : _siblingActions)
            _simul.ReleaseSkillActionObj(*sibling);
        _siblingActions.clear();
    }

    // Places in the hit list stay as they are: an impact may be walking it.
    void SkillAction::RemoveActorReferencing(const Actor& actor)
    {
        // A null target is what HasLostTarget takes as lost. Readers of the two lists below
        // likewise have to expect null entries.
        if (_target == &actor)
            _target = nullptr;
        std::ranges::replace(_hitActors, &actor, nullptr);
        std::ranges::replace(_projectileTargets, &actor, nullptr);
        for (SkillAction* sibling : _siblingActions)
            sibling->RemoveActorReferencing(actor);
    }

}
