/*
 * Keeps records of the dead who can return and creates actors from them. A record either waits for
 * instant revival, which RemoveActor sets off through ReviveInstantly, or lies in its team's list,
 * where FindRevivableActors picks from it and DoReviveActor raises the chosen. Both ways end in
 * ReviveActorWithReviveInfo, which clears the old body and hands its SkillCoolManager to the new
 * actor. That manager must therefore stay in its map after the death.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "Logic/Battle/Skill/TargetChange.h"

#include <algorithm>
#include <cmath>

namespace GameLogicInternal {

    using QvUtil::SafePertthMul;
    using ReviveInfos = std::vector<ReviveInfo>;

    bool ReviveInfo::IsPrevActorDyingAnimRunning() const
    {
        // The id is compared as well, so an Actor object that has since come to bear another id
        // isn't mistaken for the dying one.
        return prevActor && prevActor->_actorId == prevActorId && prevActor->_wantDestroy;
    }

    // ---- Who can come back ----

    void BattleSimulator::AddReviveInfo(ReviveInfo info)
    {
        constexpr size_t maxCnt = 10;
        info.regTime = _playTime;
        if (info.isInstant)
            return _instantReviveInfos.push_back(std::move(info));
        // A team's list holds 10 records at most and further ones are dropped without notice.
        // Instant records have no such limit.
        ReviveInfos& infos = GetRevivables(info.teamType);
        if (infos.size() < maxCnt)
            infos.push_back(std::move(info));
    }

    bool BattleSimulator::IsAwaitingRevival(int actorId) const
    {
        const auto isIn = [&](const ReviveInfos& infos) {
            return std::ranges::count(infos, actorId, &ReviveInfo::prevActorId) > 0;
        };
        return isIn(_instantReviveInfos) || isIn(_allyCanReviveInfos) || isIn(_enemyCanReviveInfos);
    }

    bool BattleSimulator::IsRevivable(const ReviveInfo& info) const
    {
        // With a regTime of 12, a _playTime of 13 is still too early and 13.1 is enough, provided
        // the body has finished dying.
        return _playTime > info.regTime + 1 && !info.IsPrevActorDyingAnimRunning();
    }

    bool BattleSimulator::HasRevivableActorBySkill(TeamType team) const
    {
        const ReviveInfos& infos = team == TeamType::Ally ? _allyCanReviveInfos : _enemyCanReviveInfos;
        return std::ranges::any_of(infos, [&](const ReviveInfo& info) { return IsRevivable(info); });
    }

    std::vector<ReviveInfo> BattleSimulator::FindRevivableActors(const Actor& caster, TargetChangeType targetChange)
    {
        if (_state > BattleState::Combat)
            return {};
        const TargetChangeTypeAttrib& attrib = TargetChangeTypeUtil::GetAttrib(targetChange);
        const bool isOwnTeam = attrib.team != TCTTeamType::Oppy, isAlly = caster._teamType == TeamType::Ally;
        // The two flags agree for an ally helping its own team and for an enemy aiming at the
        // opposing one; both choose the allies' list. It is copied, so picking changes nothing in
        // the original.
        ReviveInfos candidates = GetRevivables(isOwnTeam == isAlly ? TeamType::Ally : TeamType::Enemy), chosen;
        std::erase_if(candidates, [&](const ReviveInfo& info) { return !IsRevivable(info); });
        const size_t maxCnt = attrib.scope == TCTValueScope::Any ? 1 : 4;
        // Draws without repeats, up to 1 for the scope Any and up to 4 otherwise.
        while (!candidates.empty() && chosen.size() < maxCnt) {
            const auto next = candidates.begin() + BattleRandom::GetInt(int(candidates.size()));
            chosen.push_back(*next);
            candidates.erase(next);
        }
        return chosen;
    }

    // ---- How they come back ----

    void BattleSimulator::DoReviveActor(
        const ReviveInfo& info, Actor& caster, const SkillDef& skillDef, int skillLv, bool showCastingSfx)
    {
        // The info must not be a reference into these lists, since erasing would pull it away
        // before it is used below. FindRevivableActors returns copies.
        for (ReviveInfos* infos : {&_allyCanReviveInfos, &_enemyCanReviveInfos})
            std::erase_if(*infos, [&](const ReviveInfo& other) { return other.prevActorId == info.prevActorId; });
        ReviveActorWithReviveInfo(info, caster, skillDef, skillLv, showCastingSfx);
    }

    void BattleSimulator::ReviveInstantly(Actor& deadActor)
    {
        const auto info = std::ranges::find(_instantReviveInfos, deadActor._actorId, &ReviveInfo::prevActorId);
        if (_state > BattleState::BattleSemiFinished || deadActor._actorId == -1 || info == _instantReviveInfos.end())
            return;
        // Moved out and erased before the revival, so the record stays valid during it and can't
        // be used twice.
        const ReviveInfo kept = std::move(*info);
        _instantReviveInfos.erase(info);
        ReviveActorWithReviveInfo(kept, deadActor, *kept.skillDefForInstant, kept.skillLvForInstant, false);
    }

    // In a later round a hero rises among its party.
    BeaconPos BattleSimulator::GetRevivalPlace(const ReviveInfo& info, const Actor& caster) const
    {
        if (_roundIdx == info.roundAtDie)
            return {info.position, info.heading};
        // For partyIdx 2 this tries "MainStand2", then "MainStand0"; if neither beacon exists, the
        // caster's place is used.
        for (const std::string& name : {"MainStand" + std::to_string(info.partyIdx), std::string("MainStand0")})
            if (const Beacon* beacon = FindBeacon(_roundIdx, name))
                return beacon->GetBeaconPos();
        return {caster._position, caster._heading};
    }

    // The HP that a reviving skill gives.
    static float GetRevivalHp(const SkillDef& skillDef, int skillLv, const Actor& actor)
    {
        // The rates grow with the level: buffAdd 500 and buffAddU 50 at level 3 give 650. With a
        // rate of 0 and a powerRate of 150 that becomes 975, while a powerRate below 1 leaves it
        // as it is. Attack and maxHp are those of the risen actor, not the caster's.
        const int rate = skillDef.buffMul + skillLv * skillDef.buffMulU, add = skillDef.buffAdd + skillLv * skillDef.buffAddU;
        const float hp = skillDef.dealSrcType == DealSourceType::Atk ? float(add + SafePertthMul(actor.atk.live, rate))
            : skillDef.dealSrcType == DealSourceType::MaxHP          ? float(SafePertthMul(actor.maxHp, rate) + add)
                                                                     : float(add) + float(rate) * 0.0001f;
        return skillDef.powerRate >= 1 ? hp * float(skillDef.powerRate) * 0.01f : hp;
    }

    void BattleSimulator::ReviveActorWithReviveInfo(
        const ReviveInfo& info, Actor& caster, const SkillDef& skillDef, int skillLv, bool showCastingSfx)
    {
        // An instant revival finds no body here, because RemoveActor has already taken it off the
        // list.
        const auto body = std::ranges::find(_totalActors, info.prevActorId, &Actor::_actorId);
        if (body != _totalActors.end())
            RemoveActor(**body);
        CoolManagers& coolManagers = GetCoolManagers(info.teamType);
        const auto coolManager = coolManagers.find(info.prevActorId);
        if (coolManager == coolManagers.end())
            return QvDebug::Log("Cannot find the SkillCoolMgr for the actor: " + std::to_string(info.prevActorId));

        const BeaconPos place = GetRevivalPlace(info, caster);
        Actor* const actor = CreateActor({.team = info.teamType,
            .position = place.pos,
            .heading = place.heading,
            .coolMgr = coolManager->second,
            .isNpc = info.isNpc,
            .charDef = info.charDef,
            .costumeDef = info.costumeDef,
            .skillLvs = info.skillLvs,
            .externalStat = info.itemOpts,
            .lv = info.lv0,
            .grade = info.grade,
            .debugName = info.charDef->nameKey,
            .partyIdx = info.partyIdx,
            .externalBuff = info.externalBuff,
            .revived = true});
        if (!actor)
            return;
        actor->_force = info.force;
        // The old id goes before the new one is entered, so the entry survives even if both are
        // the same.
        coolManagers.erase(info.prevActorId);
        coolManagers[actor->_actorId] = actor->_skillCoolManager;
        ExchangePassiveSkills(false, actor);

        const bool isImmortal = info.isInstant ? info.isImmortal : skillDef.deal == DealType::Immortal;
        if (!isImmortal) {
            const float hp = std::nearbyint(info.isInstant ? info.dealPnt : GetRevivalHp(skillDef, skillLv, *actor));
            actor->ChangeHP(std::min(int64_t(hp), actor->maxHp));
        }
        // Checked before MakeImmortal, which brings the HP to 0.
        if (!actor->IsAlive())
            return;
        if (isImmortal)
            MakeImmortal(*actor, skillDef);
        if (showCastingSfx)
            caster.ShowSpawnEffect("sfx_Revive");
        actor->ShowSpawnEffect("sfx_ReviveHP");
    }

    // It rises without HP, under an effect that keeps it from dying for a while.
    void BattleSimulator::MakeImmortal(Actor& actor, const SkillDef& revivingSkill)
    {
        // The effect must be in place before the HP goes to 0, or nothing would hold off death.
        CastNow(actor, actor.GetSkillDef(revivingSkill.buffParam));
        actor.ChangeHP(0);
    }

    void BattleSimulator::UpdateCoolTimeForRevivableList(const std::vector<ReviveInfo>& infos, float deltaTime)
    {
        // Lets cooldowns run on while their owners are dead. A record without a manager is
        // reported and the rest are still updated.
        for (const ReviveInfo& info : infos) {
            const CoolManagers& coolManagers = GetCoolManagers(info.teamType);
            const auto coolManager = coolManagers.find(info.prevActorId);
            if (coolManager == coolManagers.end())
                QvDebug::Error("Cannot find the SkillCoolManager for the ReviveInfo.");
            else
                coolManager->second->OnSimUpdate(deltaTime);
        }
    }

}
