/*
 * Reads, checks and completes the tile maps of the guild war. Loading finds the text, takes its
 * first record, rejects a wrong tile count and then drops links that lead outside. Complete goes
 * the other way for a map being made: from the spot ids alone it derives the links, levels and
 * position lists that Write then stores.
 */
#include "DB/GwarMapInfo.h"

#include "DB/GuildwarSpotDB.h"
#include "Engine/Base/Json.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"

namespace {
    struct GWMapExportForm {
        std::vector<GwarMapInfo> records;    // only the first counts
        FIELDS(GWMapExportForm, records)
    };
}

const GuildwarSpotDef& GwarTileAttrib::spotDef() const
{
    // The record stays the table's own. A later change of spotId goes unnoticed, since the first
    // answer is kept.
    if (!_spotDef)
        _spotDef = &GuildwarSpotDB::Get().GetDef(spotId);
    return *_spotDef;
}

std::string GwarMapInfo::GetPath(int mapId)
{
    return std::string(ResourcesPath::guildwarMapDataDir) + "GuildwarMapData_" + std::to_string(mapId);
}

std::shared_ptr<GwarMapInfo> GwarMapInfo::Load(int mapId)
{
    const std::string path = GetPath(mapId);
    QvDebug::Log("Load Guildwar MapFile: " + path);
    const auto text = QvUtil::FindTextFile(path);
    Require(text.has_value(), "Cannot open the file: {0}", path);
    return Read(*text, path);
}

std::shared_ptr<GwarMapInfo> GwarMapInfo::Read(std::string_view text, std::string_view path)
{
    auto form = FromJson<GWMapExportForm>(text);
    Require(!form.records.empty(), "Cannot open the file: {0}", path);
    auto map = std::make_shared<GwarMapInfo>(std::move(form.records.front()));
    // Tiles are found by x + y * xTiles, so a map of 5 by 4 must have exactly 20.
    Require(
        map->xTiles > 0 && map->yTiles > 0 && int(map->tileAttribs.size()) == map->TileCnt(), "Cannot open the file: {0}", path);
    map->DropBadEntries();
    return map;
}

std::string GwarMapInfo::Write() const { return ToJson(GWMapExportForm{{*this}}); }

IntPoint2 GwarMapInfo::GetPosition(const std::vector<int>& xs, const std::vector<int>& ys, int idx)
{
    // The shorter list sets the limit, so lists of unequal length are not read past their end.
    return idx >= 0 && idx < int(std::min(xs.size(), ys.size())) ? IntPoint2{xs[idx], ys[idx]} : IntPoint2{-1, -1};
}

// Tiles refer to each other by number: a wrong one would lead out of the map.
void GwarMapInfo::DropBadEntries()
{
    for (GwarTileAttrib& tile : tileAttribs) {
        const size_t dropped = std::erase_if(tile.links, [this](int link) { return link < 0 || link >= TileCnt(); });
        if (dropped)
            QvDebug::Error(Format("guild-war map {0}: tile {1}, {2} has bad links", id, tile.xForDebug, tile.yForDebug));
    }
}

// ---- Making a map ----

std::vector<int> GwarMapInfo::FindLinks(int x, int y) const
{
    std::vector<int> links;
    const bool isOdd = y % 2 != 0;
    for (int row = y - 1; row <= y + 1; row++)
        for (int col = x - 1; col <= x + 1; col++) {
            // Odd rows lie half a tile to the right, so of three columns in the next row one does
            // not touch. Tile (3, 2) meets columns 2 and 3 there, tile (3, 3) meets 3 and 4.
            const bool isTooFar = row != y && col == (isOdd ? x - 1 : x + 1);
            if (Contains(col, row) && !isTooFar && (col != x || row != y) && tileAttribs[GetTileIdx(col, row)].IsSpot())
                links.push_back(GetTileIdx(col, row));
        }
    return links;
}

// Needs the size and each tile's spotId set first, because FindLinks looks at neighbours that the
// loop has not reached yet.
void GwarMapInfo::Complete()
{
    const auto clear = [](std::vector<int>& xs, std::vector<int>& ys, int count, int value) {
        xs.assign(count, value);
        ys.assign(count, value);
    };
    clear(baseXPositions, baseYPositions, 8, -1);
    clear(mobXPositions, mobYPositions, 4, -1);
    clear(potalXPositions, potalYPositions, 4, -1);
    // Three places for each of four teams. An unused one stays (0, 0), not (-1, -1) as in the
    // other lists.
    clear(potalQuestXPositions, potalQuestYPositions, 12, 0);
    for (int i = 0; i < TileCnt(); i++) {
        GwarTileAttrib& tile = tileAttribs[i];
        const int x = tile.xForDebug = i % xTiles, y = tile.yForDebug = i / xTiles;
        tile.links = FindLinks(x, y);
        tile.baseLv = GuildwarSpotDB::Get().GetDef(tile.spotId).baseLv;
        const auto place = [&](std::vector<int>& xs, std::vector<int>& ys, int idx) {
            // A team or quest number outside the list throws here instead of writing past it.
            xs.at(idx) = x;
            ys.at(idx) = y;
        };
        // Spot 702 splits into category 7, Monster, and number 2. From number 4 on it is a quest
        // monster: team 2 with quest 401 takes place 2 * 3 + 1 = 7.
        switch (const int subId = tile.spotId % 100; GwarSpotCategory(tile.spotId / 100)) {
        case GwarSpotCategory::Base: place(baseXPositions, baseYPositions, tile.teamIdx); break;
        case GwarSpotCategory::Potal: place(potalXPositions, potalYPositions, tile.potalTeamIdx); break;
        case GwarSpotCategory::Monster:
            if (subId < 4)
                place(mobXPositions, mobYPositions, subId);
            else
                place(potalQuestXPositions, potalQuestYPositions, tile.potalTeamIdx * 3 + tile.potalQuestIdx % 100);
            break;
        default: break;
        }
    }
}
