/*
 * Gives flag colours, painted names and a display order for the guilds of the war, all by team
 * index. An index outside the colour table gets the neutral colour, and a team without status gets
 * an empty name.
 */
#pragma once
#include "Entity/Guildwar.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Text/QvUtilText.h"
#include "Ports/IGuildwarManager.h"

#include <algorithm>

// The guilds of the war in their colours. -1: nobody.
namespace gwarTeams {
    inline Color GetFlagColor(int teamIdx)
    {
        const GuildwarSettings& settings = GuildwarSettings::Get();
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
    // How lists name them: the player's own first.
    inline std::vector<int> GetOrder()
    {
        constexpr int guilds = 4;
        // The clamp turns -1 into 0, so that a player without a team gets a full list too. Team 2
        // gives 2, 0, 1, 3; -1 gives 0, 1, 2, 3.
        std::vector<int> teams{std::clamp(IGuildwarManager::Get().GetMyTeamIdx(), 0, guilds - 1)};
        for (int team = 0; team < guilds; team++)
            if (team != teams[0])
                teams.push_back(team);
        return teams;
    }
}
