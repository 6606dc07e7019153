/*
 * Keeps the list of status effects on an actor and turns it into flags, rates, HP limits and a
 * possible disability. Adding and removing change the list first and then call
 * OnAddOrRemoveStatusEffect, which computes everything from the whole list again, so that nothing
 * piles up or is left behind. It compares the flags before and after to start or end what hangs on
 * a single effect, such as taunts, hiding and immortality. The order of the list matters, since
 * some questions and sums go by the first or the last effect in it. Messages and HP changes on the
 * way may alter the list again, and the loops are built for that.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/StatusEffect.h"

#include <algorithm>

namespace GameLogicInternal {

    using QvUtil::SafePercentMul;
    using QvUtil::SafePertthMul;

    // The mask keeps the shift within 64 bits; two values that lie 64 apart would share a bit.
    static constexpr uint64_t Bit(auto type) { return uint64_t(1) << (int(type) & 63); }
    // The same for 32 bits, used for immunities and shader effects.
    static constexpr uint32_t Bit32(auto type) { return uint32_t(1) << (int(type) & 31); }

    // ---- Adding ----

    static bool IsPassiveExchange(const Actor& actor) { return actor._simul._passiveExchangeType != PassiveExchangeType::None; }

    // An attack buff helps only those who deal its kind of damage.
    static bool SuitsDamageKind(const Actor& actor, const SkillDef& skillDef)
    {
        if (skillDef.buff != BuffType::AtkPower && skillDef.buff != BuffType::LessHPMoreAtk)
            return true;
        const DmgPowerType dmgType = actor._charDef->dmgType;
        // Each half can refuse just its own kind. A physical actor is refused a buff that names
        // magical power alone, and an actor of neither kind passes both.
        return (dmgType != DmgPowerType::Magical || Has(skillDef.buffDmgType, DamageFlags::MagicalPower))
            && (dmgType != DmgPowerType::Physical || Has(skillDef.buffDmgType, DamageFlags::PhysicalPower));
    }

    // Passive skills are exchanged again in every room, but each of their effects comes once.
    static bool TakeEntranceChance(Actor& actor, const SkillDef& skillDef)
    {
        std::vector<int>& known = actor._entrancePassiveSkillIds;
        // An effect of this skill that stems from another round shows that the actor has had its
        // chance, even if the id is not on the list.
        const auto isFromOtherRound = [&](const auto& effect) {
            return &effect->GetSkillDef() == &skillDef && effect->_roundIdx != actor._simul.GetRoundIdx();
        };
        if (std::ranges::count(known, skillDef.id) || std::ranges::any_of(actor._statusEffects, isFromOtherRound))
            return false;
        // The list belongs to the actor, so the chance stays taken in later exchanges.
        known.push_back(skillDef.id);
        return true;
    }

    // From the last to the first. An effect that ends may hurt its holder, and whoever hears of it may do anything: the list is
    // looked at anew each time.
    template<class Match> static int RemoveEffects(Actor& actor, Match matches)
    {
        int removedCnt = 0;
        for (size_t i = actor._statusEffects.size(); i-- > 0;) {
            // An index beyond the shortened list is passed over and the search goes on. If five
            // effects become two while index 4 is removed, 3 and 2 are skipped and 1 is looked at.
            if (i >= actor._statusEffects.size() || !matches(*actor._statusEffects[i]))
                continue;
            // Holds the effect until it has been announced, although the list lets go of it
            // before.
            const std::shared_ptr<StatusEffect> effect = actor._statusEffects[i];
            effect->Destroy();
            // When Destroy has led to its removal elsewhere, the effect is neither announced nor
            // counted here.
            if (std::erase(actor._statusEffects, effect) == 0)
                continue;
            actor.OnRemoveStatusEffect(*effect);
            removedCnt++;
        }
        // The flags and sums are still the old ones at this point. A caller that gets more than
        // zero has to see to OnAddOrRemoveStatusEffect.
        return removedCnt;
    }

    static void ShowResult(const Actor& actor, const CombatResult& result)
    {
        // Actors without a view, or whose definition sets a cnbt filter, show no text.
        if (actor._proxy && actor._charDef->cnbt == CNBTTeamFlags::None)
            actor._proxy->CreateFontMove(result);
    }

    // Goes from the refusals to the replacement of an older effect of the same skill, then to the
    // insertion and the new sums, and last to what taunts and aggro need. The last part relies on
    // the sums being done.
    void Actor::AddStatusEffect(Actor* caster, const SkillDef& skillDef, int skillLv)
    {
        if (_actorState == ActorState::Dead)
            return QvDebug::Assert(false, "AddStatusEffect() - Actor should not be dead state.");
        // The chance is asked for during a passive exchange alone, because asking uses it up.
        if (IsPassiveExchange(*this) && !TakeEntranceChance(*this, skillDef))
            return;
        if (!SuitsDamageKind(*this, skillDef))
            return;
        if (skillDef.cc == CCType::Petrified) {
            // Petrifying sweeps away the other effects. One of the same skill is spared here, so
            // that its overlaps can still be counted below.
            RemoveEffects(*this, [&](const StatusEffect& effect) { return effect.GetSkillDef().id != skillDef.id; });
            // Nobody can target the actor from now on. OnAddOrRemoveStatusEffect takes the flag
            // back when the last petrifying effect is gone.
            SetCNBTFlag(CNBTFlags::ByPetrified, CNBTTeamFlags::None);
        }

        // One of the same skill is replaced by a stronger one in its place.
        const auto isSame = [&](const StatusEffect& effect) { return effect.GetSkillDef().id == skillDef.id; };
        // The new effect counts as one. With an old one of 2 overlaps it makes 3, which a skill
        // limit of 2 cuts to 2 further down. A limit of 0 still allows 1.
        int overlapCnt = 1;
        size_t place = _statusEffects.size();
        // Runs backwards, so `place` ends at the first of the same skill. Both values must be read
        // before RemoveEffects takes those effects away.
        for (size_t i = _statusEffects.size(); i-- > 0;)
            if (isSame(*_statusEffects[i])) {
                overlapCnt += _statusEffects[i]->GetOverlapCnt();
                place = i;
            }
        RemoveEffects(*this, isSame);
        overlapCnt = std::min(overlapCnt, std::max(1, skillDef.overlapCnt));
        // A level of -1 means that the holder's own level of this skill is used.
        const auto effect = std::make_shared<StatusEffect>(
            caster, *this, skillDef, skillLv == -1 ? GetSkillLv(skillDef) : skillLv, overlapCnt, _simul.GetRoundIdx());
        // Removing may have shortened the list by more than the replaced effects, hence the limit
        // on the place.
        _statusEffects.insert(_statusEffects.begin() + ptrdiff_t(std::min(place, _statusEffects.size())), effect);

        // The effect stands in the list already, but the flags and sums follow with
        // OnAddOrRemoveStatusEffect below.
        _simul.Raise(GMStatusEffectCreated{.actor = this, .skillId = skillDef.id});
        CombatResult result;
        result.category = CombatResultCategory::Buff;
        result.dmgType = caster ? caster->_charDef->dmgType : DmgPowerType::Physical;
        result.isSkill = true;
        result.skillDef = &skillDef;
        result.casterActorId = caster ? caster->_actorId : -1;
        result.ccType = skillDef.cc;
        ShowResult(*this, result);
        OnAddOrRemoveStatusEffect();

        // The new sums may have cost the holder its life, for instance when immortality was lost.
        // The dead are not taunted and draw nobody.
        if (_actorState == ActorState::Dead)
            return;
        // There is one place for each team, so the latest holder takes it over from an earlier
        // one.
        if (skillDef.cc == CCType::AggroSuction)
            _simul._aggroSuctionActors[int(_teamType)] = this;
        if (skillDef.cc != CCType::Taunt || !caster)
            return;
        // Enemies, actors without a slot and, with the cheat, everybody are taunted through their
        // AI. The others just get the caster as their attack target.
        if (_simul.cheats.allyUseAggro || _slotIdx == -1 || _teamType == TeamType::Enemy)
            StartTauntAggro(caster);
        else
            SetAttackTarget(caster, false, true);
    }

    // Merely shows that the actor was immune. The list of effects is not touched.
    void Actor::OnCCImmune(Actor* caster, ImmunityType immunity)
    {
        CombatResult result;
        result.category = CombatResultCategory::Immune;
        result.isSkill = true;
        result.casterActorId = caster ? caster->_actorId : -1;
        result.immune = immunity;
        ShowResult(*this, result);
    }

    // ---- Removing ----

    void Actor::OnRemoveStatusEffect(StatusEffect& effect)
    {
        _simul.Raise(GMStatusEffectRemoved{.actor = this, .skillId = effect.GetSkillDef().id});
    }

    void Actor::RemoveStatusEffect(int skillId)
    {
        const StatusEffect* const first = FindStatusEffectById(skillId);
        // Compared by address, so that one effect goes even if several had the same skill. The
        // pointer is not read through once the effect may be gone.
        if (first && RemoveEffects(*this, [&](const StatusEffect& effect) { return &effect == first; }) > 0)
            OnAddOrRemoveStatusEffect();
    }

    // An effect resists with 10 percent for each level that it is above the skill that removes it.
    void Actor::RemoveStatusEffectByBuffGroup(int buffGroup, int removerSkillLv)
    {
        const auto yields = [&](const StatusEffect& effect) {
            // The dice is thrown ahead of the group test, so each effect looked at uses up one
            // random number. Changing the order would shift the numbers that come after it.
            const int dice = BattleRandom::GetInt(0, 100);
            // An effect of level 4 against a remover of level 2 has a threshold of 20 and stays
            // when the dice shows less. The lead counts for at most 5 levels, a threshold of 50,
            // and a weaker effect has no protection.
            return dice >= std::clamp(effect.GetCasterSkillLv() - removerSkillLv, 0, 5) * 10
                && effect.GetSkillDef().buffGroup == buffGroup;
        };
        if (RemoveEffects(*this, yields) > 0)
            OnAddOrRemoveStatusEffect();
    }

    void Actor::RemoveBuffs(BuffRemoveType type)
    {
        const auto isMeant = [&](const StatusEffect& effect) {
            const SkillDef& skillDef = effect.GetSkillDef();
            // Effects of hard passives stay, whichever type is asked for.
            if (skillDef.skillType == SkillFilter::HardPassive)
                return false;
            // For CC the kind of CC decides, good or bad. DebuffsNonPassive takes the debuffs, and
            // any other type takes those that are not debuffs.
            return type == BuffRemoveType::CC ? skillDef.cc != CCType::None
                                              : bool(skillDef.isDebuff) == (type == BuffRemoveType::DebuffsNonPassive);
        };
        if (RemoveEffects(*this, isMeant) > 0)
            OnAddOrRemoveStatusEffect();
    }

    void Actor::RemoveCCExceptAggro()
    {
        // Aggro and taunts stay, because they steer whom somebody attacks and do not hamper the
        // holder.
        const auto isMeant = [](const StatusEffect& effect) {
            const CCType cc = effect.GetCCType();
            return cc != CCType::None && cc != CCType::AggroSuction && cc != CCType::Taunt;
        };
        if (RemoveEffects(*this, isMeant) > 0)
            OnAddOrRemoveStatusEffect();
    }

    // Endless effects stay endless; one whose time is over ends in the next step.
    void Actor::IncreaseBuffTime(SkillFlags flags)
    {
        constexpr float change = 3, nextStep = 0.001f;
        for (const auto& effect : _statusEffects) {
            const bool isDebuff = effect->GetSkillDef().isDebuff;
            float seconds = effect->GetFinalBuffTime();
            // Zero or less stands for an endless effect, so there is nothing to lengthen or
            // shorten.
            if (seconds <= 0)
                continue;
            // The flags of debuffs and buffs are separate, so one call may lengthen the one and
            // shorten the other. If both flags of a kind are set, they cancel out.
            if (Has(flags, isDebuff ? SkillFlags::DebuffTimeInc : SkillFlags::BuffTimeInc))
                seconds += change;
            if (Has(flags, isDebuff ? SkillFlags::DebuffTimeDec : SkillFlags::BuffTimeDec))
                seconds -= change;
            // A debuff of 2 seconds shortened by 3 would come to -1 and thereby turn endless. The
            // small positive rest lets it run out instead.
            effect->SetFinalBuffTime(std::max(seconds, nextStep));
        }
    }

    // ---- Questions ----

    // By CCType: what protects from it, besides the immunity against all of them.
    static constexpr ImmunityType immunities[] = {ImmunityType::None, ImmunityType::CC_Stun, ImmunityType::CC_Shocked,
        ImmunityType::CC_Silence, ImmunityType::CC_Frozen, ImmunityType::CC_Stiffen, ImmunityType::CC_Blind,
        ImmunityType::CC_Petrified, ImmunityType::CC_Taunt, ImmunityType::None, ImmunityType::CC_Snare,
        ImmunityType::CC_Confusion, ImmunityType::CC_Airborne, ImmunityType::CC_Pull, ImmunityType::CC_KnockBack,
        ImmunityType::CC_Poisoned, ImmunityType::CC_Bleeding, ImmunityType::CC_Burn, ImmunityType::CC_Fatal};

    ImmunityType Actor::HasImmunityForCC(CCType ccType) const
    {
        // The table is read by the number of the CCType, so its order has to follow that enum. A
        // type beyond its end counts as one without protection.
        const ImmunityType immunity = size_t(ccType) < std::size(immunities) ? immunities[size_t(ccType)] : ImmunityType::None;
        // Where the table says None, even the immunity against all of them does not help.
        const bool isImmune = immunity != ImmunityType::None && (HasImmunity(immunity) || HasImmunity(ImmunityType::CC_All));
        // Names the particular immunity even if the general one was what protected the actor.
        return isImmune ? immunity : ImmunityType::None;
    }

    bool Actor::HasDamageImmunities() const
    {
        return HasImmunityBit(
            Bit32(ImmunityType::PhysicalDamage) | Bit32(ImmunityType::MagicalDamage) | Bit32(ImmunityType::AllDamage));
    }

    // Takes the first match in list order. The pointer is borrowed and good just as long as the
    // effect stays alive, so it must not be kept across a removal.
    template<class Match> static StatusEffect* FindFirst(const Actor& actor, Match matches)
    {
        const auto found = std::ranges::find_if(actor._statusEffects, [&](const auto& effect) { return matches(*effect); });
        return found == actor._statusEffects.end() ? nullptr : found->get();
    }

    StatusEffect* Actor::GetStatusEffect(BuffType buffType) const
    {
        return FindFirst(*this, [&](const StatusEffect& effect) { return effect.GetBuffType() == buffType; });
    }
    StatusEffect* Actor::FindStatusEffectById(int skillId) const
    {
        return FindFirst(*this, [&](const StatusEffect& effect) { return effect.GetSkillDef().id == skillId; });
    }
    bool Actor::HasStatusEffect(BuffType buffType) const
    {
        // Asks the definition of the skill, whereas GetStatusEffect asks the effect itself.
        return FindFirst(*this, [&](const StatusEffect& effect) { return effect.GetSkillDef().buff == buffType; });
    }
    bool Actor::HasStatusEffectWithSkillBuffGroup(int buffGroup) const
    {
        return FindFirst(*this, [&](const StatusEffect& effect) { return effect.GetSkillDef().buffGroup == buffGroup; });
    }

    // Counts of several effects in the group are not added up: 2 and 3 give 3. Without a match it
    // is 0.
    int Actor::GetStatusEffectOverlapCnt(int buffGroup) const
    {
        int highest = 0;
        for (const auto& effect : _statusEffects)
            if (effect->GetSkillDef().buffGroup == buffGroup)
                highest = std::max(highest, effect->GetOverlapCnt());
        return highest;
    }

    // A wrong index throws std::out_of_range. A negative one becomes a huge number by the cast and
    // is caught in the same way.
    const IStatusEffect& Actor::GetIStatusEffect(int index) const { return *_statusEffects.at(size_t(index)); }

    const IStatusEffect* Actor::GetLatestCCForActionBar() const
    {
        // Searched from the end, since new effects are appended there. A replaced effect keeps its
        // old place and does not count as newer.
        for (size_t i = _statusEffects.size(); i-- > 0;)
            if (const CCType cc = _statusEffects[i]->GetCCType(); cc != CCType::None && cc != CCType::Sink)
                return _statusEffects[i].get();
        return nullptr;
    }

    // ---- What they do to their holder ----

    namespace {

        // Points, and a rate in ten-thousandths.
        struct Amount {
            int add = 0, mul = 0;

            // 10 points and a rate of 500 on a value of 200 come to 10 + 10 = 20.
            int Of(int value) const { return add + SafePertthMul(value, mul); }
            // Turns a reduction into the positive number that the rates for less damage are kept
            // in.
            Amount operator-() const { return {-add, -mul}; }
            void operator+=(Amount o) { add += o.add, mul += o.mul; }
        };

        // What the effects add up to, by their type.
        class BuffSums {
        public:
            // Uses the same mask as Bit, so an index cannot leave the 64 entries.
            Amount& operator[](BuffType type) { return _sums[int(type) & 63]; }

        private:
            Amount _sums[64];
        };

        // Has no use for points, only for a rate.
        bool TakesOnlyRate(BuffType type)
        {
            using enum BuffType;
            constexpr uint64_t types = Bit(HitRate) | Bit(CaCriticalRate) | Bit(CaCriticalDamage) | Bit(CCResistance)
                | Bit(CCRate) | Bit(TaCriticalRate) | Bit(TaCriticalDamage) | Bit(BlockRate) | Bit(NormAtkProbPenetrate)
                | Bit(NormAtkProbIgnoreDef) | Bit(NormAtkProbCritical) | Bit(SkillDealEnhance) | Bit(SkillBuffEnhance);
            return types & Bit(type);
        }

        void CollectFlags(Actor& actor)
        {
            // Emptied first, since the loop can just set bits. A flag that two effects share stays
            // until both are gone.
            actor._ccFlags = actor._buffFlags = 0;
            actor._immunityFlags = actor._shaderFxFlags = 0;
            for (const auto& effect : actor._statusEffects) {
                const BuffType buffType = effect->GetBuffType();
                if (effect->GetCCType() != CCType::None)
                    actor._ccFlags |= Bit(effect->GetCCType());
                if (buffType != BuffType::None)
                    actor._buffFlags |= Bit(buffType);
                // A parameter of 0 names no immunity; without the test it would set the lowest
                // bit.
                if (buffType == BuffType::Immunity && effect->GetBuffParam() != 0)
                    actor._immunityFlags |= Bit32(effect->GetBuffParam());
                if (effect->GetSkillDef().shaderFx != 0)
                    actor._shaderFxFlags |= Bit32(effect->GetSkillDef().shaderFx);
            }
            // Has to follow the loop, as HasBuff reads the flags gathered there.
            if (actor.HasBuff(BuffType::Hide))
                actor._shaderFxFlags |= Bit32(SEShaderFxType::Hidding);
        }

        // Changes of the damage given and taken, which the effects write straight into the actor.
        struct Rates {
            // Pointers to members, so that a pair of addition and rate can be handed on as one
            // value and used with any actor.
            int ActorRates::*add, ActorRates::*mul;
        };
        constexpr Rates physicalDec{&ActorRates::_taPDmgDecAdd, &ActorRates::_taPDmgDecMul},
            physicalInc{&ActorRates::_taPDmgIncAdd, &ActorRates::_taPDmgIncMul},
            magicalDec{&ActorRates::_taMDmgDecAdd, &ActorRates::_taMDmgDecMul},
            magicalInc{&ActorRates::_taMDmgIncAdd, &ActorRates::_taMDmgIncMul},
            areaDec{&ActorRates::_taRDmgDecAdd, &ActorRates::_taRDmgDecMul},
            areaInc{&ActorRates::_taRDmgIncAdd, &ActorRates::_taRDmgIncMul},
            nearDec{&ActorRates::_taNearDmgDecAdd, &ActorRates::_taNearDmgDecMul},
            farDec{&ActorRates::_taFarDmgDecAdd, &ActorRates::_taFarDmgDecMul},
            givenDec{&ActorRates::_caDmgDecAdd, &ActorRates::_caDmgDecMul},
            givenInc{&ActorRates::_caDmgIncAdd, &ActorRates::_caDmgIncMul};

        void Change(Actor& actor, Rates rates, Amount by)
        {
            actor.*rates.add += by.add;
            actor.*rates.mul += by.mul;
        }

        void ResetDamageRates(Actor& actor)
        {
            for (const Rates& rates :
                {physicalDec, physicalInc, magicalDec, magicalInc, areaDec, areaInc, nearDec, farDec, givenDec, givenInc})
                actor.*rates.add = actor.*rates.mul = 0;
            // What the equipment gives is put back after the zeroing, so that the effects add to
            // it. In the other order it would be lost.
            actor._caDmgIncMul = actor.GetItemOpt(ItemOptType::CaHitDamage);
            actor._taPDmgDecMul = actor._taMDmgDecMul = actor.GetItemOpt(ItemOptType::TaHitDamage);
        }

        // Stiffened actors get no protection from their buffs.
        void AddDamageTaken(Actor& actor, const StatusEffect& effect, Amount by)
        {
            const DamageFlags kinds = effect.GetSkillDef().buffDmgType;
            // One negative part is enough to make the whole a protection. An amount of 0 points
            // and a rate of -2000 is stored as +2000 in the reducing pair.
            const bool isProtection = by.add < 0 || by.mul < 0;
            // Reads the flags of the actor, which is why CollectFlags has to run before the
            // effects are summed up.
            if (isProtection && actor.HasCC(CCType::Stiffen))
                return;
            const auto change = [&](Rates dec, Rates inc) { Change(actor, isProtection ? dec : inc, isProtection ? -by : by); };
            // Damage by area has its own pair of rates and disregards the kinds that the skill
            // names.
            if (effect.GetBuffType() == BuffType::TaRangeHitDamage)
                return change(areaDec, areaInc);
            // The kinds do not exclude each other: a skill that names physical and magical power
            // changes both pairs.
            if (Has(kinds, DamageFlags::PhysicalPower))
                change(physicalDec, physicalInc);
            if (Has(kinds, DamageFlags::MagicalPower))
                change(magicalDec, magicalInc);
            // Near and far range have a reducing pair alone. More damage therefore arrives there
            // as a negative reduction.
            if (Has(kinds, DamageFlags::NearRange))
                Change(actor, nearDec, -by);
            if (Has(kinds, DamageFlags::FarRange))
                Change(actor, farDec, -by);
        }

        void AddEffect(Actor& actor, BuffSums& sums, const StatusEffect& effect)
        {
            using enum BuffType;
            const BuffType type = effect.GetBuffType();
            Amount by{effect.GetBuffValAdd(), effect.GetBuffValMul()};
            if (by.add != 0 && TakesOnlyRate(type)) {
                // The mistake in the data is reported and the points are dropped, but the rate
                // still counts.
                QvDebug::Error(Format("BuffType.{0} not allow 'buffValAdd'.", type));
                by.add = 0;
            }
            const bool isPower = type == AtkDefHpPower;
            // Turned into points at once, always from the base value. With a base of 500, 20
            // points and a rate of 1000 add 70, and a second effect of the same size adds another
            // 70 without compounding.
            if (type == AtkPower || isPower)
                sums[AtkPower].add += by.Of(actor.atk.baseVal);
            if (type == DefPower || isPower)
                sums[DefPower].add += by.Of(actor.def.baseVal);

            switch (type) {
            case AtkPower:
            case DefPower:
            case Hp:
            case AtkDefHpPower: return;    // for the maximum: ComputeMaxHP
            case TaHitDamage:
            case TaRangeHitDamage: return AddDamageTaken(actor, effect, by);
            // Here the amount counts as a reduction just when neither part is positive. Mixed
            // signs go to the increase, other than with damage taken.
            case CaHitDamage: return by.add <= 0 && by.mul <= 0 ? Change(actor, givenDec, -by) : Change(actor, givenInc, by);
            case NormAtkProbPenetrate:
            case NormAtkProbIgnoreDef:
            // Assigned and not added, so the place in the list decides which of several effects
            // holds.
            case NormAtkProbCritical: sums[type] = by; return;    // the last one counts
            case LessHPMoreAtk:
            // A point means a whole percent here: 5 points and a rate of 50 make 550
            // ten-thousandths.
            case LessHPMoreDef: sums[type].add += by.add * 100 + by.mul; return;
            // Measured against a fixed 1000, so a rate of 2000 without points is worth 200.
            case MpResSkill: sums[type].add += by.Of(1000); return;
            default: break;
            }
            sums[type] += by;
        }

        BuffSums SumUp(Actor& actor)
        {
            BuffSums sums;
            // A stunned actor takes a tenth more physical and magical damage. It goes straight
            // into the rates, so ResetDamageRates must have run before.
            if (actor.HasCC(CCType::Stun)) {
                actor._taPDmgIncMul += 1000;
                actor._taMDmgIncMul += 1000;
            }
            // These starting values are assigned, so they have to be set before the loop. Effects
            // of the same type then add to them; afterwards the assignment would wipe out what was
            // summed up.
            if (actor.HasCC(CCType::Frozen))
                sums[BuffType::TaCriticalDamage].mul = -3000;
            if (actor.HasCC(CCType::Silence))
                sums[BuffType::MpResSec].mul = -5000;
            if (actor.HasCC(CCType::Bleeding))
                sums[BuffType::CCResistance].mul = -1000;
            // Burning takes a tenth of the base defence: 300 becomes a change of -30.
            if (actor.HasCC(CCType::Burn))
                sums[BuffType::DefPower].add = -SafePertthMul(actor.def.baseVal, 1000);
            for (const auto& effect : actor._statusEffects)
                AddEffect(actor, sums, *effect);
            return sums;
        }

        // Only what is changed is kept from falling below zero.
        int ChangeRate(int base, int by) { return by == 0 ? base : std::max(0, base + by); }

        void ApplyRates(Actor& actor, BuffSums& sums)
        {
            using enum BuffType;
            actor.atk.SetBuffVal(sums[AtkPower].add);
            actor.def.SetBuffVal(sums[DefPower].add);
            // Built from the base each time and not from the former rate, so repeated calls give
            // the same result.
            actor._hitRate = actor.GetBaseHitRate() + sums[HitRate].mul;
            actor._dodgeRate = actor.GetBaseDodgeRate() + sums[DodgeRate].mul;
            actor._dodgeAddOver = sums[DodgeRate].add;
            actor._caCritRate = actor.GetBaseCriRate() + sums[CaCriticalRate].mul;
            // A base of 300 and a change of -500 give 0. A base that is negative itself stays so
            // as long as no effect changes it.
            actor._taCritRate = ChangeRate(actor.GetItemOpt(ItemOptType::CriticalRateDec), sums[TaCriticalRate].mul);
            actor._caCritDmgMul = actor.GetItemOpt(ItemOptType::CriticalDamage) + sums[CaCriticalDamage].mul;
            actor._taCritDmgMul = actor.GetItemOpt(ItemOptType::CriticalDamageDec) + sums[TaCriticalDamage].mul;
            actor._ccResist = ChangeRate(actor.GetBaseCCResist(), sums[CCResistance].mul);
            actor._ccRateAdd = sums[CCRate].mul;
            actor._blockRate = actor._blockRateOrig + sums[BlockRate].mul;
            actor._reflectAdd = sums[ReflectDmg].add;
            actor._reflectMul = sums[ReflectDmg].mul;
            actor._mpAdd = actor._mpMul = 0;
            actor._skillDealEnhance = sums[SkillDealEnhance].mul;
            actor._skillBuffEnhance = sums[SkillBuffEnhance].mul;
            actor._normAtkPenetrate = sums[NormAtkProbPenetrate].mul;
            actor._normAtkIgnoreDef = sums[NormAtkProbIgnoreDef].mul;
            actor._normAtkCritical = sums[NormAtkProbCritical].mul;

            actor._curativeStat.SetBuffVal(sums[Curative].add, sums[Curative].mul);
            actor._recoveryStat.SetBuffVal(sums[Recovery].add, sums[Recovery].mul);
            // The speed takes the rate first and the addition second, the other way round than the
            // two stats above.
            actor.moveSpeed.SetBuffVal(sums[RunSpeed].mul, sums[RunSpeed].add);
            // hpRes knows no rate, so the rate is worked out here: a base of 50 with 5 points and
            // a rate of 2000 gets 15 more.
            actor.hpRes.SetBuffVal(sums[HpResSec].Of(actor.hpRes.baseVal));
            actor.mpRes.SetBuffVal(sums[MpResSec].add, sums[MpResSec].mul);
            // The rate counts from the actor's own value and not from the last result, as with the
            // two MP values below.
            actor._hpResAtk = actor._hpResAtkOrig + sums[HpResAtk].Of(actor._hpResAtkOrig);
            actor._mpResAtk = actor._mpResAtkOrig + sums[MpResAtk].Of(actor._mpResAtkOrig);
            actor._mpResHit = actor._mpResHitOrig + sums[MpResDef].Of(actor._mpResHitOrig);
            actor._mpResSkill = sums[MpResSkill].add;
        }

        // What a greater maximum brings, the living have at once. A smaller one takes nothing.
        void ApplyMaxHp(Actor& actor, int64_t newMaxHp)
        {
            // The new maximum is in place before ChangeHP runs. From 1000 to 1200, an actor with
            // 400 HP goes to 600.
            const int64_t delta = newMaxHp - std::exchange(actor.maxHp, newMaxHp);
            if (delta > 0 && actor._actorState != ActorState::Dead)
                actor.ChangeHP(actor.hp + delta);
            else
                actor._simul.Raise(GMActorHPChanged{.actor = &actor, .delta = std::min<int64_t>(0, delta)});
        }

        // Every good effect that the actor has given to somebody grows with it.
        void EnhanceGivenBuffs(const Actor& caster)
        {
            if (caster._skillBuffEnhance == 0)
                return;
            // An effect knows its caster by id, and it may sit on anybody, so all actors are gone
            // through. Debuffs are left as they are.
            for (const Actor* actor : caster._simul.GetAllActors())
                for (const auto& effect : actor->_statusEffects)
                    if (effect->_casterActorId == caster._actorId && !effect->GetSkillDef().isDebuff)
                        effect->skillBuffEnhance = caster._skillBuffEnhance;
        }

        // The first one that it suffers from decides how an actor is disabled.
        void ApplyDisability(Actor& actor)
        {
            // The order is the ranking. An actor both frozen and stunned becomes Motionless,
            // because Frozen stands before Stun.
            static constexpr struct {
                CCType cc;
                ActorState state;
            } disabilities[] = {{CCType::Sink, ActorState::Sink}, {CCType::Airborne, ActorState::Float},
                {CCType::Frozen, ActorState::Motionless}, {CCType::Stiffen, ActorState::Motionless},
                {CCType::Petrified, ActorState::Motionless}, {CCType::Stun, ActorState::Stun},
                {CCType::Shocked, ActorState::Stun}, {CCType::Snare, ActorState::NoWalkable}};
            for (const auto& disability : disabilities)
                if (actor.HasCC(disability.cc)) {
                    // The cast is stopped before the state changes, so that it does not run on in
                    // a disabled actor. If the state is the same already, ChangeActorState does
                    // nothing further.
                    actor.StopCurrSkillAction();
                    return actor.ChangeActorState(disability.state);
                }
            // Reached when no disabling CC is left. The comparison needs the disabled states to
            // lie together in the enum, from Stun to NoWalkable.
            if (actor._actorState >= ActorState::Stun && actor._actorState <= ActorState::NoWalkable)
                actor.ChangeActorState(ActorState::Idle);
        }

    }

    int64_t Actor::ComputeMaxHP() const
    {
        Amount by;
        for (const auto& effect : _statusEffects)
            if (effect->GetBuffType() == BuffType::Hp || effect->GetBuffType() == BuffType::AtkDefHpPower)
                by += {effect->GetBuffValAdd(), effect->GetBuffValMul()};
        // The rates are added up and then applied once to the base. With 10000 HP, 200 points and
        // rates of 500 and 1000 the result is 10000 + 200 + 1500 = 11700.
        return GetBaseMaxHP() + by.add + SafePertthMul(GetBaseMaxHP(), by.mul);
    }

    // Starts from scratch each time. Whoever hears of the new HP may change the effects again: what follows goes by the flags of
    // the moment.
    void Actor::OnAddOrRemoveStatusEffect()
    {
        // Must be saved first, because CollectFlags overwrites them and what was lost or gained
        // could not be told any more.
        const uint64_t oldCCs = _ccFlags, oldBuffs = _buffFlags;
        const uint32_t oldShaderFx = _shaderFxFlags;
        // These three steps depend on each other: the sums ask for the flags, and they write into
        // the damage rates that were just reset.
        CollectFlags(*this);
        ResetDamageRates(*this);
        BuffSums sums = SumUp(*this);
        // The bonus for lost HP is worked out again just when its rate has changed.
        if (const int bonus = sums[BuffType::LessHPMoreAtk].add; std::exchange(_lessHPMoreAtk, bonus) != bonus)
            RefreshAtkAdd2();
        if (const int bonus = sums[BuffType::LessHPMoreDef].add; std::exchange(_lessHPMoreDef, bonus) != bonus)
            RefreshDefAdd2();
        ApplyRates(*this, sums);
        ApplyMaxHp(*this, ComputeMaxHP());

        // Worked out after the HP have changed. If a listener has altered the effects in between,
        // the members already hold the newer flags, and these count.
        const uint64_t lostCCs = oldCCs & ~_ccFlags, lostBuffs = oldBuffs & ~_buffFlags, newBuffs = _buffFlags & ~oldBuffs;
        if (HasCC(lostCCs, CCType::Taunt))
            StopTauntAggro();
        // The place is freed just if it is still this actor's; another of the team may have taken
        // it over.
        if (Actor*& suction = _simul._aggroSuctionActors[int(_teamType)]; HasCC(lostCCs, CCType::AggroSuction) && suction == this)
            suction = nullptr;
        EnhanceGivenBuffs(*this);
        ApplyDisability(*this);
        // The exclusive or catches both the beginning and the end of the confusion, since either
        // one changes who is a fitting target.
        if (HasCC(oldCCs ^ _ccFlags, CCType::Confusion)) {
            _targetHold.Clear();
            // A confused actor aims at its own team, any other at the opposing one. A target on
            // the wrong side is dropped: with the confusion over, that is one of the same team.
            if (_currTarget && (_currTarget->_teamType == _teamType) != HasCC(CCType::Confusion))
                ClearTarget();
        }
        // Set directly, because SetZombieMode(true) would also remove status effects.
        if (HasBuff(newBuffs, BuffType::KeepImmortal))
            _isZombie = true;
        // Ends the zombie mode and with it the life of the actor, provided that it was still in
        // that mode.
        if (HasBuff(lostBuffs, BuffType::KeepImmortal))
            SetZombieMode(false);
        // Hiding is aimed at the opposing side, so the filter is named here, and the same one is
        // given back when the last hiding effect ends.
        if (HasBuff(newBuffs, BuffType::Hide))
            SetCNBTFlag(CNBTFlags::ByHideSkill, CNBTTeamFlags::LiveOppy);
        if (HasBuff(lostBuffs, BuffType::Hide))
            ClearCNBTFlag(CNBTFlags::ByHideSkill, CNBTTeamFlags::LiveOppy);
        if (HasCC(lostCCs, CCType::Petrified))
            ClearCNBTFlag(CNBTFlags::ByPetrified, CNBTTeamFlags::LiveAll);
        if (_shaderFxFlags != oldShaderFx && _proxy)
            _proxy->OnSEShaderFxChanged();
    }

    // The more of its HP an actor has lost, the more some effects give it.
    static int GetBonusForLostHp(const Actor& actor, int baseVal, int pertth)
    {
        // The second test also guards the division below.
        if (pertth == 0 || actor.maxHp == 0)
            return 0;
        // With 300 of 1000 HP left, 70 percent are lost. A base of 200 gives 140, and a rate of
        // 5000 makes a bonus of 70. The share of HP is cut to a whole percent first.
        return SafePertthMul(SafePercentMul(baseVal, 100 - int(actor.hp * 100 / actor.maxHp)), pertth);
    }
    void Actor::RefreshAtkAdd2() { atk.SetBuffVal2(GetBonusForLostHp(*this, atk.baseVal, _lessHPMoreAtk)); }
    void Actor::RefreshDefAdd2() { def.SetBuffVal2(GetBonusForLostHp(*this, def.baseVal, _lessHPMoreDef)); }

    // ---- Taunts and marks ----

    void Actor::StartTauntAggro(Actor* taunter)
    {
        QvDebug::Assert(_actorState != ActorState::Dead, "StartTauntAggro() - the actor must not be dead.");
        if (_AI)
            _AI->StartTauntAggro(taunter);
    }

    void Actor::StopTauntAggro()
    {
        if (_AI)
            _AI->StopTauntAggro();
    }

    void Actor::SetStatusMark(const std::string& sfxId)
    {
        // The old mark goes first, even if there is no view to show a new one; otherwise its
        // handle would be overwritten while the effect is still loaded.
        ClearStatusMark();
        if (!_proxy)
            return;
        _statusMarkSfx = _proxy->PlaySfx(sfxId, AttachmentSite::Top, SfxAttachType::FollowPos);
        // A mark set on a hidden actor must not give it away.
        if (_statusMarkSfx && _hidden)
            _simul.ports.sfx->SetVisible(_statusMarkSfx, false);
    }

    void Actor::ClearStatusMark()
    {
        // The handle is emptied along with the unloading, so a second call finds nothing and does
        // no harm.
        if (_statusMarkSfx)
            _simul.ports.sfx->Unload(std::exchange(_statusMarkSfx, {}));
    }

}
