#pragma once
#include "DB/GwarMapInfo.h"
#include "Entity/Guildwar.h"

// The war that is on, as its manager keeps it. The records are those of the server's status: who holds one sees its changes.

// A tile as the path finder sees it.
struct GuildwarSpotNode {
    std::shared_ptr<GuildwarSpotData> spotData;
    int X = 0, Y = 0;    // its middle; a column is 1732 wide, a row 1500 high
    int index = 0;
    std::vector<const GuildwarSpotNode*> neighbours;
    bool isConnectedToBase = false;    // through spots of its own team

    int occuTeam() const { return spotData->occuTeam; }
};

struct GWInternalGameStatus {
    std::shared_ptr<GwarPlayerData> playerData;
    std::vector<std::shared_ptr<GuildwarTeamData>> teamStats;    // by team
    std::vector<std::shared_ptr<GuildwarSpotData>> spotStats;    // by tile, without gaps
    std::vector<GuildwarSpotNode> spotNodes;                     // by tile
};
