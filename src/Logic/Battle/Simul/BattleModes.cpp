/*
 * Lays the room's path tiles, applies guild war buffs and siege weapons, keeps the local boss in
 * step with the server's, and reports dropped boxes. Damage dealt to such a boss gathers in the
 * context's tempAccumDmg; a send empties it, and the reply returns later through callbacks that
 * must first find out whether their battle still runs. The lastRecvHp of the context is the
 * baseline from which the next reply computes what others have dealt, so whatever adopts a server
 * HP must renew it as well. What arrives from outside and may change a boss opens a Scope on
 * _random first.
 */
#include "DB/CharacterDef.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/SiegeItemDB.h"
#include "Engine/Scene/Object.h"
#include "Entity/GuildwarChange.h"
#include "Entity/Ranking.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Move/PathManager.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Net/ErrorCode.h"

#include <algorithm>

namespace GameLogicInternal {

    using QvUtil::SafePercentMul;

    // ---- The room's ground ----

    void BattleSimulator::CreatePathTiles()
    {
        const Beacon* const center = GetCenterBeacon();
        const Vec2 size = settings.GetRoomSize(_roomCameraName);
        const Vec3 position = center ? center->GetObject().GetPosition() : Vec3{};
        // The path tiles and this matrix must come from the same beacon. A room without one gets
        // its tiles around the default position with heading 0.
        _centerBeaconInvMatrix = center ? center->GetObject().GetLocalToWorld().Inverse() : Mat4{};
        IPathManager_::Get().CreateTile(size.x, size.y, position, center ? center->_heading : 0);
    }

    // ---- Guild war: who and what fights ----

    void BattleSimulator::PrepareGuildwar()
    {
        GuildwarBattleCtx* const ctx = GetGuildwarContext();
        if (!ctx)
            return;
        // These strings are the names of actors in the scenario and are matched literally, so a
        // renamed actor there would leave its weapon disabled.
        EnableSiegeWeapon("공성병기0", ctx->siegeAttackSheetId);
        EnableSiegeWeapon("성문2", ctx->siegeDefenseSheetId);
        // A round past the end of the list starts from the front again: with 3 custom enemies,
        // _roundCnt 2 gives index 2, but 3 gives 0.
        ctx->spawnQueue.Init(ctx->customEnemies, _roundCnt < int(ctx->customEnemies.size()) ? _roundCnt : 0);
    }

    // Id 0 means that no weapon was brought. An unknown id is logged, while a scenario that lacks
    // the named actor is passed over silently. The change goes into the scenario's actor
    // definition, so it counts only for actors made from it afterwards.
    void BattleSimulator::EnableSiegeWeapon(const std::string& actorName, int siegeItemId)
    {
        if (siegeItemId == 0)
            return;
        const SiegeItemDef* const item = SiegeItemDB::Get().FindDef(siegeItemId);
        if (!item)
            return QvDebug::Error("There is no siege weapon " + std::to_string(siegeItemId));
        if (TS::ActorDef* const actorDef = _sss->FindActorDef(actorName)) {
            actorDef->enabled = true;
            actorDef->charId = item->craftId;
        }
    }

    std::shared_ptr<BattlePlayerInfo> BattleSimulator::GetNextBattlePlayerFromGuildwarSpawnQueue()
    {
        return battleCtx->guildwarCtx ? battleCtx->guildwarCtx->spawnQueue.GetNext() : nullptr;
    }

    // Adds up all buffs of the actor's side by type first, then applies each sum once, so two
    // buffs of 5 and 10 act as a single 15 and don't compound. It changes base values in place: a
    // second call on the same actor would add everything again.
    void BattleSimulator::ApplyGuildwarBuff(Actor& actor)
    {
        if (!battleCtx->guildwarCtx || battleCtx->guildwarCtx->battleBuffs.empty())
            return;
        int sums[int(GwarBattleBuffType::NumOfTypes_)]{};
        for (const GwarBattleBuff& buff : battleCtx->guildwarCtx->battleBuffs)
            if (actor._teamType == (buff.isAllyBuff ? TeamType::Ally : TeamType::Enemy))
                sums[int(buff.buffType)] += buff.buffVal;
        const auto sumOf = [&](GwarBattleBuffType type) { return sums[int(type)]; };
        // Works from the present base value, so several raises of one stat build on each other. A
        // sum of 0 leaves the stat untouched.
        const auto raise = [](ActorStatSimple& stat, int percent) {
            if (percent != 0)
                stat.ChangeBaseVal(stat.baseVal + SafePercentMul(stat.baseVal, percent));
        };

        using enum GwarBattleBuffType;
        // A siege weapon may also carry a positive _actorNo. It then counts as both: it takes the
        // siege attack buffs and no HP buff, yet still gets the boss defence below.
        const bool isSiege = actor.IsSiege(), isBoss = actor._actorNo > 0, isRegular = !isSiege && !isBoss;
        // The multipliers count in hundredths of a percent point: 15 for IncGiveDmg and 5 for
        // DecGiveDmg add 1000.
        actor._dmgFixedGiveMul += 100 * (sumOf(IncGiveDmg) - sumOf(DecGiveDmg));
        actor._dmgFixedRecvMul += 100 * (sumOf(IncRecvDmg) - sumOf(DecRecvDmg));
        actor._mpResSecOrig += std::max(0, sumOf(ChargeMP));
        if (isSiege) {
            raise(actor.atk, std::max(0, sumOf(SiegeWeaponAtkInc)));
            // Taken from the attack that the line above may already have raised. The floor of 1
            // keeps a large decrease from leaving no attack at all.
            if (sumOf(SiegeWeaponAtkDec) > 0)
                actor.atk.ChangeBaseVal(
                    std::max(1, actor.atk.baseVal - SafePercentMul(actor.atk.baseVal, sumOf(SiegeWeaponAtkDec))));
        }
        // Both sums are added, so the sign of the stored value decides whether attack goes up or
        // down.
        if (isRegular)
            raise(actor.atk, sumOf(HeroAtkInc) + sumOf(HeroAtkDec));

        const int hpPercent = isRegular ? sumOf(HeroHpInc) + sumOf(IncWarTowerHeroHp) : isSiege ? 0 : sumOf(BossHpInc);
        // Comes before LoseHp, which takes its share of the new maximum.
        if (hpPercent != 0)
            actor.ChangeBaseMaxHP(std::max<int64_t>(1, actor.maxHp + SafePercentMul(actor.maxHp, hpPercent)), false);
        if (isBoss) {
            raise(actor.def, std::max(0, sumOf(BossDefInc)));
            return;
        }
        // The share is one of the maximum, not of the HP left, and at least 1 HP remains, so the
        // buff alone kills nobody. Bosses have returned above and never lose HP this way.
        if (sumOf(LoseHp) > 0)
            actor.ChangeHP(std::max<int64_t>(1, actor.hp - SafePercentMul(actor.maxHp, sumOf(LoseHp))));
        actor._dmgFixedGiveMul += 100 * std::max(0, sumOf(IncWarTowerGiveDmg));
    }

    // ---- Bosses whose HP the server keeps ----

    // The battle that a reply belongs to may be over, and another one may run.
    static BattleSimulator* FindBattleOf(const std::weak_ptr<BattleContext>& battleCtx)
    {
        BattleSimulator* const simul = BattleSimulator::Instance;
        // If the old context is gone, lock() gives null, which doesn't match a running battle that
        // has a context.
        return simul && simul->battleCtx == battleCtx.lock() ? simul : nullptr;
    }

    void BattleSimulator::SendRaidDamage(RaidContext& raidCtx)
    {
        // Emptied before the request leaves, so hits landed while it is under way gather for the
        // next one. The amount sent is kept by the callback, which needs it to tell own damage
        // from that of others.
        const int64_t damage = std::exchange(raidCtx.tempAccumDmg, 0);
        QvDebug::Log("내 데미지 전송:" + std::to_string(damage));
        // Held weakly, so that a pending request doesn't keep a finished battle's context alive.
        const std::weak_ptr<BattleContext> battle = battleCtx;
        ports.requests->SendRaidDamage(
            raidCtx, damage,
            [=](const IBattleRequests::RaidReply& reply) {
                if (BattleSimulator* const simul = FindBattleOf(battle))
                    simul->OnRaidReply(reply, damage);
            },
            [=](int errorCode) {
                BattleSimulator* const simul = FindBattleOf(battle);
                return simul && simul->HandleRaidError(*simul->battleCtx->raidCtx, errorCode);
            });
    }

    void BattleSimulator::OnRaidReply(const IBattleRequests::RaidReply& reply, int64_t sentDamage)
    {
        // Set before the check, so the wait starts anew even when the rest of the reply is
        // ignored.
        _nextRaidSendTime = _raidSendTermTime;
        if (_state > BattleState::Combat || !FindActorByActorNo(1))
            return;
        RaidContext& raidCtx = *battleCtx->raidCtx;
        // With lastRecvHp 1000, a reply of 700 and 100 sent, the change is 300 and the others have
        // dealt 200. That figure is only logged; the local boss keeps its HP here.
        const int64_t change = std::exchange(raidCtx.lastRecvHp, reply.bossCurHP) - reply.bossCurHP;
        QvDebug::Log(Format("서버보스HP:{0} 서버보스HP변화량:{1} 멤버들이 준 데미지:{2}", reply.bossCurHP, change,
            std::max<int64_t>(0, change - sentDamage)));
        raidCtx.workers.clear();
        for (const auto& worker : reply.workers)
            raidCtx.workers.push_back(*worker);
        ports.listener->OnRaidContextModfied();
    }

    // The boss has fallen elsewhere, or its time is over: it falls here, too.
    bool BattleSimulator::HandleRaidError(RaidContext& ctx, int errorCode)
    {
        constexpr int ends[] = {ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_DIE, ErrorCode::ERROR_WORLD_RAID_NOT_THE_START_TIME,
            ErrorCode::ERROR_WORLD_RAID_NOT_THE_END_TIME, ErrorCode::ERROR_WORLD_RAID_INVALID_BOSS_REGEN_COUNT,
            ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_REGEN};
        // Any other error is left to the caller by returning false.
        if (!std::ranges::count(ends, errorCode))
            return false;
        const BattleRandom::Scope draws(_random);
        if (Actor* const boss = FindActorByActorNo(1))
            boss->ChangeHP(0);
        // Cleared after the boss has fallen, so nothing gathered up to that point is sent any
        // more.
        ctx.tempAccumDmg = 0;
        return true;
    }

    void BattleSimulator::SendGuildwarDamage(GuildwarBattleCtx& ctx)
    {
        const int64_t damage = std::exchange(ctx.tempAccumDmg, 0);
        const std::weak_ptr<BattleContext> battle = battleCtx;
        ports.requests->SendGuildwarDamage(
            ctx, damage,
            [=](const GuildwarSpotDataChange* spotChange) {
                if (BattleSimulator* const simul = FindBattleOf(battle))
                    simul->OnGuildwarReply(spotChange, damage);
            },
            [=](int errorCode) {
                BattleSimulator* const simul = FindBattleOf(battle);
                return simul && simul->HandleGuildwarError(errorCode);
            });
    }

    bool BattleSimulator::HandleGuildwarError(int errorCode)
    {
        // Guild war shares the raid's list of errors that fell the boss; only a sync problem is
        // special, ending the battle without a result and leaving the scene.
        if (errorCode != ErrorCode::ERROR_GWAR_SYNC_PROBLEM)
            return HandleRaidError(*battleCtx->guildwarCtx, errorCode);
        EndBattle(TS::SuccessType::None, TS::EndScenarioPostOp::None, false);
        ports.scene->LeaveAfterGuildwarSyncProblem();
        return true;
    }

    // What the own guild has left of the boss. None when the change is of another fight.
    static const GuildwarSpotHpChange* FindOwnHp(const GuildwarBattleCtx& ctx, const GuildwarSpotDataChange& change)
    {
        if (!change.hps)
            return nullptr;
        // The result points into the change itself and must not outlive it.
        const auto own = std::ranges::find(*change.hps, ctx.myTeamIdx, &GuildwarSpotHpChange::teamIdx);
        return own == change.hps->end() ? nullptr : &*own;
    }

    // Others fight the same boss: it loses here what they have dealt since the last reply.
    void BattleSimulator::OnGuildwarReply(const GuildwarSpotDataChange* spotChange, int64_t sentDamage)
    {
        _nextRaidSendTime = _gwarSendTermTime;
        const GuildwarBattleCtx& ctx = *battleCtx->guildwarCtx;
        Actor* const boss = FindActorByActorNo(1);
        const bool isSameSpot = spotChange && spotChange->occupationCount == ctx.occuCnt;
        const GuildwarSpotHpChange* const own = isSameSpot ? FindOwnHp(ctx, *spotChange) : nullptr;
        // With lastRecvHp 1000, newHp 700 and 100 sent, the boss loses the 200 that others dealt.
        // The own 100 came off when the hits landed, and so did hits made since the send. If the
        // server's HP has risen, the loss is 0.
        if (_state <= BattleState::Combat && boss && own)
            SyncGuildwarBossHp(*boss, std::max<int64_t>(0, ctx.lastRecvHp - own->newHp - sentDamage), own->newHp, *spotChange);
    }

    void BattleSimulator::SyncGuildwarBossHp(
        Actor& boss, int64_t damage, int64_t serverHp, const GuildwarSpotDataChange& spotChange)
    {
        const BattleRandom::Scope draws(_random);
        // Renews the baseline, or the next reply would count the same damage again.
        battleCtx->guildwarCtx->lastRecvHp = serverHp;
        battleCtx->guildwarCtx->lastSpotHPs = *spotChange.hps;
        boss.ChangeHP(boss.hp - damage);
        ports.listener->OnRaidContextModfied();
    }

    // A level change is taken up whether or not it comes by notification. Otherwise only a
    // notification for the same occupation acts, and it only lowers HP: a boss at 900 with newHp
    // 700 loses 200, while one at 600 stays as it is.
    void BattleSimulator::ApplyGuildwarSpotHpChange(const GuildwarSpotDataChange& spotChange, bool byNoti)
    {
        GuildwarBattleCtx* const ctx = GetGuildwarContext();
        if (!ctx)
            return;
        if (spotChange.occupationCount >= ctx->occuCnt && spotChange.lv)
            return RaiseSpotLevel(*ctx, spotChange);
        Actor* const boss = FindActorByActorNo(1);
        const GuildwarSpotHpChange* const own =
            spotChange.occupationCount == ctx->occuCnt ? FindOwnHp(*ctx, spotChange) : nullptr;
        if (byNoti && boss && own && boss->hp > own->newHp)
            SyncGuildwarBossHp(*boss, boss->hp - own->newHp, own->newHp, spotChange);
    }

    // The spot has grown while it is fought for: its boss is another one from now on.
    void BattleSimulator::RaiseSpotLevel(GuildwarBattleCtx& ctx, const GuildwarSpotDataChange& spotChange)
    {
        const int level = spotChange.lv->now;
        GuildwarSpotDB& spots = GuildwarSpotDB::Get();
        const GuildwarSpotDef* const present = spots.FindDef(ctx.spotId);
        // Definitions of a category are found by offset: start 100 and level 4 give 104. A level
        // that isn't higher than the present one, or has no definition, changes nothing.
        const GuildwarSpotDef* const next =
            present && level > ctx.spotLv ? spots.FindDef(present->category, present->start + level) : nullptr;
        if (!next)
            return;
        const BattleRandom::Scope draws(_random);
        ctx.spotLv = level;
        ctx.bossLv = next->npcLv;
        ctx.maxHp = ctx.oldSpotHP = next->hp;
        ctx.spotId = next->id;
        // Levels count from 0 inside and from 1 on screen, so level 4 is shown as 5.
        ports.scene->ShowInstantError(Tr("전투중인_거점이_LV.{0}로 성장했습니다", level + 1), 2);
        battleCtx->bossTotalHitPnt = ctx.tempAccumDmg;
        if (spotChange.hps) {
            ctx.lastSpotHPs = *spotChange.hps;
            // Without an entry for the own team the new boss starts at its full HP, set above.
            if (const GuildwarSpotHpChange* own = FindOwnHp(ctx, spotChange))
                ctx.oldSpotHP = own->newHp;
        }
        // The baseline moves to the new boss, so that the next reply doesn't compare HP across two
        // of them.
        ctx.currHp = ctx.lastRecvHp = ctx.oldSpotHP;
        // The new maximum goes in before the current HP is set below.
        ApplyGwarBossMaxHpChanged();
        if (Actor* const boss = FindActorByActorNo(1))
            boss->ChangeHP(ctx.oldSpotHP);
    }

    void BattleSimulator::ApplyGwarBossMaxHpChanged()
    {
        const GuildwarBattleCtx& ctx = *battleCtx->guildwarCtx;
        Actor* const boss = FindActor(FindBossActor());
        if (!boss)
            return ApplyBossActorDef();    // it has not come yet
        boss->ChangeLv(ctx.bossLv);
        boss->ChangeBaseMaxHP(ctx.maxHp, false);
    }

    // ---- What falls ----

    void BattleSimulator::DoFieldItemDrop(Actor& actor, const FieldDropBoxInfo& dropInfo)
    {
        // Boxes form a chain through next. Gold is reported but not counted: item, gold, item from
        // a count of 0 reach the listener with 1, 1 and 2.
        for (const FieldDropBoxInfo* box = &dropInfo; box; box = box->next.get()) {
            if (!box->isGoldDrop)
                _droppedItemCnt++;
            ports.listener->OnItemDropped(actor, *box, _droppedItemCnt);
        }
    }

}
