#pragma once
#include "Engine/Base/Ref.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/RaidCommands.h"

// The order of the lifetimes in the game's parameters.
ENUM(RankingBoardCacheType, int, Explore, Arena, RaidGuild, RaidPersonal, GuildwarWorldWideGuild, GuildwarLocalNationGuild,
    GuildwarNation, LostTower, HeroPower, MonsterRush)

// Rankings change slowly, and their pages are opened often: the last answer to each command stays good for some minutes.
//
//   ArenaRankingCache::Get().GetCacheOrRequest(Opening(), [this](const auto& result) { Show(result->ranking); });
template<class Command> class RankingBoardCache : public Tracked {
public:
    using ResultPtr = std::shared_ptr<const typename Command::Result>;

    // At once while the last answer is good. Never when the request fails or whoever asked is gone.
    void GetCacheOrRequest(const Tracked& whoAsks, std::function<void(const ResultPtr&)> onEnd);
    ResultPtr GetCache() const { return _reply->result; }    // good or old; none before the first answer
    void ClearCache() { _reply->isOutdated = true; }         // everybody asks the server, until the next session

protected:
    using Send = std::function<void(Command)>;

    explicit RankingBoardCache(RankingBoardCacheType type);
    ~RankingBoardCache() = default;
    virtual void DoRequest(Send send) = 0;

private:
    struct Reply {
        ResultPtr result;
        double time = 0;    // when it came, in seconds
        bool isOutdated = false;
    };
    bool IsFresh() const;
    void ResetContent() { _reply = std::make_shared<Reply>(); }

    const RankingBoardCacheType _type;
    std::shared_ptr<Reply> _reply;    // one that is under way at a reset ends in the old record
};

template<class Command, RankingBoardCacheType type> class SimpleRankingCache : public RankingBoardCache<Command> {
public:
    static SimpleRankingCache& Get()
    {
        static SimpleRankingCache cache;
        return cache;
    }

private:
    SimpleRankingCache() : RankingBoardCache<Command>(type) {}
    void DoRequest(std::function<void(Command)> send) override { send(Command()); }
};
using ExploreRankingCache = SimpleRankingCache<NetGetPowerRanking, RankingBoardCacheType::Explore>;
using HeroPowerRankingCache = SimpleRankingCache<NetGetTotalPowerRanking, RankingBoardCacheType::HeroPower>;
using LostTowerRankingCache = SimpleRankingCache<NetLostTowerGetRanking, RankingBoardCacheType::LostTower>;
using MonsterRushRankingCache = SimpleRankingCache<NetGetMonsterRushRanking, RankingBoardCacheType::MonsterRush>;

// Old as soon as the player has fought.
class ArenaRankingCache : public RankingBoardCache<NetGetArenaRanking> {
public:
    static ArenaRankingCache& Get();

private:
    ArenaRankingCache();
    void DoRequest(Send send) override { send(NetGetArenaRanking()); }
};

// The rankings of the raid that is held now. They fetch its status first when nobody knows it.
class RaidGuildRankingCache : public RankingBoardCache<NetGetWorldRaidGuildRanking> {
public:
    static RaidGuildRankingCache& Get();

private:
    RaidGuildRankingCache() : RankingBoardCache(RankingBoardCacheType::RaidGuild) {}
    void DoRequest(Send send) override;
};

class RaidPersonalRankingCache : public RankingBoardCache<NetGetWorldRaidRanking> {
public:
    static RaidPersonalRankingCache& Get();

private:
    RaidPersonalRankingCache() : RankingBoardCache(RankingBoardCacheType::RaidPersonal) {}
    void DoRequest(Send send) override;
};

// The league of the guild war: guilds everywhere, nations, and guilds of the player's nation.
template<GWarRankType rankType, RankingBoardCacheType type> class GuildwarRankingCache
    : public RankingBoardCache<NetGetGwarGuildRanking> {
public:
    static GuildwarRankingCache& Get()
    {
        static GuildwarRankingCache cache;
        return cache;
    }

private:
    GuildwarRankingCache() : RankingBoardCache(type) {}
    void DoRequest(Send send) override { send(NetGetGwarGuildRanking(rankType, 0, 30)); }
};
using GuildwarWorldWideGuildRankingCache =
    GuildwarRankingCache<GWarRankType::GLOBAL_GUILD, RankingBoardCacheType::GuildwarWorldWideGuild>;
using GuildwarNationRankingCache = GuildwarRankingCache<GWarRankType::GLOBAL_NATION, RankingBoardCacheType::GuildwarNation>;
using GuildwarLocalNationGuildRankingCache =
    GuildwarRankingCache<GWarRankType::GUILD_IN_NATION, RankingBoardCacheType::GuildwarLocalNationGuild>;
