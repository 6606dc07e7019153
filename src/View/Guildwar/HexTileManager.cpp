/*
 * Lays out the map in chunks, each with a panel for what floats over its tiles and a piece of land
 * under the same index; culling switches the two together. RecreateMap must come before anything
 * that takes a tile index, since it sets the cell size, the chunk counts and the lists by tile.
 * Positions go from column and row to the map's plane, and from there through this object's
 * transform to the world.
 */
#include "View/Guildwar/HexTileManager.h"

#include "DB/GuildwarSpotDB.h"
#include "Engine/Model/Shape.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Text/Format.h"
#include "Logic/Guildwar/GWPathFinder.h"
#include "Ports/IGuildwarManager.h"
#include "View/Effect/Sfx.h"
#include "View/Effect/SfxPool.h"

#include <algorithm>

COMPONENT(HexTileManager)

// A frame of six bars around a cell.
static Ref<Shape> MakeFrame(std::string_view name, std::string_view color, float width)
{
    const Ref<Object> object = world::Create(name);
    Shape& frame = object->Add<Shape>();
    for (int heading = 30; heading < 360; heading += 60) {
        // The bars fit a cell of edge 1, whose sides lie about 0.866 from its middle. Half the
        // width comes off so that the outer edge meets the border: 0.866 - 0.08 = 0.786 for the
        // highlight. RecreateMap scales the frames to the real cell.
        const float angle = float(heading) * MathUtil::RadianPerDegree, distance = HexTileSize::COS30 - width / 2;
        frame.parts.push_back(Format("box {0}x0.07x1 {1} at={2},0.02,{3} turn=0,{4},0", width, color, std::sin(angle) * distance,
            std::cos(angle) * distance, heading - 90));
    }
    frame.Rebuild();
    object->SetActive(false);
    return Ref<Shape>(&frame);
}

void HexTileManager::OnCreated()
{
    Instance = this;
    _land = world::Create("Land")->Add<GwarLand>();
    _movePathIndicator = world::Create("MovePath")->Add<Shape>();
    _movePathIndicator->SetActive(false);
    _highlight = MakeFrame("Highlight", "f3c24d", 0.16f);
    _myPositionMarker = MakeFrame("MyPosition", "f4f0e4", 0.07f)->GetObject();
}

// ---- Cells and points ----

Vec3 HexTileManager::GetTilePos(int col, int row) const
{
    const HexTileSize& size = _tileSize;
    return {float(col) * size.Rx2 + (row % 2 == 0 ? size.r : size.Rx2), size.s + float(row) * (size.s + size.h), 0};
}

// The rows overlap by the points of their cells: there the slanted edges decide.
IntPoint2 HexTileManager::ConvertPixelToHexTileIdx(float x, float y) const
{
    const HexTileSize& size = _tileSize;
    const float rowHeight = size.s + size.h, slope = size.h / size.r;
    // Casting to int cuts towards zero, so a slightly negative point would land in row or column
    // 0. Points past the far edges are not caught: the caller has to check the range.
    if (x < 0 || y < 0)
        return {-1, -1};
    const int row = int(y / rowHeight), col = int(x / size.Rx2);
    const float dx = std::fmod(x, size.Rx2), dy = std::fmod(y, rowHeight);
    // In an even row a cell fills the whole column, with its lower point in the middle. Left of it
    // the border falls from h at dx = 0 to 0 at dx = r, and what is below belongs to {col - 1, row
    // - 1}; right of it the border rises again, above {col, row - 1}.
    if (row % 2 == 0) {
        if (dy < size.h - dx * slope)
            return {col - 1, row - 1};
        return dy < dx * slope - size.h ? IntPoint2{col, row - 1} : IntPoint2{col, row};
    }
    // In an odd row two cells meet at dx = r, where the upper point of {col, row - 1} reaches up
    // to h. Above the slanted edges, column col - 1 is on the left and col on the right.
    if (dx >= size.r)
        return dy < 2 * size.h - dx * slope ? IntPoint2{col, row - 1} : IntPoint2{col, row};
    return dy < dx * slope ? IntPoint2{col, row - 1} : IntPoint2{col - 1, row};
}

// ---- Building ----

static Ref<Object> AddPanel(Object& map, std::string_view name, int above)
{
    constexpr int depth = 3001;
    const Ref<Object> object = QvUtil::AddChild(map, name);
    UIPanel& panel = object->Add<UIPanel>();
    panel.queueMode = QueueMode::StartAt;
    panel.startingRenderQueue = depth + above;
    panel.SetDepth(depth + above);
    return object;
}

void HexTileManager::StandUpright(Object& object) const
{
    constexpr float size = 1.4f;
    object.SetLayerDeep(GetObject().layer);
    object.SetRotation(_camera ? _camera->GetObject().GetRotation() : Quat{});
    object.SetLocalScale({size, size, size});
}

// The overlays and marks survive, so labels made with AddOverlay can be used on the next map.
void HexTileManager::Clear()
{
    for (const Ref<Object>& panel : _tilePanels)
        world::Destroy(panel);
    world::Destroy(std::exchange(_pathways, nullptr));
    _land->Clear();
    _map = nullptr;
    _chunkTiles = 10;
    _panelXCnt = 0;
    _tilePanels.clear();
    _tileObjects.clear();
    _smokeFxs.clear();
}

void HexTileManager::RecreateMap(std::shared_ptr<GwarMapInfo> map)
{
    // Stands in for a chunk size of 0: a map of up to that many columns and rows is then a single
    // chunk.
    constexpr int all = 10000;
    Clear();
    if (!_camera)
        _camera = Camera::Main();
    _map = std::move(map);
    _tileSize.Init(_map->edgeSize);
    _chunkTiles = _map->chunkTiles ? _map->chunkTiles : all;
    // Rounded up: 25 columns in chunks of 10 need 3 panels, the last one half empty.
    _panelXCnt = (cols() + _chunkTiles - 1) / _chunkTiles;
    for (int i = 0; i < _panelXCnt * ((rows() + _chunkTiles - 1) / _chunkTiles); i++)
        _tilePanels.push_back(AddPanel(GetObject(), "TilePanel" + std::to_string(i), 0));
    _tileObjects.assign(_map->TileCnt(), {});
    _smokeFxs.assign(_map->TileCnt(), {});
    // Has to follow _tileSize.Init, as GetEdge reads the cell size.
    _land->Build(_map, _chunkTiles, GetEdge());
    for (const Ref<Object>& frame : {_myPositionMarker, Ref<Object>(_highlight->GetObject())})
        frame->SetLocalScale({GetEdge(), 1, GetEdge()});
    for (int i = 0; i < _map->TileCnt(); i++)
        RefreshTileObj(i);
}

// The tiles are not compared: a map with the same id and size but other tiles counts as the same.
bool HexTileManager::IsMap(const GwarMapInfo& map) const
{
    const auto look = [](const GwarMapInfo& one) { return std::tuple(one.id, one.xTiles, one.yTiles, one.edgeSize); };
    return _map && look(*_map) == look(map);
}

// Row by row, as the panels were added. With 25 columns and chunks of 10, tile 337 is column 12,
// row 13, thus chunk 1 + 3 * 1 = 4.
int HexTileManager::GetChunkIdx(int tileIdx) const
{
    return tileIdx % cols() / _chunkTiles + _panelXCnt * (tileIdx / cols() / _chunkTiles);
}

// A quiet spot, plain ground without buffs, fight or siege, gets no object while resources are
// shown. An object that exists is returned even when its spot is quiet, so that it can be brought
// up to date. Null means that there is nothing to show.
GWHexTile* HexTileManager::FindOrMakeTile(int tileIdx, const GuildwarSpotData& spot)
{
    Ref<GWHexTile>& tile = _tileObjects[tileIdx];
    const GwarTileAttrib& attrib = _map->tileAttribs[tileIdx];
    const bool isQuiet = _isShowResource && attrib.spotDef().category == GwarSpotCategory::Ground
        && spot.state == GuildwarSpotState::Normal && spot.buffs.empty() && !GWHexTile::IsInBattleOrPlundered(spot)
        && spot.defenseSiegeId == 0 && std::ranges::all_of(spot.attackSiegeIds, [](int siegeId) { return siegeId == 0; });
    if (tile || !attrib.IsSpot() || isQuiet)
        return tile.Get();
    const int col = tileIdx % cols(), row = tileIdx / cols();
    const Ref<Object> object = QvUtil::InstantiatePrefab("GUI/Guildwar/GWHexTile", _tilePanels[GetChunkIdx(tileIdx)]);
    object->name = Format("Tile {0} {1}", row, col);
    object->SetLocalPosition(GetTilePos(col, row));
    StandUpright(*object);
    tile = object->Get<GWHexTile>();
    tile->Setup(col, row, attrib);
    return tile.Get();
}

void HexTileManager::RefreshTileObj(int tileIdx)
{
    const auto spot = IGuildwarManager::Get().GetSpotStatus(tileIdx);
    if (GWHexTile* tile = spot ? FindOrMakeTile(tileIdx, *spot) : nullptr) {
        tile->Refresh(*spot, _isShowResource);
        // Needs no call for spots without an object: a fight makes a spot anything but quiet, so
        // it gets one, and that object is still there when the smoke has to end.
        ShowSmoke(tileIdx, GWHexTile::IsInBattleOrPlundered(*spot));
    }
}

void HexTileManager::ShowSmoke(int tileIdx, bool isFight)
{
    Ref<Object>& smoke = _smokeFxs[tileIdx];
    if (isFight == bool(smoke))
        return;
    if (!isFight)
        return world::Destroy(std::exchange(smoke, nullptr));
    // Hangs on the land's chunk, so culling hides it as well.
    smoke = QvUtil::InstantiatePrefab("Effects/GuildwarSmoke", _land->GetChunk(GetChunkIdx(tileIdx)));
    smoke->SetPosition(TileToWorldPos(tileIdx) + Vec3{0, 0.5f, 0});
}

void HexTileManager::CreateBuildingEffect(int tileIdx) { routines::Start(this, Build(tileIdx)); }

Routine HexTileManager::Build(int tileIdx)
{
    constexpr float stage = 1;
    // Holding the old map also keeps its address from being reused, so the comparison below is
    // sure to notice a new one.
    const std::shared_ptr<GwarMapInfo> map = _map;    // another may come meanwhile
    // 0.35 at once, 0.7 after one second, 1 after two; dust comes with the first two only.
    for (const float height : {0.35f, 0.7f, 1.f}) {
        if (_map != map)
            co_return;
        _land->SetBuildingHeight(tileIdx, height);
        if (height == 1)
            co_return;
        if (const Ref<Sfx> dust = SfxPoolManager::Get().AcquireObj("Spawn"))
            dust->GetObject().SetPosition(TileToWorldPos(tileIdx));
        co_await Seconds(stage);
    }
}

void HexTileManager::UpdateSiegeInfos()
{
    for (int i = 0; i < int(_tileObjects.size()); i++)
        if (const auto spot = _tileObjects[i] ? IGuildwarManager::Get().GetSpotStatus(i) : nullptr)
            _tileObjects[i]->UpdateWithSiegeInfo(*spot);
}

// Switching resources off makes objects for the quiet spots, too; switching them on again does not
// remove these.
void HexTileManager::ApplyResourceShowMode(bool isShowResource)
{
    _isShowResource = isShowResource;
    for (int i = 0; i < int(_tileObjects.size()); i++)
        RefreshTileObj(i);
}

Ref<Object> HexTileManager::AddOverlay(std::string_view layout)
{
    if (!_overlays)
        _overlays = AddPanel(GetObject(), "Overlays", 1);
    const Ref<Object> object = QvUtil::InstantiatePrefab(layout, _overlays);
    StandUpright(*object);
    return object;
}

// ---- For whoever makes maps ----

std::shared_ptr<GwarMapInfo> HexTileManager::LoadMapFile(const std::string& fileName)
{
    const auto text = FileManager::LoadText(fileName);
    return text ? GwarMapInfo::Read(*text, fileName) : nullptr;
}

void HexTileManager::ExportMapInfo(const std::string& fileName) const
{
    // A copy, so that Complete leaves the map in use unchanged. There must be a map.
    GwarMapInfo map = *_map;
    map.Complete();
    FileManager::SaveText(fileName, map.Write());
}

void HexTileManager::DrawPathways()
{
    world::Destroy(std::exchange(_pathways, world::Create("Pathways")));
    Shape& lines = _pathways->Add<Shape>();
    for (int i = 0; _map && i < _map->TileCnt(); i++)
        for (const int link : _map->tileAttribs[i].links) {
            // The bar is half the way long and centred at a quarter of it, so it runs from this
            // cell's middle to halfway. A link entered on one side only shows as half a line.
            const Vec3 from = TileToWorldPos(i), way = TileToWorldPos(link) - from, middle = from + way * 0.25f;
            lines.parts.push_back(Format("box 0.05x0.05x{0} f4f0e4 at={1},0.1,{2} turn=0,{3},0", way.Length() / 2, middle.x,
                middle.z, MathUtil::GetHeading360FromVector(way)));    // as far as the border: the other cell draws the rest
        }
    lines.Rebuild();
}

// ---- What the camera sees ----

static MathUtil::Frustum3D GetFrustum(const Camera& camera)
{
    const Object& place = camera.GetObject();
    const Quat rotation = place.GetRotation();
    return {place.GetPosition(), rotation * Vec3{0, 0, 1}, rotation * Vec3{1, 0, 0}, rotation * Vec3{0, 1, 0}, 0,
        std::numeric_limits<float>::max(), camera.fieldOfView, camera.GetAspect()};
}

void HexTileManager::UpdateChunkPanelCulling()
{
    if (!_camera || _tilePanels.empty())
        return;
    const MathUtil::Frustum3D frustum = GetFrustum(*_camera);
    // In tiles. The smaller value matters for a single chunk: on a map of 30 by 20, half is 15 and
    // not 5000.
    const float half = float(std::min(_chunkTiles, std::max(cols(), rows()))) / 2;
    for (int i = 0; i < int(_tilePanels.size()); i++) {
        const Vec3 middle{(float(i % _panelXCnt * _chunkTiles) + half) * _tileSize.Rx2,
            (float(i / _panelXCnt * _chunkTiles) + half) * (_tileSize.s + _tileSize.h), 0};
        // A square's corners are about 1.414 half sides from its middle, so the sphere takes them
        // in, with a tile to spare for the shifted rows. The middle is tested in the world, so the
        // radius needs the world's scale.
        const float radius = (half + 1) * _tileSize.Rx2 * 1.42f * GetObject().GetWorldScale().x;
        const bool isSeen = frustum.HitTest(GetObject().ToWorld(middle), radius, false, false);
        _tilePanels[i]->SetActive(isSeen);
        _land->GetChunk(i)->SetActive(isSeen);
    }
    _hasChunkPanelCullingUpdated = true;
}

std::vector<int> HexTileManager::GetVisibleTiles() const
{
    std::vector<int> tiles;
    if (!_camera)
        return tiles;
    const MathUtil::Frustum3D frustum = GetFrustum(*_camera);
    // The panel's state comes from the last culling and spares the finer test for chunks out of
    // sight.
    for (int i = 0; i < int(_tileObjects.size()); i++)
        if (_tilePanels[GetChunkIdx(i)]->IsActive() && _map->tileAttribs[i].IsSpot()
            && frustum.HitTest(TileToWorldPos(i), 1, false, false))
            tiles.push_back(i);
    return tiles;
}

// ---- Marks ----

void HexTileManager::ShowMovePath(const GWPath& path)
{
    constexpr int dots = 5;    // from one cell to the next
    const auto nodes = path.GetPathNodes();
    _movePathIndicator->parts.clear();
    // The last dot of each step lies on the next cell itself and the start has none: three nodes
    // give ten dots.
    for (size_t i = 1; i < nodes.size(); i++)
        for (int dot = 1; dot <= dots; dot++) {
            const Vec3 at = Lerp(TileToWorldPos(nodes[i - 1]->index), TileToWorldPos(nodes[i]->index), float(dot) / dots);
            _movePathIndicator->parts.push_back(Format("dot 0.12x0.08x0.12 at={0},0.02,{1} f4f0e4", at.x, at.z));
        }
    _movePathIndicator->Rebuild();
    _movePathIndicator->SetActive(nodes.size() > 1);
}

void HexTileManager::HideMovePath() { _movePathIndicator->SetActive(false); }

void HexTileManager::Highlight(int tileIdx)
{
    _highlight->SetActive(tileIdx >= 0);
    if (tileIdx >= 0)
        _highlight->GetObject().SetPosition(TileToWorldPos(tileIdx));
}

void HexTileManager::PlaceMyPositionMarker(int col, int row)
{
    _myPositionMarker->SetActive(true);
    _myPositionMarker->SetPosition(TileToWorldPos(col, row));
}

void HexTileManager::OnFrame()
{
    if (!_highlight || !_highlight->GetObject().IsActive())
        return;
    // Swells and shrinks by 3 percent once per second of game time: at 0.25 s the sine is 1 and
    // the factor 1.03.
    const float size = GetEdge() * (1 + 0.03f * std::sin(float(clocks.game) * MathUtil::TWO_PI));
    _highlight->GetObject().SetLocalScale({size, 1, size});
}
