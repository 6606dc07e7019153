#pragma once
#include "Entity/ArenaBattlePlayer.h"

// Without a server: the other players, who do not exist. Whoever has a number always has the same heroes.
namespace OfflineOpponents {
    std::string GetName(int64_t uid);
    ArenaEnemy Get(
        int64_t uid, int partyType = 0);    // as lists show him; the player himself, and his guild's members, are known

    struct Hero {
        int charId = 0, lv = 0, grade = 0;
    };
    std::shared_ptr<ArenaBattlePlayer> Make(int lv, const std::vector<Hero>& heroes);    // ready for a battle
    std::shared_ptr<ArenaBattlePlayer> Make(const ArenaEnemy& player);
}
