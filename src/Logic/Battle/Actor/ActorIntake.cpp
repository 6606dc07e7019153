/*
 * Applies what reaches an actor from outside, damage, healing, MP and aggro, and records what a
 * revival needs. Damage and healing are checked against the battle state, scaled or capped, and
 * then go through ChangeHP, which limits the value, raises the event and leads to death at zero.
 * MP gains and drains meet in ChangeMP in the same way. Skill costs, RestoreHP and changes of the
 * maximum write the value themselves and raise the event on their own. Conditions are read again
 * after events, because listeners may have changed the actor.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/StatusEffect.h"

#include <algorithm>

namespace GameLogicInternal {

    using QvUtil::SafePertthMul;

    // Accepts null, so a hit without a caster needs no check of its own.
    static bool IsPartyHero(const Actor* actor) { return actor && actor->_slotIdx >= 0 && actor->_teamType == TeamType::Ally; }
    static bool IsShown(const Actor& actor) { return actor._proxy && actor._charDef->cnbt == CNBTTeamFlags::None; }

    // ---- Damage ----

    static bool IsInvincible(const Actor& actor)
    {
        const BattleCheats& cheats = actor._simul.cheats;
        if (!cheats.battleCheat)
            return false;
        // With cheats on, a target that is neither ally nor enemy is invincible whatever the two
        // flags say.
        return actor._teamType == TeamType::Ally ? cheats.allyImmortal
                                                 : actor._teamType != TeamType::Enemy || cheats.enemyImmortal;
    }

    static int64_t LimitDamage(const Actor& actor, int64_t damage)
    {
        if (!actor.HasBuff(BuffType::DmgLimitToMaxHP))
            return damage;
        const StatusEffect* const limit = actor.GetStatusEffect(BuffType::DmgLimitToMaxHP);
        // The damage then goes through uncapped.
        if (!limit) {
            QvDebug::Error("Cannot find the StatusEffect.");
            return damage;
        }
        // One point of the added value weighs as much as 100 of the multiplier: 20 and 500 give a
        // rate of 2500.
        return std::min(damage, SafePertthMul(actor.maxHp, limit->GetBuffValAdd() * 100 + limit->GetBuffValMul()));
    }

    // What a summon does counts for who called it.
    static void GatherStatistics(const Actor& target, const Actor* caster, int64_t damage, int64_t lostHp)
    {
        const bool isBoss = target._actorNo >= 1;
        // Damage without a caster is counted only for a target with an _actorNo of 1 or more.
        if (!caster && !isBoss)
            return;
        int partyNo = -1;
        // The number stays -1 when such a target is hit by anyone but an ally.
        if (caster && (!isBoss || caster->_teamType == TeamType::Ally))
            partyNo = caster->_ownerActor ? caster->_ownerActor->_slotIdx : caster->_slotIdx;
        // Without a caster the damage is credited to the team opposing the target.
        const TeamType casterTeam = caster ? caster->_teamType : BattleUtil::GetOppyTeam(target._teamType);
        target._simul.GatherDmgStatictics(damage, lostHp, partyNo, target._teamType, casterTeam, target._actorNo);
    }

    void Actor::HandleDamageGet(Actor* caster, const SkillDef& skillDef, int skillLv, int skillDepth, CombatResult& result,
        bool allowAddSkill, bool byReflect)
    {
        // A caster forced into the current hold does damage even in states that otherwise refuse
        // it.
        const bool isForced = caster && caster->_forceBattle == _simul._holdSeqNo;
        if (!_simul.IsDamageAllowableState() && !isForced)
            return;
        // Any accepted hit ends the forced idling, even on an invincible actor.
        _forceIdleTimer = 0;
        // The cap goes into HP, pow and statistics. result.recvDealPnt stays as it came, and the
        // number shown and the conversion to HP use that.
        const int64_t damage = LimitDamage(*this, result.recvDealPnt);
        if (_proxy && !_charDef->model.empty())
            _proxy->CreateFontMove(result);
        // Invincibility skips only the HP loss and its statistics; log, aggro, flash and the
        // caster's effects still follow.
        if (!IsInvincible(*this)) {
            result.taH0 = hp;
            if (IsPartyHero(caster))
                pow = std::max(pow, damage);
            ChangeHP(std::max<int64_t>(hp - damage, 0));
            result.taH1 = hp;
            // Both figures are passed on: a hit of 100 on an actor with 30 HP and no minimum
            // counts 100 damage and 30 lost HP.
            GatherStatistics(*this, caster, damage, result.taH0 - result.taH1);
        }
        if (caster && caster->_slotIdx >= 0 && !byReflect && caster->_teamType != TeamType::None)
            _simul.TryWriteActorCombatLog(caster->_teamType == TeamType::Ally ? 0 : 1, *caster, *this, result);

        // ChangeHP may just have killed the actor, and AddAggro asserts that it is not dead.
        if (_actorState != ActorState::Dead) {
            const bool isEnemyHit = _teamType == TeamType::Enemy && caster && caster->_teamType != TeamType::Enemy;
            if (isEnemyHit || (caster && _simul.cheats.battleCheat && _simul.cheats.allyUseAggro))
                AddAggro(*caster, 2 * BattleUtil::CalcSkillAggro(*caster, skillDef));
            if (hp == 0 && !_isZombie) {
                StopCurrSkillAction();
                if (!_isZombie) {
                    ChangeActorState(ActorState::Dead);
                    result.isTargetDead = _actorId != result.casterActorId;
                }
            }
        }
        if (_proxy)
            _proxy->StartFlash(ModelFlashType::Hit);

        if (!caster)
            return;
        const auto casterHasOneOf = [&](BuffType a, BuffType b) { return caster->HasBuff(a) || caster->HasBuff(b); };
        // Only a hit whose skill has isSkill 0 can set these off, and the caller can forbid them
        // through allowAddSkill.
        if (allowAddSkill && skillDef.isSkill == 0 && casterHasOneOf(BuffType::NormAtkProbCC, BuffType::NormAtkProbSkill))
            CastNormAtkProbSkills(*caster, *this, skillLv, skillDepth, result);
        if (casterHasOneOf(BuffType::ConvertDmgToHP, BuffType::ConvertDmgToTeamHP))
            caster->HandleConvertDmgToHP(result.recvDealPnt);
    }

    // A part of the damage that it has dealt comes back as HP, to itself or to its whole team.
    void Actor::HandleConvertDmgToHP(int64_t damage)
    {
        // Both loops go by index and read the size anew, since healing raises events whose
        // listeners may change these lists.
        for (size_t i = 0; i < _statusEffects.size(); i++) {
            const BuffType type = _statusEffects[i]->GetBuffType();
            if (type != BuffType::ConvertDmgToHP && type != BuffType::ConvertDmgToTeamHP)
                continue;
            // Here both values have equal weight, unlike in LimitDamage.
            const int64_t heal = SafePertthMul(damage, _statusEffects[i]->GetBuffValAdd() + _statusEffects[i]->GetBuffValMul());
            if (type == BuffType::ConvertDmgToHP) {
                HandleHealGet(this, heal, _charDef->dmgType);
                continue;
            }
            const std::vector<Actor*>& team = _simul.GetAllActorsForTeam(_teamType);
            for (size_t member = 0; member < team.size(); member++)
                team[member]->HandleHealGet(this, heal, _charDef->dmgType);
        }
    }

    // ---- Healing and MP ----

    static CombatResult MakeResult(DealType dealType, const Actor* caster, int64_t pnt, DmgPowerType dmgType)
    {
        CombatResult result;
        result.category = CombatResultCategory::DamageOrHealOrMp;
        result.dealType = dealType;
        result.dmgType = dmgType;
        result.isSkill = true;
        result.isCasterAlly = caster && caster->_teamType == TeamType::Ally;
        result.casterActorId = caster ? caster->_actorId : -1;
        result.recvDealPnt = pnt;
        return result;
    }

    // Empty means that the heal was refused. A shocked target still yields a result with the full
    // amount, though its HP stays the same.
    std::optional<CombatResult> Actor::HandleHealGet(Actor* caster, int64_t healPnt, DmgPowerType dmgType)
    {
        if (!_simul.IsDamageAllowableState())
            return {};
        QvDebug::Assert(healPnt >= 0, "healPnt must be greater then zero.");
        if (_actorState == ActorState::Dead)
            return {};
        int64_t heal = std::max<int64_t>(0, healPnt);
        // The two stats build on each other: the receiver's works on what the caster's has made of
        // the heal.
        if (caster)
            heal = caster->_recoveryStat.ApplyStat(heal, true);
        heal = _curativeStat.ApplyStat(heal, true);

        const CombatResult result = MakeResult(DealType::Heal, caster, heal, dmgType);
        const bool isShocked = HasCC(CCType::Shocked);
        if (IsShown(*this))
            _proxy->CreateFontMove(isShocked ? MakeResult(DealType::Heal, caster, 0, dmgType) : result);
        // ChangeHP cuts off whatever exceeds maxHp.
        if (!isShocked)
            ChangeHP(hp + heal);
        return result;
    }

    std::optional<CombatResult> Actor::HandleMPGet(Actor* caster, int64_t mpPnt, DmgPowerType dmgType)
    {
        if (!_simul.IsDamageAllowableState() || _actorState == ActorState::Dead)
            return {};
        // The sign is judged only after the caster's bonus: a drain of -50 with an _mpAdd of 80
        // and no _mpMul becomes a gain of 30.
        if (caster)
            mpPnt += SafePertthMul(mpPnt, caster->_mpMul) + caster->_mpAdd;
        if (mpPnt < 0)
            DecreaseMP(-mpPnt);
        else
            RestoreMP(mpPnt);
        // Holds the amount after the bonus, not what the step limit and _maxMp let through.
        const CombatResult result = MakeResult(DealType::Mp, caster, mpPnt, dmgType);
        if (IsShown(*this))
            _proxy->CreateFontMove(result);
        return result;
    }

    // ---- HP ----

    int64_t Actor::ChangeHP(int64_t newHp)
    {
        // The inner max keeps the upper bound from falling below the lower one, which std::clamp
        // does not allow.
        newHp = std::clamp<int64_t>(newHp, 0, std::max<int64_t>(0, maxHp));
        // The floor comes after the clamp but never exceeds maxHp: with maxHp 100 and _minHp 20, a
        // new value of -5 becomes 0 and then 20.
        if (_minHp > 0 && newHp < _minHp)
            newHp = std::min(maxHp, _minHp);
        // Taken after the limits, so it is the real change: healing 30 at 90 of 100 HP gives 10.
        const int64_t delta = newHp - std::exchange(hp, newHp);
        // Done with the new HP in place and before listeners hear of the change.
        if (_lessHPMoreAtk > 0)
            RefreshAtkAdd2();
        _simul.Raise(GMActorHPChanged{.actor = this, .delta = delta});
        // Read from the members, not from newHp, because a listener may have healed the actor or
        // already killed it.
        if (hp == 0 && !_isZombie && _actorState != ActorState::Dead) {
            StopCurrSkillAction();
            _simul.Raise(GMActorWillDie{.actor = this});
            // Whoever hears of the coming death can still turn the actor into a zombie, so the
            // flag is asked again.
            if (!_isZombie)
                ChangeActorState(ActorState::Dead);
        }
        return delta;
    }

    // Adds the plain amount, without the recovery stats or a number on screen, and does not bring
    // back the dead.
    void Actor::RestoreHP(int pnt)
    {
        if (_actorState == ActorState::Dead || pnt < 1 || HasCC(CCType::Shocked) || hp >= maxHp)
            return;
        const int64_t prevHp = std::exchange(hp, std::min(maxHp, hp + pnt));
        _simul.Raise(GMActorHPChanged{.actor = this, .delta = hp - prevHp});
    }

    // Nobody dies of what a skill costs.
    bool Actor::TryConsumeHP(int64_t cost)
    {
        // A cost equal to the remaining HP is refused as well.
        if (hp <= cost)
            return false;
        // The minimum can make a skill cheaper: at 100 HP with _minHp 80, a cost of 50 takes only
        // 20 and still succeeds.
        const int64_t amount = _minHp > 0 ? std::min(cost, std::max<int64_t>(0, hp - _minHp)) : cost;
        hp -= amount;
        _simul.Raise(GMActorHPChanged{.actor = this, .delta = -amount});
        return true;
    }

    void Actor::ChangeBaseMaxHP(int64_t newMaxHp, bool setHpFull)
    {
        if (newMaxHp == 0)
            return QvDebug::Error("Actor.ChangeBaseMaxHP() - zero value not allowed.");
        _baseMaxHP_Orig = std::max<int64_t>(0, newMaxHp);
        // The new maximum comes from GetBaseMaxHP, so it need not equal the argument.
        const int64_t prevMaxHp = std::exchange(maxHp, GetBaseMaxHP()), prevHp = hp;
        // Otherwise the filled share is kept: 50 of 100 becomes 150 of 300, rounded down. The
        // product is formed in 128 bits because two large HP values can overflow 64, and an old
        // maximum of 0 is kept out of the division.
        if (setHpFull)
            hp = maxHp;
        else
            hp = prevMaxHp == 0 ? 0 : std::min(maxHp, int64_t(__int128(hp) * maxHp / prevMaxHp));
        _simul.Raise(GMActorHPChanged{.actor = this, .delta = hp - prevHp});
    }

    void Actor::Kill()
    {
        // For a zombie this only ends the zombie mode; the Dead state is not entered from here.
        if (_isZombie)
            SetZombieMode(false);
        else
            ChangeActorState(ActorState::Dead);
    }

    // ---- MP ----

    static constexpr int64_t maxMpStep = 1000;    // of one gain or drain

    bool Actor::TryConsumeMP(int cost)
    {
        // MP above the maximum cannot be spent and is lost on payment: 120 with a maximum of 100
        // and a cost of 30 leaves 70.
        const int available = std::min(_maxMp, mp);
        if (available < cost)
            return false;
        mp = available - cost;
        _simul.Raise(GMActorMPChanged{.actor = this});
        return true;
    }

    void Actor::RestoreMP(int64_t pnt)
    {
        // Limited before the conversion to int, so a huge gain cannot wrap around; 5000 adds 1000.
        if (pnt > 0 && _actorState != ActorState::Dead && mp < _maxMp)
            ChangeMP(mp + int(std::min(pnt, maxMpStep)));
    }

    // Takes the drain as a positive amount; HandleMPGet turns the sign.
    void Actor::DecreaseMP(int64_t pnt)
    {
        if (pnt > 0 && _actorState != ActorState::Dead && mp > 0)
            ChangeMP(mp - int(std::min(pnt, maxMpStep)));
    }

    void Actor::ChangeMP(int newMp)
    {
        mp = std::clamp(newMp, 0, std::max(0, _maxMp));
        // Raised even when the value stays the same.
        _simul.Raise(GMActorMPChanged{.actor = this});
    }

    void Actor::ChangeMaxMP(int64_t newMaxMp)
    {
        _maxMp = int(std::clamp<int64_t>(newMaxMp, 0, INT32_MAX));
        // Setting the current value again cuts it to the new maximum, 80 to 50 for instance, and
        // tells the listeners.
        ChangeMP(mp);
    }

    // ---- Aggro, and what is kept for a revival ----

    void Actor::AddAggro(Actor& attacker, int points)
    {
        QvDebug::Assert(_actorState != ActorState::Dead, "A dead actor hates nobody.");
        if (!attacker.CanTargetBy(_teamType) || !_AI)
            return;
        // If the attacker's team has such an actor, it draws the points in the attacker's place;
        // whether the attack counts at all was judged by the real attacker.
        Actor* const suction = _simul._aggroSuctionActors[int(attacker._teamType)];
        _AI->AddAggro(suction ? *suction : attacker, points);
    }

    // The unit depends on dealSrcType: the first two cases give an amount of HP, the default adds
    // a fraction, so 0 and 3000 give 0.3.
    static float GetRevivalHp(const Actor& actor, const StatusEffect& reviving)
    {
        const int add = reviving.GetBuffValAdd(), mul = reviving.GetBuffValMul();
        switch (reviving.GetSkillDef().dealSrcType) {
        case DealSourceType::MaxHP: return float(add + SafePertthMul(actor.maxHp, mul));
        case DealSourceType::Atk: return float(add + SafePertthMul(actor.atk.live, mul));
        default: return float(add) + float(mul) * 0.0001f;
        }
    }

    void Actor::CreateReviveInfo(StatusEffect* reviveEffect)
    {
        // Takes the original definition, not _charDef, along with the place, levels and buffs of
        // this moment.
        ReviveInfo info{.prevActorId = _actorId,
            .prevActor = this,
            .isNpc = _isNpc,
            .teamType = _teamType,
            .position = _position,
            .heading = _heading,
            .charDef = _origCharDef,
            .skillLvs = _skillLvs,
            .itemOpts = _externalStat,
            .lv0 = _lv0,
            .grade = _grade,
            .partyIdx = _slotIdx,
            .costumeDef = _costumeDef,
            .externalBuff = _externalBuff,
            .force = _force,
            .roundAtDie = _simul.GetRoundIdx()};
        // Without an effect the fields for an instant revival keep their defaults.
        if (reviveEffect) {
            info.isInstant = true;
            info.isImmortal = reviveEffect->GetSkillDef().buff == BuffType::ReviveImmortal;
            info.skillDefForInstant = &reviveEffect->GetSkillDef();
            info.skillLvForInstant = reviveEffect->GetCasterSkillLv();
            info.dealPnt = GetRevivalHp(*this, *reviveEffect);
        }
        _simul.AddReviveInfo(std::move(info));
    }

}
