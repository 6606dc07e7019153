/*
 * Works out what one hit does, from the caster's attack to the damage that the target feels. Marks
 * are drawn first, then the hit is judged, and the damage dealt is computed from both. What is
 * left passes through the shield, the modifiers of both sides, the true damage and, in a guild
 * war, the factors for siege objects. The judgement lives in the result, which the steps share,
 * and a later step may still turn it into an immunity, so their order matters. The helpers for
 * deal sources and guild war factors can also be called on their own.
 */
#include "Logic/Battle/Skill/CombatUtil.h"

#include "DB/CharacterDef.h"
#include "DB/MiscDB.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/StatusEffect.h"

#include <algorithm>

namespace GameLogicInternal {

    using CombatUtil::Hit;
    using QvUtil::SafePercentMul;
    using QvUtil::SafePertthMul;

    namespace {

        constexpr float behindAngle = 60;    // degrees to each side of the target's back
        constexpr int blockDivisor = 2;
        constexpr int fullMP = 1000;

        // What a hit has in its favour, by chance, by its skill, or because the target suffers already.
        struct Marks {
            // The first lowers the defence that counts, the second passes immunities and the
            // target's damage reductions, the third settles the judgement before blindness or
            // dodging is asked about.
            bool ignoresDef = false, penetrates = false, isCritical = false;
        };

        Marks DrawMarks(const Hit& hit)
        {
            const Actor &caster = hit.caster, &target = hit.target;
            const SkillFlags flags = hit.skillDef.flags;
            const bool suffers = target.HasCC(CCType::Poisoned) || target.HasCC(CCType::Bleeding) || target.HasCC(CCType::Burn);
            Marks marks{suffers, suffers || Has(flags, SkillFlags::Penetrate), Has(flags, SkillFlags::ForceCritical)};
            // Only normal attacks use these chances of the caster. The tests run even when a mark
            // is set already, since |= evaluates its right side regardless.
            if (!hit.skillDef.isSkill) {
                marks.ignoresDef |= BattleRandom::ProbTestWithPertth(caster._normAtkIgnoreDef);
                marks.penetrates |= BattleRandom::ProbTestWithPertth(caster._normAtkPenetrate);
                marks.isCritical |= BattleRandom::ProbTestWithPertth(caster._normAtkCritical);
            }
            return marks;
        }

        int GetForcedJudge(const Hit& hit)
        {
            const BattleCheats& cheats = hit.caster._simul.cheats;
            // 0 stands for no forced judgement.
            return cheats.battleCheat ? cheats.forceJudge : 0;
        }

        // One dice for all: the lowest numbers miss, those after them are critical.
        CombatJudgeType ComputeJudgeType(const Actor& caster, const Actor& target, int& missDice)
        {
            constexpr int all = BattleConst::Whole;
            const bool canDodge = !caster.HasCC(CCType::Snare);
            int miss = std::clamp(all - caster._hitRate + (canDodge ? target._dodgeRate : 0), 0, BattleConst::MaxMissRate);
            // This part is added after the cap, so it can lift the chance to miss above
            // MaxMissRate, up to Whole.
            if (target._dodgeAddOver > 0)
                miss = std::clamp(miss + (canDodge ? target._dodgeAddOver : 0), 0, all);
            // The one added makes a dice of 0 miss however good the hit rate is. A caster without
            // any hit rate gets a limit above Whole, which leaves no room for a critical either.
            miss = caster._hitRate <= 0 ? all + 1 : miss + 1;
            // The critical range begins where the misses end. With a miss limit of 801 and a
            // critical rate 1000 above the target's resistance, the limit is 1801: dice below 801
            // miss, 801 to 1800 are critical, and the rest are normal.
            const int critical = std::min(miss + std::clamp(caster._caCritRate - target._taCritRate, 0, all), all);

            missDice = BattleRandom::GetInt(all);
            return missDice < miss    ? CombatJudgeType::Miss
                : missDice < critical ? CombatJudgeType::Critical
                                      : CombatJudgeType::Normal;
        }

        CombatJudgeType Judge(const Hit& hit, bool isCritical, int& missDice)
        {
            // Indexed by the number of the cheat: 1 misses, 2 is critical, 3 is immune. A number
            // outside the table gives a normal hit.
            constexpr CombatJudgeType forced[] = {
                CombatJudgeType::Normal, CombatJudgeType::Miss, CombatJudgeType::Critical, CombatJudgeType::Immune};
            if (const int judge = GetForcedJudge(hit))
                return forced[judge > 0 && judge < int(std::size(forced)) ? judge : 0];
            // Comes before blindness, so a hit that is marked critical lands even when the caster
            // is blind.
            if (isCritical)
                return CombatJudgeType::Critical;
            if (hit.caster.HasCC(CCType::Blind))
                return CombatJudgeType::Miss;
            // Only this way throws the dice. The returns above leave missDice as it was.
            return ComputeJudgeType(hit.caster, hit.target, missDice);
        }

        // In ten-thousandths; 0 when the caster does not stand behind its target.
        int GetBackAttackBonus(const Hit& hit)
        {
            const Actor &caster = hit.caster, &target = hit.target;
            // The skill gives its bonus in percent, so it is brought to ten-thousandths before the
            // buff's share is added.
            int bonus = hit.skillDef.backAttackDmg * BattleConst::OnePercent;
            if (caster.HasBuff(BuffType::BackAttackDmg))
                if (const StatusEffect* effect = caster.GetStatusEffect(BuffType::BackAttackDmg))
                    bonus += effect->GetBuffValMul() + effect->GetBuffValAdd() * BattleConst::OnePercent;
            if (bonus < 1)
                return 0;
            // This is the direction from caster to target. When it is close to the way the target
            // faces, the caster is at its back: for a target heading 90, a blow going 130 differs
            // by 40 and counts, while one going 150 differs by 60 and does not.
            const float heading = MathUtil::GetHeading360FromVector(target._position - caster._position);
            return std::abs(MathUtil::GetAngleDiffInDegree(target._heading, heading)) < behindAngle ? bonus : 0;
        }

        ImmunityType FindImmunity(const Hit& hit, DmgPowerType power)
        {
            if (GetForcedJudge(hit) == BattleCheats::immuneAlways || hit.target.HasImmunity(ImmunityType::AllDamage))
                return ImmunityType::AllDamage;
            // Damage that is neither magical nor physical can be stopped only by the immunity to
            // all damage, which was asked about above.
            const ImmunityType immunity = power == DmgPowerType::Magical ? ImmunityType::MagicalDamage
                : power == DmgPowerType::Physical                        ? ImmunityType::PhysicalDamage
                                                                         : ImmunityType::None;
            return immunity != ImmunityType::None && hit.target.HasImmunity(immunity) ? immunity : ImmunityType::None;
        }

        // However good the defence, some of an attack always comes through: the more, the higher the caster's level.
        int64_t GetDamageFloor(const Hit& hit)
        {
            constexpr int usualDivisor = 100, lastUsualLv = 48;
            constexpr int divisorAtZero = 401, lessPerLv = 7, smallestDivisor = 7;    // above that level
            const int lv = hit.caster._lv0;
            // The divisor is 100 up to level 48, 58 at level 49 (401 - 343), 9 at level 56, and
            // stays at 7 from level 57 on. An attack of 10000 thus keeps at least 101 at level 48
            // and 173 at level 49.
            const int divisor = lv <= lastUsualLv ? usualDivisor : std::max(smallestDivisor, divisorAtZero - lessPerLv * lv);
            return hit.attPnt / divisor + 1;
        }

        // A negative rate lowers the damage, but not below 0: -3000 turns 1000 into 700.
        int64_t AddPertth(int64_t damage, int pertth) { return std::max<int64_t>(0, damage + SafePertthMul(damage, pertth)); }

        // What the shield leaves of it.
        int64_t AbsorbByShield(const Hit& hit, int64_t damage, CombatResult& result)
        {
            // The caller has seen the buff flag, but the effect itself is looked up in another
            // place. If it is not there, the damage goes through whole.
            StatusEffect* const shield = hit.target.GetStatusEffect(BuffType::Protect);
            if (!shield) {
                QvDebug::Error("mismatch between the BuffFlags and the statusEffect List.");
                return damage;
            }
            // The shield takes no more than it has left: with 300 left against 500, it absorbs 300
            // and 200 go on.
            result.protect = std::min(shield->_protectHP, damage);
            result.blockedByShield = true;
            shield->_protectHP -= result.protect;
            if (hit.target._proxy)
                hit.target._proxy->PlaySfx(
                    hit.target._simul.settings.protectSfx, AttachmentSite::Center, SfxAttachType::FollowPos);
            return damage - result.protect;
        }

        // The changes of both sides are summed first and applied once, so they do not compound.
        // With 1000 damage, 50 to add and rates of +2000 and -500, the result is 1000 + 50 + 150 =
        // 1200.
        int64_t ApplyModifiers(const Hit& hit, int64_t damage, bool penetrates)
        {
            struct Change {
                int add, mul;
                void operator+=(Change o) { add += o.add, mul += o.mul; }
                void operator-=(Change o) { add -= o.add, mul -= o.mul; }
            };
            const Actor &ca = hit.caster, &ta = hit.target;
            // Whatever is not physical is treated as magical in this function.
            const bool isPhysical = ca._charDef->dmgType == DmgPowerType::Physical;
            const bool isNear = hit.skillDef.rangeType == DmgRangeType::Near;
            const bool isArea = hit.skillDef.areaFlags & AreaFlagMasks::AreaType;

            Change change{ca._caDmgIncAdd - ca._caDmgDecAdd, ca._caDmgIncMul - ca._caDmgDecMul};
            // Penetration passes only what the target takes off. The caster's own reductions and
            // the target's increases still count.
            if (!penetrates) {
                change -= isPhysical ? Change{ta._taPDmgDecAdd, ta._taPDmgDecMul} : Change{ta._taMDmgDecAdd, ta._taMDmgDecMul};
                change -=
                    isNear ? Change{ta._taNearDmgDecAdd, ta._taNearDmgDecMul} : Change{ta._taFarDmgDecAdd, ta._taFarDmgDecMul};
                if (isArea)
                    change -= {ta._taRDmgDecAdd, ta._taRDmgDecMul};
            }
            change += isPhysical ? Change{ta._taPDmgIncAdd, ta._taPDmgIncMul} : Change{ta._taMDmgIncAdd, ta._taMDmgIncMul};
            if (isArea)
                change += {ta._taRDmgIncAdd, ta._taRDmgIncMul};
            // The rate is taken of the damage before the flat part is added, and the sum cannot
            // fall below 0.
            return std::max<int64_t>(0, damage + change.add + SafePertthMul(damage, change.mul));
        }

        // Misses and immunities are out, so they get neither a strike nor the damage floor.
        bool HasLanded(const CombatResult& result)
        {
            return result.judgeType == CombatJudgeType::Normal || result.judgeType == CombatJudgeType::Critical;
        }

        int64_t GetStrike(const Hit& hit, bool ignoresDef, CombatResult& result)
        {
            int64_t damage = hit.attPnt;
            // An attack of 0 has nothing to raise, so it is not marked as a back attack either.
            const int bonus = damage > 0 ? GetBackAttackBonus(hit) : 0;
            if (bonus > 0) {
                result.isBackAttack = true;
                damage += SafePertthMul(damage, bonus);
            }
            const int def = hit.target.def.live;
            ignoresDef |= Has(hit.skillDef.flags, SkillFlags::IgnoreDef);
            // Ignoring defence leaves the share of it that DefMulForDefIgnore sets. The back
            // attack bonus is in the damage already: 1000 with a bonus of 2000 against a defence
            // of 300 gives 1200 - 300 = 900.
            return std::max<int64_t>(0, damage - (ignoresDef ? SafePercentMul(def, BattleConst::DefMulForDefIgnore) : def));
        }

        // The damage as the caster deals it, before shields and what the two sides make of it.
        int64_t ComputeGivenDamage(const Hit& hit, const Marks& marks, CombatResult& result)
        {
            const Actor &caster = hit.caster, &target = hit.target;
            int64_t damage = HasLanded(result) ? GetStrike(hit, marks.ignoresDef, result) : 0;
            // These two rates are applied one after the other and therefore compound: +1000 on
            // each side turns 1000 into 1100 and then 1210.
            damage = AddPertth(damage, caster._dmgFixedGiveMul);
            damage = AddPertth(damage, target._dmgFixedRecvMul);
            if (hit.skillDef.ampBuffGroup > 0) {
                // Each overlap of the buff group adds the percentage once more: three of them at
                // 20 percent add 600 to 1000.
                result.ampBuffOL = target.GetStatusEffectOverlapCnt(hit.skillDef.ampBuffGroup);
                damage += SafePercentMul(damage * result.ampBuffOL, hit.skillDef.ampValuePer);
            }

            // Asked whether or not the hit landed, so a miss against an immune target is reported
            // as immune.
            const ImmunityType immunity = marks.penetrates ? ImmunityType::None : FindImmunity(hit, result.dmgType);
            if (immunity != ImmunityType::None) {
                result.judgeType = CombatJudgeType::Immune;
                result.immune = immunity;
                damage = 0;
            }
            // Has to follow the immunity, which leaves no damage at all, and precede the critical
            // rate, which multiplies the floor as well.
            if (HasLanded(result))
                damage = std::max(damage, GetDamageFloor(hit));
            if (result.judgeType == CombatJudgeType::Critical)
                damage = SafePertthMul(damage,
                    std::clamp(BattleConst::CritDmgMulDefault + caster._caCritDmgMul - target._taCritDmgMul,
                        BattleConst::CritDmgMulMin, BattleConst::CritDmgMulMax));

            // However many share the hit, something is left for each of them.
            if (hit.damageDiv > 1 && damage > 0)
                damage = std::max<int64_t>(1, damage / hit.damageDiv);
            // There is no minimum here: 5 spread over 8 impacts comes to 0 for each.
            if (hit.totalIterations > 1 && hit.isSkill)
                damage /= hit.totalIterations;
            // No number is drawn for a target that cannot block, so a block rate changes the
            // sequence of random numbers.
            if (target._blockRate > 0 && BattleRandom::GetInt(BattleConst::Whole) < target._blockRate)
                damage /= blockDivisor;
            return damage;
        }

    }

    CombatResult CombatUtil::ComputeDamage(const Hit& hit)
    {
        const Actor &caster = hit.caster, &target = hit.target;
        CombatResult result;
        result.dmgType = caster._charDef->dmgType;
        result.isSkill = hit.isSkill;
        result.skillDef = &hit.skillDef;
        result.isCasterAlly = caster._teamType == TeamType::Ally;
        result.casterActorId = caster._actorId;
        result.dmgDiv = hit.damageDiv;
        result.enemyDEF = target.def.live;

        const Marks marks = DrawMarks(hit);
        result.judgeType = Judge(hit, marks.isCritical, result.missDice);
        // Reads the judgement and may change it to immune, so it must stand between Judge and the
        // test for a miss below.
        result.giveDealPnt = ComputeGivenDamage(hit, marks, result);

        int64_t damage = result.giveDealPnt;
        // The shield wears down by the damage before the modifiers, which then work on what it let
        // through.
        if (target.HasBuff(BuffType::Protect))
            damage = AbsorbByShield(hit, damage, result);
        // Without this test, the flat additions among the modifiers could make damage out of a
        // miss.
        if (result.judgeType != CombatJudgeType::Miss)
            damage = ApplyModifiers(hit, damage, marks.penetrates);
        // Added after defence, shield and modifiers, so none of them lowers it. A negative value
        // counts as 0.
        damage += std::max(0, caster._trueDmgAdd);
        // Comes last and therefore scales the true damage too.
        if (caster._simul.battleCtx->guildwarCtx)
            damage = ApplyGuildwarDmgFactor(*caster._charDef, *target._charDef, damage);
        result.recvDealPnt = damage;
        return result;
    }

    int64_t CombatUtil::GetDealSource(DealSourceType type, const Actor* caster, const Actor* target, int64_t hitDmg)
    {
        // A gimmick hits with the values of its owner, and with its own when it has none.
        if (caster && caster->isGimmick && caster->_ownerActor)
            caster = caster->_ownerActor;
        // A source whose actor is missing counts as 0.
        switch (type) {
        case DealSourceType::Atk: return caster ? caster->atk.live : 0;
        case DealSourceType::MaxHP: return caster ? caster->maxHp : 0;
        case DealSourceType::CurrHP: return caster ? caster->hp : 0;
        case DealSourceType::HitDmg: return hitDmg;
        case DealSourceType::TargetCurrHP: return target ? target->hp : 0;
        case DealSourceType::TargetCurrMP: return target ? target->mp : 0;
        case DealSourceType::TargetMaxHP: return target ? target->maxHp : 0;
        // Full MP is the same for every target, so it is not read from the actor.
        case DealSourceType::TargetMaxMP: return target ? fullMP : 0;
        default: return 0;
        }
    }

    int64_t CombatUtil::ApplyGuildwarDmgFactor(const CharacterDef& casterDef, const CharacterDef& targetDef, int64_t dealPnt)
    {
        // Must come first, as each factor below raises its result to at least 1 and would make
        // damage out of nothing.
        if (dealPnt == 0)
            return 0;
        constexpr int unchanged = 100;    // percent
        // Factors work on the result of the one before: 200 at 50 percent and then at 150 percent
        // becomes 100 and then 150.
        const auto multiply = [&](int percent) { dealPnt = std::max<int64_t>(1, SafePercentMul(dealPnt, percent)); };
        const bool isCasterSiege = Has(casterDef.flags, CharacterFlags::IsSiegeObj);
        const bool isTargetSiege = Has(targetDef.flags, CharacterFlags::IsSiegeObj);
        // Only a hit between a siege object and something else is changed here. Two of a kind skip
        // both branches.
        if (!isCasterSiege && isTargetSiege) {
            const std::vector<int>& byJob = MiscDB::Get().gwarDmgHero2Siege();
            // A job beyond the end of the table leaves the damage as it is.
            multiply(size_t(casterDef.job) < byJob.size() ? byJob[size_t(casterDef.job)] : unchanged);
        } else if (isCasterSiege && !isTargetSiege) {
            multiply(MiscDB::Get().gwarDmgSiege2Hero());
        }
        // The caster's own factors come on top of those above, and 0 means that it has none. This
        // one is for siege objects that cannot move, the next for targets that are not siege
        // objects.
        if (casterDef.gwarAttackMul_Gate != 0 && isTargetSiege && targetDef.move == MoveType::None)
            multiply(casterDef.gwarAttackMul_Gate);
        if (casterDef.gwarAttackMul_Enemy != 0 && !isTargetSiege)
            multiply(casterDef.gwarAttackMul_Enemy);
        return dealPnt;
    }

}
