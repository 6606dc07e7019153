/*
 * Turns a text drawing of a guild war map into a GwarMapInfo. ReadRows makes a square grid of spot
 * ids, ReadGwarMapText flattens it row by row into tiles with their teams, and
 * GiveMonstersToPortals then links monsters to portals by distance. Input that does not fit ends
 * in an exception that names the file.
 */
#include "tools/pack/GwarMapText.h"

#include "DB/GuildwarSpotDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Files.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

static int ReadSpot(const std::string& cell, const std::string& place)
{
    const auto id = ParseInt(cell);
    if (!id || !GuildwarSpotDB::Get().FindDef(int(*id)))
        throw std::runtime_error(place + ": " + cell + " is not in GuildwarSpotDB");
    return int(*id);
}

static std::vector<std::vector<int>> ReadRows(const std::string& text, const std::string& path)
{
    std::vector<std::vector<int>> rows;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        // Skipped lines count as well, so that a message names the line as an editor shows it.
        number++;
        if (line.empty() || line[0] == '#')
            continue;
        std::istringstream cells(line);
        auto& row = rows.emplace_back();
        for (std::string cell; cells >> cell;)
            row.push_back(cell == "---" ? 0 : ReadSpot(cell, path + ":" + std::to_string(number)));
    }
    for (const auto& row : rows)
        if (row.size() != rows.size())
            throw std::runtime_error(path + ": a map is as wide as it is high");
    return rows;
}

// Monsters of a portal belong to the nearest one, three to each at most.
static void GiveMonstersToPortals(GwarMapInfo& map, const std::string& path)
{
    // Takes indices of tiles, which run row by row: in a map 5 wide, tile 7 is column 2 of row 1.
    // The squared distance is enough to compare.
    const auto distance = [&](int a, int b) {
        const int dx = a % map.xTiles - b % map.xTiles, dy = a / map.xTiles - b / map.xTiles;
        return dx * dx + dy * dy;
    };
    std::vector<int> portals;
    for (int i = 0; i < map.TileCnt(); i++)
        if (map.tileAttribs[i].spotId / 100 == 8)
            portals.push_back(i);
    int counts[4]{};
    // 704 qualifies, 703 does not. When two portals are equally near, min_element picks the one
    // with the lower index.
    for (int i = 0; i < map.TileCnt(); i++)
        if (GwarTileAttrib& tile = map.tileAttribs[i]; tile.spotId / 100 == 7 && tile.spotId % 100 >= 4 && !portals.empty()) {
            const int nearest = *std::ranges::min_element(portals, {}, [&](int portal) { return distance(portal, i); });
            tile.potalTeamIdx = map.tileAttribs[nearest].potalTeamIdx;
            // Numbers the monsters of a team 0, 1, 2 in tile order; a fourth would get 3 and is
            // refused. Portals of the same team share one count.
            tile.potalQuestIdx = counts[tile.potalTeamIdx]++;
            if (tile.potalQuestIdx >= 3)
                throw std::runtime_error(path + ": a portal has more than three monsters");
        }
}

GwarMapInfo ReadGwarMapText(const std::string& path, int mapId)
{
    const auto text = files::Read(path);
    if (!text)
        throw std::runtime_error("cannot read " + path);
    const auto rows = ReadRows(*text, path);
    GwarMapInfo map{.id = mapId, .xTiles = int(rows.size()), .yTiles = int(rows.size()), .chunkTiles = 5};
    for (const auto& row : rows)
        for (const int spotId : row) {
            GwarTileAttrib& tile = map.tileAttribs.emplace_back();
            tile.spotId = spotId;
            if (tile.IsBase())
                tile.teamIdx = spotId % 100;
            // 802 is a portal of team 2.
            if (spotId / 100 == 8)
                tile.potalTeamIdx = spotId % 100;
        }
    // Must follow the loop: a portal may stand below its monsters, and its team has to be known
    // before they can take it over.
    GiveMonstersToPortals(map, path);
    map.Complete();
    return map;
}
