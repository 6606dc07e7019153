#pragma once
#include "DB/GwarMapInfo.h"

// Reads a map of the guild war, rows of ids of GuildwarSpotDB with "---" where nobody can stand:
//     100 600 300
//       600 --- 700
// The last digits of bases and portals are their teams. A portal's monsters are those of 704 that lie nearest to it.
GwarMapInfo ReadGwarMapText(const std::string& path, int mapId);
