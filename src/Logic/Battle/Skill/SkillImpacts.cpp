/*
 * Carries out the impacts of a skill: OnImpactTime runs for each impact, hits directly or fires
 * projectiles, and does on impact 0 what belongs to the cast as a whole. Direct hits and
 * projectiles that can't be shown go straight to OnHitTime, which fills _hitActors and hands each
 * actor it accepts to HandleSkillHit for damage or healing, then status effects and flags.
 * _hitActors, _hitActorsBuffCapaStates and _flyingProjectileCnt outlast a single impact, so later
 * impacts build on what earlier ones left. CastNow and CastDirect press a whole cast into one
 * call, in which only impact 0 happens.
 */
#include "Logic/Battle/Skill/SkillAction.h"

#include "DB/CharacterDB.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/CombatUtil.h"
#include "Logic/Battle/Skill/StatusEffect.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <algorithm>

namespace GameLogicInternal {

    using QvUtil::SafePercentMul;
    using QvUtil::SafePertthMul;

    // Actors with this character id are passed over in OnHitTime, even if they stand in the area.
    static constexpr int untouchableCharId = 5054010;
    static constexpr int aggroImpactCnt = 3;                                 // later impacts draw no more attention
    static constexpr int guardianMPForSkill = 4, guardianMPForAttack = 1;    // what the party's guardian gains
    static constexpr float summonGap = 0.1f;                                 // between the caster and whom he calls
    static constexpr float summonHeadingFrom = 45, summonHeadingTo = 135;    // degrees from where the caster looks
    static constexpr float slowestProjectile = 0.001f;
    // The resistance from levels grows by 2 percent for each level and reaches its limit of 50 at
    // a gap of 25 levels.
    static constexpr int resistPercentPerLv = 2, mostResistPercentByLv = 50;

    // ---- An impact ----

    void SkillAction::OnImpactTime(int impactIter)
    {
        const CallGuard guard(*this);
        const bool isFirst = impactIter == 0;
        // Deleting comes before the hit, so that what a direct hit adds below is not swept away
        // with the old effects.
        if (isFirst && _skillDef->delBuffGrp > 0)
            BattleUtil::DeleteStatusEffects(*_caster, _target, *_skillDef);
        if (isFirst && _skillDef->specialOp != 0)
            DoSpecialOp();

        _show.PlayImpactSound(impactIter);
        // With projectiles the hit is put off: each flight is given impactIter, so that it still
        // belongs to the impact that fired it.
        if (_isProjectile)
            FireProjectiles(impactIter);
        else
            OnHitTime(impactIter, _target, false, {}, true);

        if (isFirst)
            OnSkillUsed();
        // Impacts 0, 1 and 2 draw attention; a skill with ten impacts counts no more than one with
        // three.
        if (impactIter < aggroImpactCnt)
            SpreadAggro();
        if (isFirst && IsHead() && HasFlowFlag(CastPart::Loop))
            _caster->ChangeCastState(CastState::CastLoop, _skillDef);
        if (isFirst)
            _show.PlayMiscFXs(FxStartStage::AtFirstImpact);
        _show.PlayMiscFXs(FxStartStage::AtEveryImpact);
        if (isFirst) {
            if (HasFlowFlag(CastPart::Cast | CastPart::Loop))
                _show.CreateEffects(*_caster, _target, SkillVisualPhase::CastLoop);
            CreateGimmicks();
            Summon();
            if (_skillDef->transformation != -1)
                _caster->DoTransform(_skillDef->transformation);
        }
        // Siblings get the same impactIter and run through this whole method with their own
        // definitions, first-impact steps included. Going by index and asking for the size each
        // time keeps the loop valid even if the list grows during a call.
        for (size_t i = 0; i < _siblingActions.size(); i++)
            _siblingActions[i]->OnImpactTime(impactIter);
    }

    // What the use of a skill brings its caster, and who hears of it.
    void SkillAction::OnSkillUsed()
    {
        // MP, HP, the passive skills' event and the guardian's MP depend on isFromActor: the
        // action must be a head and have depth 0. The AI and the message below don't ask for it,
        // so they hear of deeper skills too.
        const bool isActive = _caster->IsActiveSkill(_skillDef->id), isFromActor = IsHead() && _skillDepth == 0;
        if (isFromActor && isActive) {
            _caster->RestoreMP(_caster->_mpResSkill);
            _caster->TryDirectCastPassiveSkillsByEventCondition(SkillEventConditionType::SelfSkillUse);
        } else if (isFromActor && _isNormalAttack) {
            _caster->RestoreMP(_caster->_mpResAtk);
            _caster->RestoreHP(_caster->_hpResAtk);
        }
        if (_caster->_AI)
            _caster->_AI->OnSkillUsed(*_skillDef);
        _simul.Raise(GMSkillImpactTime{.actor = _caster, .target = _target, .skillId = _skillDef->id});
        // Only allies with a slot fill the guardian's MP, and a normal attack fills none. An
        // active skill brings 4, another skill 1.
        if (isFromActor && !_isNormalAttack && _caster->_teamType == TeamType::Ally && _caster->_slotIdx != -1)
            _simul.FillGuardianMP(isActive ? guardianMPForSkill : guardianMPForAttack);
    }

    void SkillAction::SpreadAggro()
    {
        // Without the cheat only the skills of allies raise aggro, so opponents of the Ally team
        // choose by it while allies gather none against enemies.
        if (!_simul.cheats.allyUseAggro && _caster->_teamType != TeamType::Ally)
            return;
        const int points = BattleUtil::CalcSkillAggro(*_caster, *_skillDef);
        const Actors& opponents = _simul.GetAllOppyActors(_caster->_teamType);
        for (size_t i = 0; i < opponents.size(); i++)
            if (opponents[i]->IsAlive())
                opponents[i]->AddAggro(*_caster, points);
    }

    // Things that stand for the skill on the ground, where the caster or those whom it reaches are.
    void SkillAction::CreateGimmicks()
    {
        // The order of the values in SkillLocationType matters here: those below TargetPosition
        // mean one gimmick at the caster, those from there up to Buffed mean one at each actor
        // reached, and from Buffed on nothing is created here.
        const SkillLocationType place = _skillDef->gimLoc;
        if (_skillDef->gimSkill == -1 || place >= SkillLocationType::Buffed)
            return;
        if (place < SkillLocationType::TargetPosition)
            return CreateGimmickActor(*_caster, _target);
        // A fully dragged skill keeps the actors already in _hitActors; gathering again around
        // _target would replace them.
        if (_skillDef->drag != SkillDragType::Full)
            GatherHitActors(_target, false, {});
        // Entries can be null. The main target gets its gimmick even when CanTargetBy refuses it,
        // while the others must pass that test.
        for (size_t i = 0; i < _hitActors.size(); i++)
            if (Actor* actor = _hitActors[i]; actor && (actor == _target || actor->CanTargetBy(_caster->_teamType)))
                CreateGimmickActor(*actor, actor);
    }

    // The gimmick belongs to the caster and takes the skill's level, whichever actor it stands at.
    // It is bound to baseActor only for the two bound places.
    void SkillAction::CreateGimmickActor(Actor& baseActor, Actor* target)
    {
        const SkillLocationType place = _skillDef->gimLoc;
        const bool isBound = place == SkillLocationType::SelfBound || place == SkillLocationType::TargetBound;
        _simul.CreateGimmickActor(
            _caster, _skillDef->gimChar, baseActor, isBound, _skillDef->gimSkill, float(_skillDef->gimTTL), target, _skillLv);
    }

    void SkillAction::Summon()
    {
        if (_skillDef->summon == -1)
            return;
        const CharacterDef& charDef = CharacterDB::Get().GetDef(_skillDef->summon);
        // Both radii count, so that the bodies don't overlap: with radii of 0.5 and 0.4 the
        // summoned actor stands 1.0 away, which leaves the gap of 0.1.
        const float heading = _caster->_heading, distance = _caster->GetRadius() + charDef.radius + summonGap;
        // The angles are relative to the caster's heading: if he looks toward 90 degrees, the
        // place is sought between 135 and 225.
        const Vec3 place = NavMeshUtil::FindNearPosition(
            _caster->_position, distance, heading + summonHeadingFrom, heading + summonHeadingTo, summonGap);
        Actor* const summoned =
            _simul.SpawnSummonActor(*_caster, charDef, place, heading, _caster->_lv0 + 1, _caster->_grade, _skillDef->gimTTL);
        // If nobody could be spawned, there is no status effect, and passive skills that wait for
        // a summon are not set off.
        if (!summoned)
            return;
        if (_skillDef->buff != BuffType::None)    // the skill's own level strengthens whom it calls
            summoned->AddStatusEffect(_caster, *_skillDef, _skillLv);
        _caster->TryDirectCastPassiveSkillsByEventCondition(SkillEventConditionType::Summon);
    }

    // ---- Projectiles ----

    void SkillAction::FireProjectiles(int impactIter)
    {
        // Without projectile entries nothing flies and no hit follows from this impact.
        if (_visDef->projectileSfxes.empty())
            return;
        if (_visDef->projPerTarget == 1) {
            // GatherHitActors sets _hasHitActors, so as long as the flag stands, later impacts
            // fire at the actors chosen first instead of looking for new ones.
            if (!_hasHitActors)
                GatherHitActors(_target, false, {});
            _projectileTargets = _hitActors;    // what hits at once may gather others
            for (Actor* target : _projectileTargets)
                if (target)
                    FireProjectilesAt(*target, impactIter);
        } else if (_target) {
            FireProjectilesAt(*_target, impactIter);
        }
        _show.PlayProjectileSounds();
    }

    // A cannon's shot goes where the first wide target effect is attached, or to the center if
    // there is none; all other types aim at the hit site.
    static AttachmentSite GetAimSite(const SkillVisualDef& visual, const SfxEntry& entry)
    {
        if (entry.projType != ProjectileType::Cannon)
            return AttachmentSite::Hit;
        return visual.wideTargetSfxes.empty() ? AttachmentSite::Center : visual.wideTargetSfxes.front().attachSite;
    }

    // Fires one projectile for each entry that suits the impact. An index of -1 suits every
    // impact; an entry with index 2 fires at impact 2 alone.
    void SkillAction::FireProjectilesAt(Actor& target, int impactIter)
    {
        for (const SfxEntry& entry : _visDef->projectileSfxes) {
            if (entry.projImpactIdx != -1 && entry.projImpactIdx != impactIter)
                continue;
            if (entry.sfx.empty())
                QvDebug::Error("SfxEntry에 sfx가 연결되어 있지 않습니다: " + _skillDef->skillVisualName);
            // Without something to show there is no flight to wait for, so the hit happens at once
            // and battles come out with hits even when effects are turned off. The flight was not
            // counted yet, hence FinishProjectile and not OnProjectileEnd, which would lower the
            // count.
            if (entry.sfx.empty() || _simul.cheats.turnOffBattleSfx) {
                OnHitTime(impactIter, &target, false, {}, true);
                FinishProjectile();
                continue;
            }
            // An attached projectile starts at the target itself, the others at the caster.
            Actor& origin = entry.projType == ProjectileType::TargetAttach ? target : *_caster;
            Vec3 startPos = origin.GetSitePosition(entry.attachSite);
            // The offset is given relative to the actor's facing, so it is turned by his heading
            // before it is added to the world position.
            if (Has(entry.flags, SfxEntryFlags::UseOffset))
                startPos += Quat::Euler({0, origin._heading, 0}) * entry.offset.position;
            // Each count raised here must be taken back by one call of OnProjectileEnd, or the
            // action never leaves WaitFinish. The projectile refers to this action, which
            // therefore has to stay until the flight ends. It flies and counts even if
            // StartProjectile returned an empty reference.
            _flyingProjectileCnt++;
            _simul.AddProjectile(ProjectileMove::Make({.skillAction = *this,
                .sfx = _show.StartProjectile(origin, entry),
                .entry = entry,
                .impactIter = impactIter,
                .startPos = startPos,
                .target = &target,
                .aimSite = GetAimSite(*_visDef, entry),
                .speed = std::max(slowestProjectile, _skillDef->projSpeed)}));
        }
    }

    // The count goes down first, because FinishProjectile looks for zero to learn whether this was
    // the last flight.
    void SkillAction::OnProjectileEnd(SfxRef projSfx)
    {
        _flyingProjectileCnt--;
        _show.EndProjectile(projSfx);
        FinishProjectile();
    }

    void SkillAction::FinishProjectile()
    {
        _show.RemoveLoopSounds(SkillVisualPhase::Projectile);
        // Only an action that already waits for its projectiles is finished here. In an earlier
        // stage it carries on, even though nothing is flying at the moment, since later impacts
        // may fire again.
        if (_flyingProjectileCnt == 0 && _stage == SkillActionStage::WaitFinish)
            ChangeStage(SkillActionStage::Finished);
    }

    // Measures to the edge of an actor, not to his center: with a radius of 2, an actor of radius
    // 0.5 is hit at a distance of 2.4 (1.9 is less than 2) but not at 2.5. The result is the
    // caller's own buffer, emptied first, so it holds only until the next use of that buffer.
    SkillAction::Actors& SkillAction::HitTest(Vec3 center, float radius, TeamType targetTeam, Actors& buffer) const
    {
        buffer.clear();
        for (Actor* actor : _simul.GetAllActorsForTeam(targetTeam))
            if (actor->CanTargetBy(_caster->_teamType) && (center - actor->_position).Length() - actor->GetRadius() < radius)
                buffer.push_back(actor);
        return buffer;
    }

    // ---- Hits ----

    void SkillAction::GatherHitActors(Actor* target, bool isPositionType, Vec3 pos)
    {
        _hasHitActors = true;
        // The area gets either a point or a target, never both.
        BattleUtil::Area area{.caster = *_caster, .skillDef = *_skillDef};
        if (isPositionType)
            area.targetPos = pos;
        else
            area.target = target;
        BattleUtil::GetActorsInArea(_hitActors, area);
    }

    // An impact without the Hit flag does nothing here, so neither effects nor shakes appear for
    // it. The parameter pos counts only if isPositionType is set; otherwise hitTarget is the
    // center of the search.
    void SkillAction::OnHitTime(int impactIter, Actor* hitTarget, bool isPositionType, Vec3 pos, bool isOneTimeHit)
    {
        if (!HasImpactFlag(impactIter, CastImpactFlags::Hit))
            return;
        const CallGuard guard(*this);
        if (_skillDef->drag != SkillDragType::Full) {
            if (isPositionType || _target)
                _show.CreateEffectsWideTarget(isPositionType ? pos : _target->_position);
            if (_skillDef->isProj != 1 || _visDef->projPerTarget != 1)
                GatherHitActors(hitTarget, isPositionType, pos);
        }

        // Ticking skills may give their status effect at any impact, others only from _seImpactIdx
        // on. With an index of 2, impacts 0 and 1 merely note who was hit.
        const bool isBuffCapable = _skillDef->tickTime != 0 || impactIter >= _seImpactIdx;
        // Counts every entry that isn't null, also those the loop below passes over, and this is
        // the number by which divided damage is shared.
        const int hitCnt = int(std::ranges::count_if(_hitActors, [](const Actor* actor) { return actor; }));
        for (size_t i = 0; i < _hitActors.size(); i++) {
            Actor* const actor = _hitActors[i];
            const bool isTouchable = actor && actor->_actorId != -1 && actor->_charDef->id != untouchableCharId;
            if (!isTouchable || !actor->CanTargetBy(_caster->_teamType))
                continue;
            // Sound is allowed for the first entry only, so that a skill which reaches ten actors
            // doesn't play the same sound ten times at once.
            if (HandleSkillHit(impactIter, hitCnt, *actor, isBuffCapable))
                _show.CreateEffects(*actor, _target, SkillVisualPhase::Target, i > 0);
        }
        if (isOneTimeHit)
            _show.RemoveLoopSounds(SkillVisualPhase::Projectile);
        _show.PlayMiscFXs(FxStartStage::AtHit);
    }

    // Answers whether the hit shows on the actor.
    bool SkillAction::HandleSkillHit(int impactIter, int multiTotal, Actor& hitActor, bool isBuffCapable)
    {
        // Stays empty for skills that neither harm nor restore, and for healing that Restore
        // refuses.
        std::optional<CombatResult> result;
        bool goesOn = false;    // to what follows from the hit
        if (_skillDef->deal == DealType::Damage || _skillDef->deal == DealType::DamageDiv) {
            hitActor.RestoreMP(hitActor._mpResHit);
            result = ComputeDamage(hitActor, multiTotal);
            // The chance is settled before the damage is dealt, so it rests on the judgement of
            // the hit and not on what the damage does to the actor. A miss still gave him MP
            // above.
            goesOn = TakeBuffChance(hitActor, isBuffCapable, result->judgeType != CombatJudgeType::Miss);
            DealDamage(hitActor, *result, impactIter == _seImpactIdx);
        } else if (_skillDef->deal == DealType::Heal || _skillDef->deal == DealType::Mp) {
            result = Restore(hitActor);
            // If healing is refused, TakeBuffChance isn't even called, so the actor's chance
            // remains unspent.
            goesOn = result && TakeBuffChance(hitActor, isBuffCapable, true);
        } else {
            goesOn = TakeBuffChance(hitActor, isBuffCapable, true);
        }

        const bool isShown = !result || !result->blockedByShield;
        if (!goesOn)
            return isShown;
        // Comes before the roll for buffRate, so an added skill doesn't depend on that roll, nor
        // on the actor still being alive. The pointer leads to a local result and holds only
        // during the call.
        Actor::CreateAddSkill(_caster, hitActor, *_skillDef, _skillLv, result ? &*result : nullptr, _skillDepth);
        // A full rate draws no random number. For skills that don't loop, the chance was already
        // marked as used in TakeBuffChance, so an actor who escapes by this roll is not tried
        // again in the same cast.
        if (_skillDef->buffRate != BattleConst::Whole && BattleRandom::GetInt(BattleConst::Whole) >= _skillDef->buffRate)
            return isShown;
        if (hitActor._actorState != ActorState::Dead) {
            ApplyStatusEffect(hitActor);
            ApplySkillFlags(hitActor);
        }
        return isShown;
    }

    // The order of the steps decides the result. With a source of 1000, atkMul 15000, atkBase 100,
    // atkBaseU 10 and level 5, the points are 1500 + 100 + 50 = 1650; a powerRate of 120 makes
    // them 1980, and an enhancement of 1000 adds a tenth of that, 2178 in all.
    int64_t SkillAction::ComputeDealPnt() const
    {
        int64_t points = SafePertthMul(_dealSource, _skillDef->atkMul);
        // Widened before multiplying, so that the product can't overflow an int.
        points += _skillDef->atkBase + int64_t(_skillDef->atkBaseU) * _skillLv;
        // Zero means that no rate is set and leaves the points as they are.
        if (_skillDef->powerRate > 0)
            points = SafePercentMul(points, _skillDef->powerRate);
        if (_caster->_skillDealEnhance > 0)
            points += SafePertthMul(points, _caster->_skillDealEnhance);
        const BattleCheats& cheats = _simul.cheats;
        if (cheats.battleCheat)
            points = int64_t(float(points) * (_caster->_teamType == TeamType::Ally ? cheats.allyAtkMul : cheats.enemyAtkMul));
        return points;
    }

    CombatResult SkillAction::ComputeDamage(Actor& hitActor, int multiTotal) const
    {
        const int impactCnt = int(_skillDef->impactTimes.size());
        // Dragged skills count as a single iteration, and so does a skill with an empty list of
        // impact times. Both numbers are kept at 1 or more.
        const int totalIterations = _skillDef->drag == SkillDragType::None ? std::max(1, impactCnt) : 1;
        const int damageDiv = _skillDef->deal == DealType::DamageDiv ? std::max(1, multiTotal) : 1;
        CombatResult result = CombatUtil::ComputeDamage(
            {*_caster, hitActor, *_skillDef, ComputeDealPnt(), damageDiv, !_isNormalAttack, totalIterations});
        result.skillLv = _skillLv;
        result.it = totalIterations;
        return result;
    }

    // Each actor gets the status effect once in a cast: at the first impact that may give it, unless every hit up to then has
    // missed. Skills that repeat themselves give it with every hit.
    bool SkillAction::TakeBuffChance(const Actor& hitActor, bool isBuffCapable, bool hasHit)
    {
        if (IsLoopSkill())
            return hasHit;
        // An actor's state goes from None to Reserve when a hit lands before the effect may be
        // given, and to Fire when it is given. With _seImpactIdx 2, a hit at impact 0 reserves the
        // effect, so impact 2 gives it even if it misses; if all three miss, nothing is given. The
        // reference into the vector is used only until this method returns, as a later entry could
        // move it.
        std::vector<BuffCapa>& all = _hitActorsBuffCapaStates;
        const auto known = std::ranges::find(all, &hitActor, &BuffCapa::actor);
        BuffCapaState& state = known != all.end() ? known->state : all.emplace_back(&hitActor).state;
        if (state == BuffCapaState::Fire || (!hasHit && state == BuffCapaState::None))
            return false;
        state = isBuffCapable ? BuffCapaState::Fire : BuffCapaState::Reserve;
        return isBuffCapable;
    }

    void SkillAction::DealDamage(Actor& hitActor, CombatResult& result, bool allowAddSkill)
    {
        const int64_t given = result.giveDealPnt;
        const bool isReflected = given > 0 && hitActor.HasBuff(BuffType::ReflectDmg);
        // Never more than was dealt. With _reflectAdd 50 and _reflectMul at 30 percent of Whole,
        // damage of 1000 sends back 350, but damage of 40 sends back 40 instead of 62. It is
        // worked out before the blow, while the actor's values are still untouched by it.
        const int64_t reflected = std::min(given, hitActor._reflectAdd + hitActor._reflectMul * given / BattleConst::Whole);
        if (isReflected && hitActor._proxy) {
            const SfxRef sfx =
                hitActor._proxy->PlaySfx(_simul.settings.protectSfx, AttachmentSite::Center, SfxAttachType::FollowPos);
            _simul.ports.sfx->SetHeading(sfx, MathUtil::GetHeading360FromVector(_caster->_position - hitActor._position));
        }
        hitActor.HandleDamageGet(_caster, *_skillDef, _skillLv, _skillDepth, result, allowAddSkill, false);
        if (isReflected) {
            // The same result is used again with only the received points replaced. The caster is
            // then both giver and receiver, and the last argument marks the damage as reflected.
            result.recvDealPnt = reflected;
            _caster->HandleDamageGet(_caster, *_skillDef, _skillLv, _skillDepth, result, allowAddSkill, true);
        }
    }

    // Siege engines and the bosses of guild wars are not healed by their own side.
    std::optional<CombatResult> SkillAction::Restore(Actor& hitActor)
    {
        const int64_t points = ComputeDealPnt();
        const DmgPowerType dmgType = _caster->_charDef->dmgType;
        // MP is handled before the check below, so siege engines and guild war bosses can receive
        // it from their own side.
        if (_skillDef->deal == DealType::Mp)
            return hitActor.HandleMPGet(_caster, points, dmgType);
        if (points > 0 && _caster->_teamType == hitActor._teamType && (hitActor.IsSiege() || hitActor.IsGuildwarBoss()))
            return {};
        return hitActor.HandleHealGet(_caster, points, dmgType);
    }

    void SkillAction::ApplyStatusEffect(Actor& hitActor)
    {
        const CCType cc = _skillDef->cc;
        // Asked once more although OnHitTime has asked it, because the damage and added skills in
        // between may have changed the answer.
        if ((_skillDef->buff == BuffType::None && _skillDef->buffTime <= 0) || !hitActor.CanTargetBy(_caster->_teamType))
            return;
        // These kinds skip immunity and resistance altogether. Only an effect without crowd
        // control can be mirrored, and the caster remains its giver even when it falls back on
        // him.
        if (cc == CCType::None || cc == CCType::AggroSuction || cc == CCType::Taunt) {
            const bool isMirrored =
                cc == CCType::None && hitActor.HasBuff(BuffType::ReflectWE) && BattleUtil::IsWeakenEffectBuff(*_skillDef);
            return (isMirrored ? *_caster : hitActor).AddStatusEffect(_caster, *_skillDef, _skillLv);
        }

        bool isReflected = false;
        if (hitActor._teamType != _caster->_teamType && hitActor.HasBuff(BuffType::ReflectCC))
            if (const StatusEffect* mirror = hitActor.GetStatusEffect(BuffType::ReflectCC))
                isReflected =
                    BattleRandom::ProbTestWithPertth(mirror->GetBuffValMul() + mirror->GetBuffValAdd() * BattleConst::OnePercent);
        // From here on the receiver's own immunity decides, so a caster who is immune also shrugs
        // off his reflected crowd control.
        Actor& receiver = isReflected ? *_caster : hitActor;
        const ImmunityType immunity = receiver.HasImmunityForCC(cc);
        if (immunity != ImmunityType::None)
            return receiver.OnCCImmune(_caster, immunity);
        // A success in this test means that the target resisted. Reflected effects and those that
        // aren't debuffs are given without it.
        if (isReflected || !_skillDef->isDebuff
            || !BattleRandom::ProbTestWithPertth(ComputeCCResistForTarget(receiver, _skillLv)))
            receiver.AddStatusEffect(_caster, *_skillDef, _skillLv);
    }

    // Runs after ApplyStatusEffect, so changes of duration and removals also meet what this hit
    // has just added. What is removed depends on the side: debuffs from the caster's own team,
    // buffs from opponents.
    void SkillAction::ApplySkillFlags(Actor& hitActor)
    {
        const SkillFlags flags = _skillDef->flags;
        if (Has(flags, SkillFlags::BuffTimeInc | SkillFlags::BuffTimeDec | SkillFlags::DebuffTimeInc | SkillFlags::DebuffTimeDec))
            hitActor.IncreaseBuffTime(flags);
        if (Has(flags, SkillFlags::RemoveUnfavorableBuffs))
            hitActor.RemoveBuffs(
                hitActor._teamType == _caster->_teamType ? BuffRemoveType::DebuffsNonPassive : BuffRemoveType::BuffsNonPassive);
        if (Has(flags, SkillFlags::RemoveCC))
            hitActor.RemoveBuffs(BuffRemoveType::CC);
    }

    // In ten-thousandths. Every level that the target is above the skill helps it.
    int SkillAction::ComputeCCResistForTarget(const Actor& target, int skillLv)
    {
        const BattleCheats& cheats = target._simul.cheats;
        // The cheat either switches resistance off or keeps the target's own value without the
        // part that comes from levels.
        if (cheats.battleCheat && cheats.dontCCResist > 0)
            return cheats.dontCCResist == BattleCheats::withoutLevels ? target._ccResist : 0;
        // A target at 40 against a skill of level 30 gains 20 percent, one at 70 is held at 50,
        // and one below the skill's level gains nothing instead of losing.
        const int byLevel = std::clamp((target._lv0 - skillLv) * resistPercentPerLv, 0, mostResistPercentByLv);
        return std::max(0, target._ccResist + byLevel * BattleConst::OnePercent - target._ccRateAdd);
    }

    // ---- All at once ----

    bool SkillAction::CastDirect()
    {
        // The impact runs only if PrepareImpact succeeds, with success reported first and the
        // impact counted as passed before it happens. Destroy follows in either case, so a failed
        // cast is wound up too.
        const CallGuard guard(*this);
        StartCast();
        const bool isReady = PrepareImpact();
        if (isReady) {
            _caster->OnSkillCastSuccess(*this);
            _impactTimePassedCnt = 1;
            OnImpactTime(0);
        }
        Destroy();
        return isReady;
    }

    void SkillAction::CastNow(SkillActionInit cast, bool isDamageLimited)
    {
        BattleSimulator& simul = cast.caster->_simul;
        const DealType deal = cast.skillDef->deal;
        Actor* newTarget = nullptr;
        SkillBlockReason reason{};
        // CanUseSkill may choose another target than the one asked for, and the cast goes to that
        // one. Both checks come before an action is taken from the simulator, so the early returns
        // have nothing to give back.
        if (!cast.caster->CanUseSkill(*cast.skillDef, cast.target, newTarget, reason, false, true, true))
            return;
        if (isDamageLimited && (deal == DealType::Damage || deal == DealType::DamageDiv) && !simul.IsDamageAllowableState())
            return;
        cast.target = newTarget;
        SkillAction& action = simul.AcquireSkillActionObj();
        action.Init(cast);
        action.CastDirect();
        // The action goes back to the simulator here, so no reference to it may be kept beyond
        // this call.
        simul.ReleaseSkillActionObj(action);
    }

}
