#pragma once
#include "Framework/Math/SmallTypes.h"

#include <memory>

struct GuildwarSpotDef;

// A map of the guild war: hexagonal tiles in rows, the odd rows half a tile to the right. A tile's place in every list by tile is
// x + y times the columns. content/maps holds the maps as texts, the build makes these records of them.

struct GwarTileAttrib {
    int xForDebug = 0, yForDebug = 0;
    int regionId = 0;
    int spotId = 0;    // of GuildwarSpotDB; 0 where there is none
    int tileResId = 0;
    int teamIdx = 0;           // of a base: whose
    std::vector<int> links;    // neighbours with a spot: the row above, the own, the row below, each from the left
    int stageId = 0;           // 0: the spot's own
    int baseLv = 0;
    int potalTeamIdx = 0, potalQuestIdx = 0;    // of portals and their monsters
    FIELDS(GwarTileAttrib, xForDebug, yForDebug, regionId, spotId, tileResId, teamIdx, links, stageId, baseLv, potalTeamIdx,
        potalQuestIdx)

    const GuildwarSpotDef& spotDef() const;    // looked up once
    bool IsBase() const { return spotId / 100 == 1; }
    bool IsSpot() const { return spotId >= 100; }

private:
    mutable const GuildwarSpotDef* _spotDef = nullptr;
};

struct GwarMapInfo {
    int id = 0;
    float edgeSize = 100;
    int xTiles = 0, yTiles = 0;
    int chunkTiles = 0;                                   // to a side of the pieces that are drawn together; 0: all in one
    std::vector<int> baseXPositions, baseYPositions;      // by team; -1: none
    std::vector<int> mobXPositions, mobYPositions;        // of the monsters 700 to 703
    std::vector<int> potalXPositions, potalYPositions;    // by team
    std::vector<int> potalQuestXPositions, potalQuestYPositions;    // three by team
    std::vector<GwarTileAttrib> tileAttribs;
    FIELDS(GwarMapInfo, id, edgeSize, xTiles, yTiles, chunkTiles, baseXPositions, baseYPositions, mobXPositions, mobYPositions,
        potalXPositions, potalYPositions, potalQuestXPositions, potalQuestYPositions, tileAttribs)

    static std::string GetPath(int mapId);
    static std::shared_ptr<GwarMapInfo> Load(int mapId);                                       // throws when there is none
    static std::shared_ptr<GwarMapInfo> Read(std::string_view text, std::string_view path);    // the path is for errors
    std::string Write() const;                                                                 // the text that both read

    int TileCnt() const { return xTiles * yTiles; }
    bool Contains(int x, int y) const { return x >= 0 && y >= 0 && x < xTiles && y < yTiles; }
    int GetTileIdx(int x, int y) const { return x + y * xTiles; }
    // (-1, -1) where the team has none.
    IntPoint2 GetBasePosition(int teamIdx) const { return GetPosition(baseXPositions, baseYPositions, teamIdx); }
    IntPoint2 GetPotalPosition(int teamIdx) const { return GetPosition(potalXPositions, potalYPositions, teamIdx); }

    // Works out links, positions and levels from the tiles' spots.
    void Complete();

private:
    static IntPoint2 GetPosition(const std::vector<int>& xs, const std::vector<int>& ys, int idx);
    std::vector<int> FindLinks(int x, int y) const;
    void DropBadEntries();
};
