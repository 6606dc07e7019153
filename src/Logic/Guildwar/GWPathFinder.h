#pragma once
#include "Logic/Guildwar/GwarGameStatus.h"

// A way over the map, kept from its end to its start: longer ways share what they have in common.
struct GWPath {
    const GuildwarSpotNode* lastStep = nullptr;
    std::shared_ptr<const GWPath> prevSteps;    // none at the start
    int totalCost = 0;

    std::vector<const GuildwarSpotNode*> GetPathNodes() const;    // from the start on
};

namespace GuildwarPathFindUtil {
    IntPoint2 GetSimplifiedTilePos(int x, int y);    // the middle of a tile
    int CalcTileDistance(const GuildwarSpotNode& p1, const GuildwarSpotNode& p2);
}

namespace GWPathFinder {
    // A step costs 1 from a spot of the player's team and 2 from any other; with the connectivity check it never leaves the spots
    // of whoever holds the start. Not always the cheapest way, but always the same. None when there is no way.
    std::shared_ptr<const GWPath> FindPath(
        const GuildwarSpotNode& start, const GuildwarSpotNode& destination, bool forConnectivityCheck, int myTeamIdx);
}
