/*
 * Sends the damage dealt in a raid or in a fight for a tile to the server, and turns the answer
 * into what the caller's callbacks take. How often to send comes from the server's status. Errors
 * of both requests pass through one helper, which lets the caller's onError choose the outcome.
 */
#include "Logic/BattleRequests.h"

#include "Entity/ServerStatus.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/RaidCommands.h"

int BattleRequests::GetRaidSendPeriodSec() const { return IPlayerManager::Get().GetServerStatus().raidSendPeriodSec; }
int BattleRequests::GetGwarSendPeriodSec() const { return IPlayerManager::Get().GetServerStatus().gwarSendPeriodSec; }

// True from onError becomes Discard, false becomes None. An empty std::function throws when
// called, and nothing checks for one here, so callers must pass a real function.
static IResponseErrorProcess HandleError(std::function<bool(int)> onError)
{
    return [onError = std::move(onError)](
               const NetError& error) { return onError(error.code) ? NetErrorResult::Discard : NetErrorResult::None; };
}

void BattleRequests::SendRaidDamage(
    const RaidContext& raid, int64_t damage, std::function<void(const RaidReply&)> onDone, std::function<bool(int)> onError)
{
    NetSend(
        NetPlayingWorldRaid(raid.raidUID, raid.regenCnt, damage),
        [onDone = std::move(onDone)](const PlayingWorldRaidResult& result) {
            RaidReply reply{.bossCurHP = result.bossCurHP};
            for (const RankingData& worker : result.workers)
                reply.workers.push_back(std::make_shared<RankingData>(worker));
            onDone(reply);
        },
        HandleError(std::move(onError)));
}

void BattleRequests::SendGuildwarDamage(const GuildwarBattleCtx& war, int64_t damage,
    std::function<void(const GuildwarSpotDataChange*)> onDone, std::function<bool(int)> onError)
{
    NetSend(
        NetPlayingGwarSpotBattle(war.occuCnt, war.tileX, war.tileY, war.prevTileX, war.prevTileY, {damage}),
        [x = war.tileX, y = war.tileY, onDone = std::move(onDone)](const GuildwarSpotBattleResult& result) {
            const auto& change = result.guildwarChange;
            // onDone gets null when the answer carries no change or no spot array, so it must cope
            // with that.
            onDone(change && change->spotDataArray ? GuildwarUtil::GetCurrentSpotData(*change->spotDataArray, x, y) : nullptr);
        },
        HandleError(std::move(onError)));
}
