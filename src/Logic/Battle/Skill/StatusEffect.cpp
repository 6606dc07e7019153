/*
 * Carries one timed effect on its holder from creation to end. The constructor settles level and
 * strength, may summon a gimmick actor, joins the chain of effects if the skill has one, and
 * starts the visuals. OnSimUpdate then advances a local clock that both ends the effect and
 * triggers a deal once a second. Destroy adds the closing damage of a fatal effect to what End
 * does, and End releases the chain, visuals and gimmick; the state flag makes a second call of
 * either do nothing.
 */
#include "Logic/Battle/Skill/StatusEffect.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDB.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/CombatUtil.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <algorithm>
#include <limits>

namespace GameLogicInternal {

    using QvUtil::SafePertthMul;

    // Stands in when there is no caster, because _casterCharDef is a reference and must bind to
    // something that outlives the effect.
    static const CharacterDef nobody;

    // The caster may be null: the effect then has actor id -1, team None and physical damage. A
    // custom level of the skill wins over the level passed in, and -1 means not given for both.
    // The stack count is raised to at least 1, since it multiplies the strength.
    StatusEffect::StatusEffect(
        Actor* caster, Actor& holder, const SkillDef& skillDef, int casterSkillLv, int overlapCnt, int roundIdx)
        : _casterActorId(caster ? caster->_actorId : -1),
          _roundIdx(roundIdx),
          _actor(holder),
          _casterCharDef(caster ? *caster->_charDef : nobody),
          _casterCostumeDef(caster ? caster->_costumeDef : nullptr),
          _skillDef(skillDef),
          _casterSkillLv(skillDef.customSkillLv() != -1 ? skillDef.customSkillLv() : casterSkillLv),
          _casterTeamType(caster ? caster->_teamType : TeamType::None),
          _casterDmgType(caster ? caster->_charDef->dmgType : DmgPowerType::Physical),
          _finalBuffTime(skillDef.buffTime),
          _ccType(skillDef.cc),
          _buffType(skillDef.buff),
          _buffParam(skillDef.buffParam),
          _playbackSpeed(holder._playbackSpeed),
          _overlapCnt(std::max(1, overlapCnt))
    {
        // Must be settled before SetValues and CreateGimmick, which both read the level.
        if (_casterSkillLv == -1)
            _casterSkillLv = caster ? caster->GetSkillLv(skillDef) : 0;
        SetValues();
        CreateGimmick(caster);

        // The amount is worked out once, here, so later changes to the source do not alter it.
        // With an added value of 50, a multiplier of 2000 ten-thousandths and a source of 1000 it
        // is 50 + 200 = 250. A shield uses it up as _protectHP, while the three kinds over time
        // deal it whole at each tick.
        const int64_t source = CombatUtil::GetDealSource(skillDef.dealSrcType, caster, &holder, 0);
        const int64_t dealPnt = _finalBuffValAdd + SafePertthMul(source, _finalBuffValMul);
        if (_buffType == BuffType::Protect)
            _protectHP = dealPnt;
        else if (_buffType == BuffType::DotDamage || _buffType == BuffType::DotHeal || _buffType == BuffType::DotMp)
            _dotDealPnt = dealPnt;

        // The first link of a chain has nobody to show itself toward.
        const bool isLink = Has(skillDef.flags, SkillFlags::Chain);
        _boundSE = isLink ? holder._simul._chainEffectMgr.AddChainStatusEffect(*this) : nullptr;
        if (!isLink || _boundSE)
            CreateSfx(_boundSE ? _boundSE->_actor._proxy : nullptr);
    }

    // An actor that enters anew drops its old effects without ending them: their chains must be let go here.
    StatusEffect::~StatusEffect()
    {
        if (!IsDestroyed() && Has(_skillDef.flags, SkillFlags::Chain))
            _actor._simul._chainEffectMgr.RemoveChainStatusEffect(*this);
    }

    // With base 100, 10 per level, level 5 and 2 stacks the value is (100 + 50) * 2 = 300. An
    // enhancement of 1000 ten-thousandths makes it 330, and a powerRate of 50 percent then leaves
    // 165. A powerRate of 0 or less means no scaling, not a value of zero.
    void StatusEffect::SetValues()
    {
        // Buffs that are enhancements themselves take no share of the holder's own enhancement.
        const bool isEnhancement = _buffType == BuffType::SkillDealEnhance || _buffType == BuffType::SkillBuffEnhance;
        const int enhance = isEnhancement ? 0 : _actor._skillBuffEnhance;
        const auto compute = [&](int base, int byLevel) {
            int value = (base + _casterSkillLv * byLevel) * _overlapCnt;
            value += SafePertthMul(value, enhance);
            return _skillDef.powerRate > 0 ? QvUtil::SafePercentMul(value, _skillDef.powerRate) : value;
        };
        _finalBuffValAdd = compute(_skillDef.buffAdd, _skillDef.buffAddU);
        _finalBuffValMul = compute(_skillDef.buffMul, _skillDef.buffMulU);
    }

    void StatusEffect::CreateGimmick(Actor* caster)
    {
        const bool isBound = _skillDef.gimLoc == SkillLocationType::BuffedBound;
        if (_skillDef.gimSkill == -1 || (_skillDef.gimLoc != SkillLocationType::Buffed && !isBound))
            return;
        constexpr float unlimited = std::numeric_limits<float>::max();
        // The gimmick gets an unlimited life because its end is tied to this effect: End makes it
        // decay.
        _gimmickActor = _actor._simul.CreateGimmickActor(
            caster, _skillDef.gimChar, _actor, true, _skillDef.gimSkill, unlimited, nullptr, _casterSkillLv);
        if (!_gimmickActor)
            return;
        // The id is kept beside the pointer so that End can tell whether the actor object still
        // stands for the same gimmick.
        _gimmickActorId = _gimmickActor->_actorId;
        _gimmickActor->_boundSE = this;
        if (isBound)
            _gimmickActor->_boundActor = &_actor;
        if (caster)
            caster->TryDirectCastPassiveSkillsByEventCondition(SkillEventConditionType::Summon);
    }

    // The last deal may fall in the very step in which the effect ends.
    void StatusEffect::OnSimUpdate(float deltaTime)
    {
        // The clock runs at the playback speed: at speed 2 a step of 0.1 seconds counts as 0.2, so
        // both the end and the ticks come sooner.
        _localTime += _playbackSpeed * deltaTime;
        if (IsDestroyed())
            return;
        // A _finalBuffTime of 0 means no time limit. A shield ends as soon as nothing is left of
        // it, whatever time remains.
        if ((_finalBuffTime > 0 && _localTime > _finalBuffTime) || (_buffType == BuffType::Protect && _protectHP == 0))
            Destroy();
        if (_dotDealPnt == 0 || _localTime < _nextTickTime)
            return;
        // Moves on by exactly one second instead of starting from the clock, so ticks do not drift
        // with the step size. At most one tick falls per update; if a long step spans several, the
        // others follow in later updates while the effect is still active.
        _nextTickTime += 1;
        DealOverTime();
        if (_ccType == CCType::Fatal)
            HandleFatalCC();
    }

    // Only the three kinds over time have an amount to deal, so the last branch is DotHeal. A
    // positive heal from the holder's own team is dropped when the holder is a siege engine or a
    // guildwar boss.
    void StatusEffect::DealOverTime()
    {
        if (_buffType == BuffType::DotMp)
            _actor.HandleMPGet(nullptr, _dotDealPnt, _casterDmgType);
        else if (_buffType == BuffType::DotDamage)
            CreateDamage(_dotDealPnt);
        else if (_dotDealPnt <= 0 || _casterTeamType != _actor._teamType || !(_actor.IsSiege() || _actor.IsGuildwarBoss()))
            _actor.HandleHealGet(nullptr, _dotDealPnt, _casterDmgType);
    }

    // The damage names no attacker, since the caster may be absent: the actor is null and the id
    // -1. Its side is derived from the holder instead, as the team opposing it.
    void StatusEffect::CreateDamage(int64_t dealPnt)
    {
        CombatResult result;
        result.dmgType = _casterDmgType;
        result.isSkill = true;
        result.isCasterAlly = BattleUtil::GetOppyTeam(_actor._teamType) == TeamType::Ally;
        result.casterActorId = -1;
        result.recvDealPnt = _actor._simul.battleCtx->guildwarCtx
            ? CombatUtil::ApplyGuildwarDmgFactor(_casterCharDef, *_actor._charDef, dealPnt)
            : dealPnt;
        _actor.HandleDamageGet(nullptr, _skillDef, _casterSkillLv, 0, result, false, false);
    }

    // Half of the life after three seconds and all of it after six. Who is immune pays a quarter, once.
    void StatusEffect::HandleFatalCC()
    {
        const int64_t maxHp = _actor.maxHp;
        if (_actor.HasImmunityForCC(CCType::Fatal) == ImmunityType::CC_Fatal) {
            CreateDamage(maxHp * 25 / 100);
            // Not Destroy, which would charge a fatal effect another quarter of the remaining
            // life.
            End();
        } else if (_fatalState == FatalState::None && _localTime > 3) {
            // Moving the state on lets each stage strike once; after the second, no branch matches
            // any more. This runs on ticks, so the limits of 3 and 6 seconds are looked at about
            // once a second.
            _fatalState = FatalState::FirstFatalEnd;
            if (_actor.hp > 1)
                CreateDamage(maxHp * 50 / 100);
        } else if (_fatalState == FatalState::FirstFatalEnd && _localTime > 6) {
            _fatalState = FatalState::SecondFatalEnd;
            CreateDamage(maxHp);
        }
    }

    void StatusEffect::Destroy()
    {
        if (IsDestroyed())
            return;
        End();
        // A fatal effect that ends early or runs out still costs a quarter of the life left, and
        // at least 1: from 1000 it takes 250, from 2 it takes 1 because 2 * 25 / 100 rounds down
        // to 0. A holder with 1 point left is spared.
        if (_ccType == CCType::Fatal && _actor.hp > 1)
            CreateDamage(std::max<int64_t>(1, _actor.hp * 25 / 100));
    }

    void StatusEffect::End()
    {
        if (IsDestroyed())
            return;
        // Set before the clean-up, so that the destructor does not take the effect out of its
        // chain a second time.
        _state = State::Destroyed;
        if (Has(_skillDef.flags, SkillFlags::Chain))
            _actor._simul._chainEffectMgr.RemoveChainStatusEffect(*this);
        DestroySfx();
        if (_gimmickActor && _gimmickActor->_actorId == _gimmickActorId)
            _gimmickActor->Decay(0);
        _gimmickActor = nullptr;
    }

    // A negative enhancement counts as 0: 200 with 1000 ten-thousandths gives 220, with -1000 it
    // stays 200. The getters apply it on each call, so a change of skillBuffEnhance shows at once
    // and the stored values stay as they were.
    static int Enhance(int value, int pertth) { return value + SafePertthMul(value, std::max(0, pertth)); }
    int StatusEffect::GetBuffValAdd() const { return Enhance(_finalBuffValAdd, skillBuffEnhance); }
    int StatusEffect::GetBuffValMul() const { return Enhance(_finalBuffValMul, skillBuffEnhance); }

    void StatusEffect::SetPlaybackSpeed(float speed)
    {
        _playbackSpeed = speed;
        for (const SfxRef& sfx : _sfxes)
            _actor._simul.ports.sfx->SetPlaybackSpeed(sfx, speed);
    }

    static void ReportMissingSfx(const BattleSimulator& simul, const SkillDef& skillDef, size_t entryIdx, const SfxEntry& entry)
    {
        if (FrontInfo::remotedClientType > ClientType::CLIENT_TYPE_PUBLISHER_QA)
            return;
        simul.ports.scene->ShowInstantError(
            Format("SkillVisual SE Sfx Error. visual:{0} skillId: {1}, entryIdx: {2}, entry.sfx: {3}", skillDef.skillVisualName,
                skillDef.id, int(entryIdx), entry.sfx.empty() ? "null" : "ok"),
            3);
    }

    void StatusEffect::CreateSfx(ActorProxy* chainTarget)
    {
        const BattleSimulator& simul = _actor._simul;
        if (simul.cheats.turnOffBattleSfx || !_actor._proxy)
            return;
        const std::vector<SfxEntry>& entries = SkillDB::Get().GetSkillVisualDef(_skillDef, _casterCostumeDef).stateSfxes;
        for (size_t i = 0; i < entries.size(); i++) {
            // Such an entry waits for the full stack: with a limit of 5 it is skipped at 4.
            if (Has(entries[i].flags, SfxEntryFlags::ByMaxStack) && _overlapCnt < _skillDef.overlapCnt)
                continue;
            const SfxRef sfx = _actor._proxy->PlaySfx(entries[i], false);
            // The first entry that fails ends the loop. Effects started before it stay in _sfxes
            // and are still ended by DestroySfx.
            if (!sfx)
                return ReportMissingSfx(simul, _skillDef, i, entries[i]);
            _sfxes.push_back(sfx);
            simul.ports.sfx->SetChainTarget(sfx, chainTarget);
            simul.ports.sfx->SetTeamColor(sfx, _casterTeamType, _skillDef.isDebuff);
        }
    }

    void StatusEffect::DestroySfx()
    {
        for (const SfxRef& sfx : _sfxes)
            _actor._simul.ports.sfx->Decay(sfx);
        _sfxes.clear();
    }

}
