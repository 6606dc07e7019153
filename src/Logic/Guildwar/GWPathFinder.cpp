/*
 * Searches the war's map for a way between two spots, by taking the best open way and extending it
 * to the neighbours of its last spot. Ways are linked backwards, so GetPathNodes has to turn them
 * round.
 */
#include "Logic/Guildwar/GWPathFinder.h"

#include <algorithm>
#include <map>
#include <queue>
#include <unordered_set>

std::vector<const GuildwarSpotNode*> GWPath::GetPathNodes() const
{
    std::vector<const GuildwarSpotNode*> nodes;
    for (const GWPath* path = this; path; path = path->prevSteps.get())
        nodes.push_back(path->lastStep);
    std::ranges::reverse(nodes);
    return nodes;
}

IntPoint2 GuildwarPathFindUtil::GetSimplifiedTilePos(int x, int y)
{
    // Even rows start half a tile, 866, further left: tile (0, 0) has its middle at 866, 1000 and
    // tile (0, 1) at 1732, 2500.
    return {x * 1732 + (y % 2 == 0 ? 866 : 1732), y * 1500 + 1000};
}

int GuildwarPathFindUtil::CalcTileDistance(const GuildwarSpotNode& p1, const GuildwarSpotNode& p2)
{
    // A move that raises both X and Y counts as two: from (0, 0) it is 2 to (1, 1), but 1 to (1,
    // -1).
    return std::max({std::abs(p2.X - p1.X), std::abs(p2.Y - p1.Y), std::abs((p1.X + p1.Y) - (p2.X + p2.Y))});
}

std::shared_ptr<const GWPath> GWPathFinder::FindPath(
    const GuildwarSpotNode& start, const GuildwarSpotNode& destination, bool forConnectivityCheck, int myTeamIdx)
{
    constexpr int tileWidth = 1732;
    std::unordered_set<const GuildwarSpotNode*> closed;
    std::map<int, std::queue<std::shared_ptr<const GWPath>>> open;    // among equals the first comes first
    open[0].push(std::make_shared<GWPath>(GWPath{&start}));
    while (!open.empty()) {
        const auto best = open.begin();
        const std::shared_ptr<const GWPath> path = best->second.front();
        best->second.pop();
        if (best->second.empty())
            open.erase(best);

        const GuildwarSpotNode& last = *path->lastStep;
        // A spot can be queued from several neighbours; only the first way taken out for it
        // counts.
        if (closed.contains(&last))
            continue;
        if (&last == &destination)
            return path;
        closed.insert(&last);
        // The price depends on the spot that is left, not on the one that is entered.
        const int stepCost = forConnectivityCheck || last.occuTeam() == myTeamIdx ? 1 : 2;
        for (const GuildwarSpotNode* next : last.neighbours) {
            if (forConnectivityCheck && next->occuTeam() != last.occuTeam())
                continue;
            const int cost = path->totalCost + stepCost;
            // Multiplying puts the cost first and lets the distance decide among equal costs, as
            // long as distances stay below 1732.
            open[cost * tileWidth + GuildwarPathFindUtil::CalcTileDistance(*next, destination)].push(
                std::make_shared<GWPath>(GWPath{next, path, cost}));
        }
    }
    return nullptr;
}
