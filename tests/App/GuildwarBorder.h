/*
 * Searches the guild war's spots for the first pair of neighbours where the player's team holds
 * one and may attack the other, which must not be a base.
 */
#pragma once
#include "DB/GwarMapInfo.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/IGuildwarManager.h"

#include <stdexcept>
#include <utility>

// A spot of the player's guild, and one beside it that he can attack.
inline std::pair<IntPoint2, IntPoint2> FindGuildwarBorder()
{
    const IGuildwarManager& war = IGuildwarManager::Get();
    // Spots are numbered row by row: with 10 columns, index 23 is x 3, y 2.
    const int cols = war.mapInfo()->xTiles;
    for (const GuildwarSpotNode& node : war.gameStatus()->spotNodes)
        for (const GuildwarSpotNode* next : node.neighbours)
            if (node.occuTeam() == war.GetMyTeamIdx() && war.CanBattleOnTile(next->index % cols, next->index / cols)
                && !war.mapInfo()->tileAttribs[size_t(next->index)].IsBase())
                return {{node.index % cols, node.index / cols}, {next->index % cols, next->index / cols}};
    throw std::runtime_error("no enemies");
}
