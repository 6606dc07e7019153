#pragma once
#include "DB/GwarMapInfo.h"
#include "Entity/Guildwar.h"

// What all spots of a team bring in together.
struct SpotGrossPnt {
    int incMana = 0, incSupply = 0, incTechPnt = 0, maxMana = 0, maxSupply = 0, maxTechPnt = 0;

    static SpotGrossPnt Calc(int teamIdx, const std::vector<std::shared_ptr<GuildwarSpotData>>& spots, const GwarMapInfo& map);
    void WriteTo(GuildwarResource& resource, const GwarPlayerData& player) const;    // with what the player's technologies add
};
