#pragma once
struct GuildwarSpotDef;

// The supplies that the player's ways on the map of the guild war cost, from where he stands.
namespace GuildwarCosts {
    int OfMarch(int pathCost);
    int OfFight(const GuildwarSpotDef& spot);
}
