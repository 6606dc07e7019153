/*
 * Turns the war's tiles into a small hexagonal map and translates between tile indices, the
 * widget's rectangle and the ground of the war scene. OnInit builds the filming object before it
 * asks for a refresh, since the refresh fills that object's mesh. Afterwards a change of owner
 * asks for a new refresh, while a change of status only updates the operation mark.
 * HexCells::GetCell is the one layout for tiles, fights and mark, so they land on the same places.
 * The camera's frame is checked on each update, the fights once a second.
 */
#include "View/GUI/Guildwar/GwarMinimapUi.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UICamera.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildwarManager.h"
#include "View/GUI/Controls/Fan.h"
#include "View/Guildwar/GuildwarSceneManager.h"

#include <algorithm>
#include <cmath>

COMPONENT(HexCells)
COMPONENT(GwarMinimapUi)

static const IGuildwarManager& War() { return IGuildwarManager::Get(); }

// ---- Cells ----

static Vec2 GetCenter(const Rect& rect) { return {rect.x + rect.width / 2, rect.y + rect.height / 2}; }

// Replaces the whole list, so an empty one clears what was drawn before.
void HexCells::Show(std::vector<Cell> cells, IntPoint2 mapSize)
{
    _cells = std::move(cells);
    _mapSize = mapSize;
    MarkAsChanged();
}

// Rows overlap by a quarter of a cell's height.
Rect HexCells::GetCell(const Rect& map, IntPoint2 mapSize, IntPoint2 place)
{
    // Odd rows need half a cell more in width, and the last row its full four quarters in height.
    // A map of 10 by 5 tiles on 210 by 160 gets cells 20 wide and 40 high; place {2, 1} then
    // starts at 2.5 * 20 = 50 and 3 * 10 = 30.
    const float width = 2 * map.width / float(2 * mapSize.x + 1), quarter = map.height / (3 * float(mapSize.y) + 1);
    const float shift = place.y % 2 ? 0.5f : 0;
    return {map.x + (float(place.x) + shift) * width, map.y + 3 * quarter * float(place.y), width, 4 * quarter};
}

void HexCells::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    static constexpr float corners[] = {1, 1, 1, 1, 1, 1};
    // The widget's own alpha scales that of each cell, so a fade of the widget fades them all.
    const float alpha = GetDrawColor().a;
    for (const Cell& cell : _cells) {
        // The corners touch the ellipse at top and bottom, so the height stays as it is. The
        // upright sides lie at 0.866 of the half width, so the ellipse must be wider by that
        // factor for them to reach the cell's edge.
        const Rect rect = GetCell(GetDrawingRect(), _mapSize, cell.place);
        // A hexagon within an ellipse: its sides are nearer than its corners.
        const float width = rect.width * _cellScale / 0.8660254f, height = rect.height * _cellScale;
        const Vec2 middle = GetCenter(rect);
        FillFan(geometry, {middle.x - width / 2, middle.y - height / 2, width, height}, piece.outer, corners,
            cell.color.WithAlpha(cell.color.a * alpha));
    }
}

// ---- The map ----

void GwarMinimapUi::OnInit()
{
    // Only a new owner changes a tile's colour; other changes to a spot don't rebuild the mesh.
    Listen(LogicEvents::onGuildwarSpotDataModified, [this](const std::vector<GuildwarSpotDataChange>& changes) {
        if (std::ranges::any_of(changes, [](const GuildwarSpotDataChange& change) { return change.occuTeam.has_value(); }))
            SetNeedRefresh();
    });
    Listen(LogicEvents::onGuildwarStatusModified, [this](const GuildwarStatusChange&) { RefreshOperation(); });
    MakeRenderer();
    SetNeedRefresh();
}

void GwarMinimapUi::OnClose()
{
    // The object is kept across scenes, so it has to be destroyed here.
    world::Destroy(_minimapRenderer);
    _prevCamPos = {};
    _externalStatus = nullptr;
    _isExternalMode = false;
}

// The status may be null: then no tile has an owner and no operation is marked. The flag is kept
// apart from the pointer so that a null status isn't taken for the player's own war. The frame is
// hidden because the camera looks at that own war.
void GwarMinimapUi::SetGuildwarStatusWithExternalMode(std::shared_ptr<GuildwarStatus> status)
{
    _isExternalMode = true;
    _externalStatus = std::move(status);
    for (const Ref<UILineTexture>& line : _frustumLines)
        line->SetActive(false);
    SetNeedRefresh();
}

// The mesh is a square of this size around the filming object, halfway between the camera's near
// plane at 0 and its far plane at 1.
static constexpr float filmedSize = 256, filmedDepth = 0.5f;

// White, standing on a corner, with a narrow gap to its neighbours.
static TextureRef MakeWhiteHex()
{
    constexpr int size = 64;
    constexpr float gap = 0.06f, softness = 2.f / size;
    std::vector<uint8_t> pixels(size * size * 4, 255);
    for (int i = 0; i < size * size; i++) {
        // Distances from the middle, from 0 to 1, so one quarter of the hexagon serves for all
        // four.
        const float x = std::abs((float(i % size) + 0.5f) * 2 / size - 1), y = std::abs((float(i / size) + 0.5f) * 2 / size - 1);
        // The nearer of two edges counts: the upright side at x = 1, and the slope from the top
        // corner (0, 1) to (1, 0.5). It is negative outside.
        const float inside = std::min(1 - x, 1 - x / 2 - y) - gap;
        // The edge is softened over one pixel. Halfway up, column 0 gets alpha 0, column 1 about
        // 20 and column 2 the full 255.
        pixels[size_t(i) * 4 + 3] = uint8_t(std::clamp(inside / softness + 0.5f, 0.f, 1.f) * 255);
    }
    return std::make_shared<Texture>(size, size, std::move(pixels));
}

void GwarMinimapUi::MakeRenderer()
{
    constexpr int targetSize = 256;
    _minimapRenderer = world::Create("MinimapRenderer");
    _minimapRenderer->keepAcrossScenes = true;
    _minimapRenderer->layer = layers::Find("Minimap");
    _minimapRenderer->SetPosition({0, 0, -1000});

    Camera& camera = _minimapRenderer->Add<Camera>();
    camera.isOrthographic = true;
    // Half the height, so with a square target the view runs from -128 to 128, just as the tiles
    // are laid out.
    camera.orthographicSize = filmedSize / 2;
    camera.nearPlane = 0;
    camera.farPlane = 2 * filmedDepth;
    camera.clearMode = ClearMode::Color;
    // Spots without an owner have no quad, so the background must be transparent for them to stay
    // empty.
    camera.background = {0, 0, 0, 0};
    // Sees its own layer only, which keeps the rest of the scene out of the picture.
    camera.layerMask = 1u << _minimapRenderer->layer;
    camera.depth = 100;
    camera.target = std::make_shared<Texture>(targetSize, targetSize);
    // Blending onto transparent black leaves the colours already multiplied by their alpha; the
    // drawing of the texture has to know that.
    camera.target->isPremultiplied = true;
    _overlayTex->SetTexture(camera.target);

    // Made once and shared by all later renderers.
    static const TextureRef whiteHex = MakeWhiteHex();
    const auto material = std::make_shared<Material>(shaders::Find("QV Unlit/Alpha Blended"));
    material->mainTexture = whiteHex;
    _mesh = std::make_shared<Mesh>();
    MeshRenderer& renderer = _minimapRenderer->Add<MeshRenderer>();
    renderer.usesLightProbes = false;
    renderer.SetMaterial(material);
    renderer.SetMesh(_mesh);
}

// A team without a colour makes at() throw. The mesh then keeps its former tiles, and
// RefreshOperation is skipped.
void GwarMinimapUi::OnRefresh(int)
{
    try {
        UpdateMinimapTiles();
        RefreshOperation();
    } catch (const std::exception& failure) {
        QvDebug::Error(std::string("Error Refresh minimap: ") + failure.what());
    }
}

// Needs mapInfo() to be there; UpdateMinimapTiles checks that first. The result has one entry per
// tile, and tiles that no spot covers stay at -1.
std::vector<int> GwarMinimapUi::GetOwners() const
{
    const GwarMapInfo& map = *War().mapInfo();
    std::vector<int> owners(size_t(map.TileCnt()), -1);
    if (_isExternalMode) {
        // This list comes in no fixed tile order, so each spot is put in by its place; null spots
        // and those off the map are passed over.
        const auto spots = _externalStatus ? _externalStatus->spotDataArray : std::vector<std::shared_ptr<GuildwarSpotData>>();
        for (const auto& spot : spots)
            if (spot && map.Contains(spot->x, spot->y))
                owners[size_t(map.GetTileIdx(spot->x, spot->y))] = spot->occuTeam;
        return owners;
    }
    for (size_t i = 0; i < owners.size(); i++)
        if (const auto spot = War().GetSpotStatus(int(i)))
            owners[i] = spot->occuTeam;
    return owners;
}

void GwarMinimapUi::UpdateMinimapTiles()
{
    const auto map = War().mapInfo();
    // A war from outside brings its own status, so only the map is needed for it.
    if (!map || (!_isExternalMode && !War().gameStatus()))
        return;
    const std::vector<int> owners = GetOwners();
    std::vector<MeshVertex> corners;
    for (int i = 0; i < map->TileCnt(); i++) {
        const int team = owners[size_t(i)];
        if (team == -1)
            continue;
        const uint32_t color = PackColor(GuildwarSettings::Get().teamColors.at(size_t(team)).minimapTile);
        // Tiles are numbered row by row: with 10 columns, tile 23 is place {3, 2}.
        const Rect cell = HexCells::GetCell({-filmedSize / 2, -filmedSize / 2, filmedSize, filmedSize},
            {map->xTiles, map->yTiles}, {i % map->xTiles, i / map->xTiles});
        // Each quad shows the whole hexagon texture. Quads of neighbouring rows overlap, but only
        // where the texture's corners are transparent.
        for (const Vec2 uv : {Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}})
            corners.push_back({{cell.x + uv.x * cell.width, cell.y + uv.y * cell.height, filmedDepth}, uv, color});
    }
    // Handed over only when all tiles are done, so a failure in the loop can't leave half a map.
    _mesh->vertices = std::move(corners);
    _mesh->MarkAsChanged();
}

// Each second the fights flare up.
void GwarMinimapUi::OnLazyUpdate(LazyUpdateType type)
{
    const auto map = War().mapInfo();
    if (type != LazyUpdateType::Every1s || !map)
        return;
    std::vector<HexCells::Cell> fights;
    for (int i = 0; i < map->TileCnt(); i++)
        if (const auto spot = War().GetSpotStatus(i); spot && spot->state == GuildwarSpotState::Battle)
            fights.push_back({{spot->x, spot->y}, Color::Rgb(0xfff0b0)});
    _hotSpots->Show(std::move(fights), {map->xTiles, map->yTiles});
    // The same tween is started over each time rather than a new one added.
    _hotSpots->GetObject().GetOrAdd<TweenAlpha>().ResetToBeginning();
}

// ---- Where the guild is to strike ----

void GwarMinimapUi::RefreshOperation()
{
    // A missing status, a missing operation or a place off the map all hide the mark.
    const auto status = _isExternalMode ? _externalStatus : War().GetGuildwarStatus();
    const auto operation = status ? status->operation : nullptr;
    if (operation && War().mapInfo() && War().mapInfo()->Contains(operation->x, operation->y))
        EnableOperationEffect(operation->x, operation->y);
    else
        DisableOperationEffect();
}

// Needs mapInfo() to be there, which RefreshOperation checks before it calls. The cell's middle is
// in the widget's own coordinates and must be turned into world ones for the mark.
void GwarMinimapUi::EnableOperationEffect(int xTile, int yTile)
{
    const GwarMapInfo& map = *War().mapInfo();
    const Vec2 middle = GetCenter(HexCells::GetCell(_overlayTex->GetDrawingRect(), {map.xTiles, map.yTiles}, {xTile, yTile}));
    _operationEffectRoot->SetActive(true);
    _operationEffectRoot->SetPosition(_overlayTex->GetObject().ToWorld({middle.x, middle.y, 0}));
}

// ---- What the camera sees ----

// The map's width and depth, in its own units.
static Vec2 GetMapExtent(const HexTileManager& map)
{
    const HexTileSize& size = map.GetTileSize();
    return {float(map.cols()) * size.a + size.r, size.h + float(map.rows()) * (size.s + size.h)};
}

void GwarMinimapUi::OnUpdate()
{
    if (!_isExternalMode)
        DrawFrustumLayout();
}

// The corners of the screen on the ground. With the horizon in view the frame stays as it was.
void GwarMinimapUi::DrawFrustumLayout()
{
    const Ref<Camera> camera = HexTileManager::Instance ? HexTileManager::Instance->camera() : nullptr;
    if (!camera || camera->GetObject().GetPosition() == _prevCamPos)
        return;
    // In order around the screen, so that neighbours in the array share a side of the frame.
    static constexpr Vec2 viewport[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    const HexTileManager& map = *HexTileManager::Instance;
    const Vec2 extent = GetMapExtent(map);
    const Rect screen = camera->GetPixelRect(), rect = _overlayTex->GetDrawingRect();
    // Noted before the rays are tried: a view with the horizon in it isn't tried again until the
    // camera moves.
    _prevCamPos = camera->GetObject().GetPosition();
    std::array<Vec3, 4> corners;
    for (size_t i = 0; i < corners.size(); i++) {
        const Camera::Ray ray =
            camera->ScreenToRay({screen.x + screen.width * viewport[i].x, screen.y + screen.height * viewport[i].y});
        if (ray.direction.y >= 0)
            return;
        // Follows the ray to height 0. From height 20 with a direction of -0.8 in y the factor is
        // -25, so the hit lies 25 directions further on.
        const Vec3 hit = map.GetObject().ToLocal(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
        // Corners beyond the map's edge are held at the edge of the picture.
        corners[i] = {rect.x + std::clamp(hit.x / extent.x, 0.f, 1.f) * rect.width,
            rect.y + std::clamp(hit.y / extent.y, 0.f, 1.f) * rect.height, 0};
    }
    // Line i runs from corner i to the next, and the last one back to the first.
    for (size_t i = 0; i < std::min(corners.size(), _frustumLines.size()); i++)
        _frustumLines[i]->SetLinePoints({corners[i], corners[(i + 1) % corners.size()]});
}

// The way of DrawFrustumLayout in reverse: the touch becomes a share of the picture, then a length
// on the map, then a tile. A drag comes here as well, so the scene follows the finger.
void GwarMinimapUi::OnTouchMinimap()
{
    GuildwarSceneManager* scene = GuildwarSceneManager::Find();
    const Touch* touch = UICamera::CurrentTouch();
    if (_isExternalMode || !scene || !touch || !touch->camera)
        return;
    const Vec3 world = touch->camera->GetObject().Get<Camera>()->ScreenToWorld({touch->position.x, touch->position.y, 0});
    const Vec3 point = _overlayTex->GetObject().ToLocal(world);
    const Rect rect = _overlayTex->GetDrawingRect();
    const HexTileManager& map = scene->GetTileMgr();
    const Vec2 extent = GetMapExtent(map);
    const IntPoint2 cell =
        map.ConvertPixelToHexTileIdx((point.x - rect.x) / rect.width * extent.x, (point.y - rect.y) / rect.height * extent.y);
    // A touch at the jagged border can fall outside the tiles.
    if (cell.x >= 0 && cell.y >= 0 && cell.x < map.cols() && cell.y < map.rows())
        scene->ScrollToTilePos(cell.x, cell.y);
}
