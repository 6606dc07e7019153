#pragma once
#include "Engine/Base/Vec.h"

#include <string>

// Places in the arena. Ranks count from 0; -1: the player has none yet. Tiers begin at 1, bronze; 0 is below all of them.
namespace ArenaUtil {
    struct TierRank {
        int tierId = -1, rank = -1;
    };
    int TotalRankToTierId(int totalRank);
    TierRank TotalRankToTierRank(int totalRank);    // the rank within the tier

    std::string GetTierName(int tierId, bool isChampion);
    std::string FormatTierRankString(int tierRank);
    Color GetArenaTierColor(int tierId, bool isChampion);

    // Tiers from platinum on have three classes.
    constexpr int championGroup = 8;
    struct TierLook {
        int group = 0;      // 1 to 7, bronze to legend; 0: none
        int classNo = 0;    // 3 to 1, the best; 0: none
    };
    TierLook GetTierLook(int tierId);
}
