/*
 * Fills the head of a popup from one spot and its definition.
 */
#include "View/GUI/Guildwar/GwarSpotHeadUi.h"

#include "DB/GuildwarSpotDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GwarSpotHeadUi)

void GwarSpotHeadUi::Setup(std::string_view name, const GuildwarSpotDef& def, const GuildwarSpotData& spot)
{
    static constexpr const char* states[] = {"통상", "전쟁_중", "보호_중"};    // by GuildwarSpotState
    const bool isShielded = spot.state == GuildwarSpotState::Shield;
    _spotName->SetText(name);
    _spotCoord->SetText(Format("({0},{1})", spot.x, spot.y));
    TextureLoader::Load(*_spotIllust, "Images/Places/" + def.spriteName);
    // A state without a name in the array gives an empty text.
    _spotState->SetText(spot.state >= 0 && spot.state < int(std::size(states)) ? Tr(states[spot.state]) : "");
    _shieldTimeLeft->SetActive(isShielded);
    // The manager gives a remaining time, but the countdown wants the moment of its end, so the
    // server's clock is added.
    if (isShielded)
        talk::Countdown(*_shieldTimeLeft,
            ClockManager::serverTime() + IGuildwarManager::Get().GetSpotShieldTimeLeft(spot.x, spot.y),
            [](int64_t left) { return DateUtil::FormatTimeLeft_HMMSS(left, true); });
    // An empty name means that there is no guild to show.
    const std::string guild = gwarTeams::GetName(spot.occuTeam);
    _occuGuild->SetText(guild.empty() ? Tr("없음") : guild);
}
