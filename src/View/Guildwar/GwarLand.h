#pragma once
#include "Engine/Scene/Object.h"
#include "Framework/Math/SmallTypes.h"

#include <map>

struct GwarMapInfo;
struct GwarTileAttrib;

// The ground of the war's map: hexagons in the colours of their owners, bright lines along the borders, and what stands on them.
// Pieces of some tiles are one model each.
class GwarLand : public Component {
public:
    void Build(std::shared_ptr<GwarMapInfo> map, int chunkTiles, float edge);    // of a tile, in the world
    void Clear();
    void SetBuildingHeight(int tileIdx, float share);    // while it is being built; 1: it stands
    void MarkChanged(int tileIdx);                       // its piece and those that touch it are made anew with the next pictures
    Object* GetChunk(int chunkIdx) const { return _chunks[chunkIdx].Get(); }

    void OnLateFrame() override;

private:
    struct Owner {
        int teamIdx;    // -1: nobody
        bool isCutOff;
    };
    Owner GetOwner(int tileIdx) const;
    float GetSink(int tileIdx, const GwarTileAttrib& tile) const;
    void RebuildChunk(int chunkIdx);
    void AddTile(std::vector<std::string>& parts, int x, int y) const;
    void AddBorders(std::vector<std::string>& parts, int x, int y, Vec2 middle) const;

    std::shared_ptr<GwarMapInfo> _map;
    int _chunkTiles = 0, _chunksInRow = 0;
    float _edge = 1;
    std::vector<Ref<Object>> _chunks;
    std::vector<bool> _isOld;               // by chunk
    std::map<int, float> _buildingSites;    // by tile: how high the building is
};
