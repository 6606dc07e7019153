/*
 * Provides a guild war for showing its screens without the map: BeginWar requests the status if
 * there is none yet, and MakeDetail fills the parameters of the detail screen from it.
 */
#include "View/GUI/Guildwar/GuildwarSamples.h"

#include "DB/GuildwarSpotDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarCommands.h"

void gwarSamples::BeginWar()
{
    if (!IGuildwarManager::Get().gameStatus())
        NetSend(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay));
}

GuildwarSpotDetailUiParam gwarSamples::MakeDetail(GwarSpotCategory category)
{
    BeginWar();
    IGuildwarManager& war = IGuildwarManager::Get();
    // The status is used right after the request, so without an earlier one the reply has to come
    // within NetSend.
    Require(war.gameStatus(), "No war without a server");
    for (const auto& spot : war.gameStatus()->spotStats)
        if (const GuildwarSpotDef* def = war.GetSpotDef(spot->x, spot->y); def && def->category == category)
            return {.spotDef = def, .spotData = spot, .detailData = war.GetSpotDetailStatusForOffline(spot->x, spot->y)};
    // No spot of that category: the pointers in the result stay null.
    return {};
}
