#pragma once
#include "Entity/ArenaBattlePlayer.h"

struct GuildwarSpotData;

// Without a server: who defends a spot of the guild war. They are as strong as the spot's level asks, and the same everywhere.
namespace OfflineGarrison {
    ArenaEnemy Get(const GuildwarSpotData& spot, int place);
    std::shared_ptr<ArenaBattlePlayer> GetArmed(const GuildwarSpotData& spot, int place);    // ready for a battle
    ArenaEnemy Find(int64_t uid);                                                            // one of them, by his number
}
