/*
 * Wraps a team's flag colour in brackets as a colour tag for label text.
 */
#include "Framework/Settings/GuildwarSettings.h"

#include "Framework/Text/QvUtilText.h"

std::string GuildwarSettings::GetTeamFlagColorHexTag(int teamIdx) const
{
    // Only -1 means no team; at() throws for other negative numbers and for indices past the list.
    const TeamColor& team = teamIdx == -1 ? nonTeamColor : teamColors.at(size_t(teamIdx));
    return "[" + QvUtil::ToRGBHex(team.flag) + "]";
}
