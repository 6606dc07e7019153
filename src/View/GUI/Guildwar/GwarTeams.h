#pragma once
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Text/QvUtilText.h"
#include "Net/Entity/Guildwar.h"
#include "Ports/IGuildwarManager.h"

// The guilds of the war in their colours. -1: nobody.
namespace gwarTeams {
    inline Color GetFlagColor(int teamIdx)
    {
        const GuildwarSettings& settings = GuildwarSettings::Instance();
        const bool isTeam = teamIdx >= 0 && teamIdx < int(settings.teamColors.size());
        return isTeam ? settings.teamColors[size_t(teamIdx)].flag : settings.nonTeamColor.flag;
    }
    inline std::string Paint(std::string_view name, int teamIdx)
    {
        return TextUtil::GetStringWithColorTag(PlayerText::ToPlain(name), GetFlagColor(teamIdx));
    }
    inline std::string GetName(int teamIdx)
    {
        const auto team = IGuildwarManager::Get().GetTeamStatus(teamIdx);
        return team ? Paint(team->guildName, teamIdx) : "";
    }
}
