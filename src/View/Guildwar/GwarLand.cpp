/*
 * Builds the ground of the war's map, with its buildings and borders, in square chunks of tiles.
 * Each chunk is a Scenery whose parts are lines of text, one for each shape. Build makes empty
 * chunks and has to come before a tile is marked; after that, changes only set a flag, and
 * OnLateFrame rebuilds the flagged chunks. Owners and a beast's health are read from the war
 * manager during the rebuild, so a change in them shows only once its tile has been marked.
 */
#include "View/Guildwar/GwarLand.h"

#include "DB/GuildwarSpotDB.h"
#include "Engine/Model/Scenery.h"
#include "Engine/Scene/World.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Common/HexTileSize.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/IGuildwarManager.h"

COMPONENT(GwarLand)

// Measures are those of a tile with an edge of 1.
static constexpr float halfWidth = HexTileSize::COS30, rowHeight = 1.5f;

// Odd rows lie half a tile further to the right. Tile (2, 0) has its middle at (0.866 * 5, 1) =
// (4.33, 1), and tile (2, 1) at (0.866 * 6, 2.5) = (5.2, 2.5).
static Vec2 GetMiddle(int x, int y) { return {halfWidth * float(2 * x + 1 + y % 2), 1 + rowHeight * float(y)}; }

static std::string ToHex(Color color) { return QvUtil::ToRGBHex(color); }
static Color GetTeamColor(int teamIdx)
{
    // An index outside the list, such as the -1 of a tile without an owner, gets the colour for no
    // team.
    const GuildwarSettings& settings = GuildwarSettings::Get();
    return teamIdx >= 0 && teamIdx < int(settings.teamColors.size()) ? settings.teamColors[teamIdx].tileEdge
                                                                     : settings.nonTeamColor.tileEdge;
}

void GwarLand::Clear()
{
    // With the lists empty, OnLateFrame has nothing to go through until the next Build.
    for (const Ref<Object>& chunk : _chunks)
        world::Destroy(chunk);
    _chunks.clear();
    _isOld.clear();
    _buildingSites.clear();
    _map = nullptr;
}

void GwarLand::Build(std::shared_ptr<GwarMapInfo> map, int chunkTiles, float edge)
{
    Clear();
    _edge = edge;
    _map = std::move(map);
    _chunkTiles = chunkTiles;
    // Rounded up, so that a rest of the map gets a chunk too: 25 columns in chunks of 10 give (25
    // + 9) / 10 = 3, the last with 5 columns.
    _chunksInRow = (_map->xTiles + chunkTiles - 1) / chunkTiles;
    const int count = _chunksInRow * ((_map->yTiles + chunkTiles - 1) / chunkTiles);
    for (int i = 0; i < count; i++) {
        _chunks.push_back(world::Create("Land" + std::to_string(i), &GetObject()));
        _chunks.back()->Add<Scenery>();
    }
    // All start as old, so each active one is filled in the next late frame.
    _isOld.assign(count, true);
}

void GwarLand::SetBuildingHeight(int tileIdx, float share)
{
    // Only unfinished buildings are kept here. From a share of 1 the entry goes, and GetSink falls
    // back to the state of the spot.
    if (share < 1)
        _buildingSites[tileIdx] = share;
    else
        _buildingSites.erase(tileIdx);
    MarkChanged(tileIdx);
}

void GwarLand::MarkChanged(int tileIdx)
{
    // The neighbours are marked too, because their borders depend on this tile's owner and may lie
    // in another chunk. With chunks of 3, the tile (3, 2) touches columns 2 to 4 and rows 1 to 3,
    // which marks four chunks.
    const int x = tileIdx % _map->xTiles, y = tileIdx / _map->xTiles;
    for (int row = y - 1; row <= y + 1; row++)
        for (int col = x - 1; col <= x + 1; col++)
            if (_map->Contains(col, row))
                _isOld[col / _chunkTiles + row / _chunkTiles * _chunksInRow] = true;
}

// One a frame, unless there is nothing to see yet: the news of a great battle must not hold up the picture.
void GwarLand::OnLateFrame()
{
    bool hasRebuilt = false;
    for (size_t i = 0; i < _isOld.size(); i++) {
        const bool isEmpty = _chunks[i]->Get<Scenery>()->parts.empty();
        // A chunk that is hidden or has to wait keeps its flag and is tried again in the next
        // frame. One that already shows something waits once another has been rebuilt in this
        // frame; empty ones don't, so a new map appears at once.
        if (!_isOld[i] || !_chunks[i]->IsActive() || (hasRebuilt && !isEmpty))
            continue;
        _isOld[i] = false;
        hasRebuilt = true;
        RebuildChunk(int(i));
    }
}

void GwarLand::RebuildChunk(int chunkIdx)
{
    Scenery& land = *_chunks[chunkIdx]->Get<Scenery>();
    land.parts.clear();
    // With 3 chunks in a row of 10 tiles each, chunk 4 begins at column 4 % 3 * 10 = 10 and row 4
    // / 3 * 10 = 10. The loops stop at the map's edge, where a chunk may be smaller.
    const int x0 = chunkIdx % _chunksInRow * _chunkTiles, y0 = chunkIdx / _chunksInRow * _chunkTiles;
    for (int y = y0; y < std::min(y0 + _chunkTiles, _map->yTiles); y++)
        for (int x = x0; x < std::min(x0 + _chunkTiles, _map->xTiles); x++)
            AddTile(land.parts, x, y);
    land.Rebuild();
}

GwarLand::Owner GwarLand::GetOwner(int tileIdx) const
{
    const GuildwarSpotNode* node = IGuildwarManager::Get().GetSpotNode(tileIdx);
    // A tile that is no spot, or has no node, counts as nobody's and as not cut off, so it gets no
    // team colour and no borders.
    return node && _map->tileAttribs[tileIdx].IsSpot() ? Owner{node->occuTeam(), !node->isConnectedToBase} : Owner{-1, false};
}

// ---- One tile ----

// What stands on a kind of spot. "roof" takes the owner's colour.
static std::string_view GetBuilding(const GuildwarSpotDef& spot)
{
    switch (spot.category) {
    case GwarSpotCategory::Base:
    case GwarSpotCategory::Castle: return "warcastle";
    case GwarSpotCategory::ExBase: return "wartower";
    case GwarSpotCategory::ResourceSpot: {
        static constexpr std::string_view kinds[] = {"warspring", "warfarm", "warlibrary"};
        // The tens of the sub id choose the kind: 0 to 9 a spring, 10 to 19 a farm, and 20 or more
        // a library.
        return kinds[std::min(spot.subId / 10, 2)];
    }
    case GwarSpotCategory::SpecialSpot: return "warruins";
    case GwarSpotCategory::Monster: return "warlair";
    case GwarSpotCategory::Potal: return "warportal";
    default: return {};
    }
}

// Grass and woods differ from tile to tile, and are always the same on one.
static std::string_view GetPlants(int x, int y)
{
    static constexpr std::string_view kinds[] = {
        "warmeadow", "warwood", "warmeadow", "wargrove", "warmeadow", "warwood2", "warmeadow", "warmeadow"};
    // Worked out from the place alone, so a rebuild doesn't change the plants. Tile (2, 3) gives
    // 14 + 39 + 30 = 83, and 83 % 8 = 3 is the grove.
    return kinds[size_t(x * 7 + y * 13 + x * y * 5) % std::size(kinds)];
}

// How deep a building stands in the ground: one that is being built still rises, and the lair of a beast that somebody has beaten
// has fallen in.
float GwarLand::GetSink(int tileIdx, const GwarTileAttrib& tile) const
{
    constexpr float height = 1, ruin = 0.4f;
    // A building site goes before the state of the spot. The result is 0 or below: a share of 0.25
    // gives -0.75, so three quarters of the height are still underground.
    if (const auto site = _buildingSites.find(tileIdx); site != _buildingSites.end())
        return (site->second - 1) * height;
    const auto spot = IGuildwarManager::Get().GetSpotStatus(tileIdx);
    const bool isBeaten =
        spot && tile.spotDef().category == GwarSpotCategory::Monster && GuildwarSpotDataUtil::IsAtLeastOneHPZero(*spot);
    return isBeaten ? -ruin : 0;
}

void GwarLand::AddTile(std::vector<std::string>& parts, int x, int y) const
{
    constexpr Color meadow = Color::Rgb(0x8fae66), earth = Color::Rgb(0x5c6a4a);
    const int tileIdx = _map->GetTileIdx(x, y);
    const GwarTileAttrib& tile = _map->tileAttribs[tileIdx];
    const Vec2 middle = GetMiddle(x, y);
    const auto add = [&](std::string_view what, float height, std::string_view more) {
        // Callers give measures for an edge of 1. Both the place and the size are scaled by the
        // real edge here, so heights passed in must not be scaled before.
        parts.push_back(
            Format("{0} at={1},{2},{3} size={4} {5}", what, middle.x * _edge, height * _edge, middle.y * _edge, _edge, more));
    };
    if (!tile.IsSpot()) {    // nobody gets through
        // Lakes and peaks take turns like the fields of a chessboard.
        const bool isLake = (x + y) % 2 == 0;
        add(isLake ? "hexagon 2x0.2x2 6fc3e0" : "hexagon 2x0.3x2 8a9078", isLake ? -0.34f : -0.3f, "");
        if (!isLake)
            add("warpeak", 0, Format("turn={0}", x * 40));
        return;
    }
    const Owner owner = GetOwner(tileIdx);
    const Color team = GetTeamColor(owner.teamIdx);
    // Owned ground takes 42% of the team's colour. If it is cut off, 55% of earth is mixed in
    // afterwards, which leaves about 0.42 * 0.45 = 19% of the team's colour.
    Color ground = owner.teamIdx < 0 ? meadow : Lerp(meadow, team, 0.42f);
    if (owner.isCutOff && owner.teamIdx >= 0)
        ground = Lerp(ground, earth, 0.55f);
    // The darker hexagon is wider and lies 0.02 lower, so it shows as a rim around the lighter one
    // and sets the tiles apart.
    add("hexagon 2x0.3x2 " + ToHex(Lerp(ground, earth, 0.5f)), -0.32f, "");
    add("hexagon 1.87x0.3x1.87 " + ToHex(ground), -0.3f, "");
    AddBorders(parts, x, y, middle);
    const std::string_view building = GetBuilding(tile.spotDef());
    if (building.empty())
        add(GetPlants(x, y), 0, Format("turn={0}", x * 60 + y * 120));
    else
        add(building, GetSink(tileIdx, tile), "shadow=0.5 roof=" + ToHex(owner.teamIdx < 0 ? Color::Rgb(0xd8c9a0) : team));
}

void GwarLand::AddBorders(std::vector<std::string>& parts, int x, int y, Vec2 middle) const
{
    struct Side {
        int heading;    // degrees from north to east
        int dx, dy;     // of the neighbour; rows above and below lie half a tile to the side
    };
    static constexpr Side sides[] = {{90, 1, 0}, {30, 0, 1}, {330, -1, 1}, {270, -1, 0}, {210, -1, -1}, {150, 0, -1}};
    // The bar is 0.13 wide, so its outer side ends at 0.791 + 0.065 = 0.856, just short of the
    // tile's edge at 0.866. Two hostile neighbours can thus each draw their own bar side by side.
    constexpr float inside = halfWidth - 0.075f;
    const Owner owner = GetOwner(_map->GetTileIdx(x, y));
    if (owner.teamIdx < 0)
        return;
    for (const Side& side : sides) {
        // The table holds for even rows; in odd ones, the neighbours above and below lie one
        // column further on. To the north-east, tile (4, 2) has (4, 3), but tile (4, 3) has (5,
        // 4).
        const int col = x + side.dx + (side.dy ? y % 2 : 0), row = y + side.dy;
        // Only a neighbour of the same owner leaves the side open. The edge of the map counts as a
        // border.
        if (_map->Contains(col, row) && GetOwner(_map->GetTileIdx(col, row)).teamIdx == owner.teamIdx)
            continue;
        const float angle = float(side.heading) * MathUtil::RadianPerDegree;
        // The bar is long in z, which suits the eastern side as it stands: a heading of 90 gives a
        // turn of 0.
        parts.push_back(Format("box 0.13x0.05x1 {0} at={1},0,{2} size={3} turn={4}", ToHex(GetTeamColor(owner.teamIdx)),
            (middle.x + std::sin(angle) * inside) * _edge, (middle.y + std::cos(angle) * inside) * _edge, _edge,
            side.heading - 90));
    }
}
