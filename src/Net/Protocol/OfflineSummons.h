#pragma once
#include "Net/Entity/Shop.h"
#include "Net/Entity/UnifiedChanged.h"

// Without a server: what summons give.
namespace OfflineSummons {
    // Draws from a group of GachaDB. Of heroes that the player has already he gets soul stones.
    std::vector<Reward> Draw(UnifiedChanged& uc, int groupId, int count);
    void TurnIntoSoulStones(UnifiedChanged& uc, Reward& hero);

    // The rewards that summons of materials can give at present, as the ids of their rows.
    const ShopStatus& GetMaterialBoard();
    void RenewMaterialBoard(UnifiedChanged& uc);    // for a price that grows
}
