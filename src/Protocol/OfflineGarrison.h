#pragma once
#include "Entity/ArenaBattlePlayer.h"

struct GuildwarSpotData;

// Without a server: who defends a spot of the guild war. They are as strong as the spot's level asks.
namespace OfflineGarrison {
    ArenaEnemy Get(const GuildwarSpotData& spot, int place);
    ArenaEnemy Find(int64_t uid);    // one of them, by his number
}
