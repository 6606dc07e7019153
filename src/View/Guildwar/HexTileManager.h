#pragma once
#include "DB/GwarMapInfo.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Routine.h"
#include "Logic/Common/HexTileSize.h"
#include "View/Guildwar/GWHexTile.h"
#include "View/Guildwar/GwarLand.h"

struct GWPath;
class Shape;

// The hexagonal map of the guild war. Its plane lies on the ground: what is up there, is north in the world. Cells count from 0,
// columns eastwards and rows northwards; every second row lies half a cell to the east.
class HexTileManager : public Component {
public:
    static inline Ref<HexTileManager> Instance;
    static HexTileManager& Get() { return *Instance; }

    void RecreateMap(std::shared_ptr<GwarMapInfo> map);
    bool IsMap(const GwarMapInfo& map) const;    // it stands already
    void Clear();                                // no map at all

    // For whoever makes maps: files of theirs, and lines from each cell to those that it is linked to.
    static std::shared_ptr<GwarMapInfo> LoadMapFile(const std::string& fileName);    // none when there is no such file
    void ExportMapInfo(const std::string& fileName) const;
    void DrawPathways();

    int rows() const { return _map ? _map->yTiles : 0; }
    int cols() const { return _map ? _map->xTiles : 0; }
    const HexTileSize& GetTileSize() const { return _tileSize; }
    // The one that looks at the map. It is off while a screen with figures of its own covers it.
    Ref<Camera> camera() const { return _camera; }

    Vec3 GetTilePos(int col, int row) const;    // the middle, in the map's plane
    Vec3 TileToWorldPos(int col, int row) const { return GetObject().ToWorld(GetTilePos(col, row)); }
    Vec3 TileToWorldPos(int tileIdx) const { return TileToWorldPos(tileIdx % cols(), tileIdx / cols()); }
    // {col, row} of the cell at a point of the plane, also outside the map.
    IntPoint2 ConvertPixelToHexTileIdx(float x, float y) const;

    void RefreshTileObj(int tileIdx);                                 // what floats over it
    void RefreshLand(int tileIdx) { _land->MarkChanged(tileIdx); }    // whose it is, and who is cut off
    void ApplyResourceShowMode(bool isShowResource);
    void UpdateSiegeInfos();
    void CreateBuildingEffect(int tileIdx);    // something has been built there: it rises from the ground

    // Cells are drawn in pieces. Those that the camera does not see are off.
    void UpdateChunkPanelCulling();
    bool hasChunkPanelCullingUpdated() const { return _hasChunkPanelCullingUpdated; }
    std::vector<int> GetVisibleTiles() const;

    // Stands above all tiles and faces the camera.
    Ref<Object> AddOverlay(std::string_view layout);
    void ShowMovePath(const GWPath& path);
    void HideMovePath();
    void Highlight(int tileIdx);    // -1: none
    void PlaceMyPositionMarker(int col, int row);

    void OnCreated() override;
    void OnFrame() override;

private:
    int GetChunkIdx(int tileIdx) const;
    float GetEdge() const { return _tileSize.s * GetObject().GetWorldScale().x; }    // of a cell, in the world
    void StandUpright(Object& object) const;
    GWHexTile* FindOrMakeTile(int tileIdx, const GuildwarSpotData& spot);
    Routine Build(int tileIdx);
    void ShowSmoke(int tileIdx, bool isFight);

    std::shared_ptr<GwarMapInfo> _map;
    HexTileSize _tileSize;
    int _chunkTiles = 10, _panelXCnt = 0;
    std::vector<Ref<Object>> _tilePanels;        // by chunk
    std::vector<Ref<GWHexTile>> _tileObjects;    // none where nothing is to be said
    std::vector<Ref<Object>> _smokeFxs;          // by tile
    bool _isShowResource = true, _hasChunkPanelCullingUpdated = false;

    Ref<Camera> _camera;
    Ref<GwarLand> _land;
    Ref<Shape> _movePathIndicator, _highlight;
    Ref<Object> _myPositionMarker, _overlays, _pathways;
};
