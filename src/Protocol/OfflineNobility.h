#pragma once
#include "Entity/PlayerGuildNobilityPntIdx.h"
#include "Entity/UnifiedChanged.h"

// Without a server: what the player does for his guild brings points for his next rank in it, up to so many a day.
namespace OfflineNobility {
    void Earn(UnifiedChanged& uc, PlayerGuildNobilityPntIdx source, int points);
}
