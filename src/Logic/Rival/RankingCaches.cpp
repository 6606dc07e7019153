/*
 * Decides whether a kept ranking can still be shown or has to be asked for again.
 * GetCacheOrRequest answers from the current record while IsFresh agrees; otherwise the derived
 * class's DoRequest builds the command and the answer is written into the record before the caller
 * hears of it. The raid rankings first make sure that a raid status is there, since their commands
 * are built from it.
 */
#include "Logic/Rival/RankingCaches.h"

#include "DB/MiscDB.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Session/ContentReset.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IWorldRaidManager.h"

template<class Command> RankingBoardCache<Command>::RankingBoardCache(RankingBoardCacheType type) : _type(type)
{
    // Makes the first record; the other methods read _reply without a null check.
    ResetContent();
    ContentReset::parts[ContentReset::RankingBoards].template Add<&RankingBoardCache::ResetContent>(this);
}

template<class Command> bool RankingBoardCache<Command>::IsFresh() const
{
    const std::vector<int>& minutes = MiscDB::Get().rankingBoardCacheExpireTimes();
    // The table is in minutes: 5 gives 300 seconds. A type beyond its end gets 0, so its answers
    // are never fresh.
    const int lifetime = size_t(_type) < minutes.size() ? minutes[size_t(_type)] * 60 : 0;
    return _reply->result && !_reply->isOutdated && clocks.RealSinceStart() < _reply->time + lifetime;
}

template<class Command>
void RankingBoardCache<Command>::GetCacheOrRequest(const Tracked& whoAsks, std::function<void(const ResultPtr&)> onEnd)
{
    if (IsFresh()) {
        // The copy keeps the result alive should onEnd reset this cache while it runs.
        const ResultPtr result = _reply->result;
        return onEnd(result);
    }
    // The record is captured, not the cache, so a late answer cannot get into the record made by a
    // reset. The answer is kept even when the asker is gone; only the callback is skipped.
    const auto onResult = [reply = _reply, life = whoAsks.GetLife(), onEnd](typename Command::Result& result) {
        reply->result = std::make_shared<typename Command::Result>(result);
        reply->time = clocks.RealSinceStart();
        if (life.IsAlive())
            onEnd(reply->result);
    };
    DoRequest([onResult](Command command) { NetSend(std::move(command), onResult); });
}

// The template's methods are defined in this file, so a cache for a new command needs its own line
// here to link.
template class RankingBoardCache<NetGetPowerRanking>;
template class RankingBoardCache<NetGetTotalPowerRanking>;
template class RankingBoardCache<NetLostTowerGetRanking>;
template class RankingBoardCache<NetGetMonsterRushRanking>;
template class RankingBoardCache<NetGetArenaRanking>;
template class RankingBoardCache<NetGetWorldRaidGuildRanking>;
template class RankingBoardCache<NetGetWorldRaidRanking>;
template class RankingBoardCache<NetGetGwarGuildRanking>;

ArenaRankingCache& ArenaRankingCache::Get()
{
    static ArenaRankingCache cache;
    return cache;
}

ArenaRankingCache::ArenaRankingCache() : RankingBoardCache(RankingBoardCacheType::Arena)
{
    LogicEvents::onArenaRankingOutdated.Add<&ArenaRankingCache::ClearCache>(this);
}

// ---- Raids ----

// Calls back with the status, or with an empty one when there is no raid.
static void EnsureHasRaidStatus(std::function<void(const WorldRaidStatus&)> onEnd)
{
    // Reads the status when it runs, not when it is made, so it sees what the request below has
    // brought in the meantime.
    const auto end = [onEnd = std::move(onEnd)] {
        const auto status = IWorldRaidManager::Get().raidStatus();
        onEnd(status ? *status : WorldRaidStatus());
    };
    if (IWorldRaidManager::Get().raidStatus())
        return end();
    ContentResetUtil::CheckRaidReset(
        true, [end](bool, bool) { NetSend(NetGetWorldRaidStatus(0), [end](const WorldRaidStatusResult&) { end(); }); });
}

RaidGuildRankingCache& RaidGuildRankingCache::Get()
{
    static RaidGuildRankingCache cache;
    return cache;
}

void RaidGuildRankingCache::DoRequest(Send send)
{
    constexpr int first = 0, last = 30;
    // The send function moves into the callback because the status may arrive after DoRequest has
    // returned.
    EnsureHasRaidStatus([send = std::move(send)](const WorldRaidStatus& status) {
        send(NetGetWorldRaidGuildRanking(status.raidId, status.targetTime, first, last));
    });
}

RaidPersonalRankingCache& RaidPersonalRankingCache::Get()
{
    static RaidPersonalRankingCache cache;
    return cache;
}

void RaidPersonalRankingCache::DoRequest(Send send)
{
    EnsureHasRaidStatus([send = std::move(send)](const WorldRaidStatus& status) {
        send(NetGetWorldRaidRanking(std::to_string(status.raidId)));    // the server knows this ranking by the raid's number
    });
}
