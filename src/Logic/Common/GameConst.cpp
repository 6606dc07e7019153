/*
 * Reads two limits from the tables, with a fallback for a player level that has no row.
 */
#include "Logic/Common/GameConst.h"

#include "DB/LeagueTierDB.h"
#include "DB/PlayerLevelDB.h"
#include "Framework/Log/QvDebug.h"

int GameConst::StaminaMax(int playerLv0b)
{
    const PlayerLevelDef* level = PlayerLevelDB::Get().FindDef(playerLv0b + 1);
    QvDebug::Assert(level, "No stamina for player level " + std::to_string(playerLv0b + 1));
    return level ? level->Stamina : 50;
}

int GameConst::TierMaxValue()
{
    // Kept once found; while the table is empty it stays 0 and is looked up again. The last tier
    // is taken as the highest.
    static int highest = 0;
    if (const auto& tiers = LeagueTierDB::Get().GetAllDefs(); !highest && !tiers.empty())
        highest = tiers.back()->id;
    return highest;
}
