#pragma once
#include "Entity/Reward.h"
#include "Entity/UnifiedChanged.h"

// Without a server: what summons give.
namespace OfflineSummons {
    constexpr int materialGroup = 1;                // only a few of its rewards can come at a time
    std::vector<int> GetIdsOfGroup(int groupId);    // rows of GachaDB

    // Draws from a group. Of heroes that the player has already he gets soul stones.
    std::vector<Reward> Draw(UnifiedChanged& uc, int groupId, int count);
    bool HasHero(const UnifiedChanged& uc, int charId);    // the player, or he gets the hero with this answer
    void TurnIntoSoulStones(UnifiedChanged& uc, Reward& hero);
}
