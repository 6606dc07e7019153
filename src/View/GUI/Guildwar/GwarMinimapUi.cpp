#include "View/GUI/Guildwar/GwarMinimapUi.h"

#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/LogicEvents.h"
#include "Net/Entity/GuildwarChange.h"
#include "Ports/IGuildwarManager.h"
#include "View/GUI/Controls/Fan.h"
#include "View/Guildwar/GuildwarSceneManager.h"

#include <algorithm>

COMPONENT(HexCells)
COMPONENT(GwarMinimapUi)

static const IGuildwarManager& War() { return IGuildwarManager::Get(); }

// ---- Cells ----

void HexCells::Show(std::vector<Cell> cells, IntPoint2 mapSize)
{
    _cells = std::move(cells);
    _mapSize = mapSize;
    MarkAsChanged();
}

Vec2 HexCells::GetCellSize() const
{
    const Rect rect = GetDrawingRect();
    return {2 * rect.width / float(2 * _mapSize.x + 1), 2 * rect.height / (1.5f * float(_mapSize.y) + 0.5f)};
}

Vec2 HexCells::GetMiddle(IntPoint2 place) const
{
    const Rect rect = GetDrawingRect();
    const Vec2 cell = GetCellSize();
    const float shift = place.y % 2 ? 1 : 0.5f;
    return {rect.x + (float(place.x) + shift) * cell.x, rect.y + (0.5f + 0.75f * float(place.y)) * cell.y};
}

void HexCells::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    static constexpr float corners[] = {1, 1, 1, 1, 1, 1};
    const Vec2 size = GetCellSize() * _cellScale;
    const float alpha = GetDrawColor().a;
    for (const Cell& cell : _cells) {
        const Vec2 middle = GetMiddle(cell.place);
        // A hexagon within an ellipse: its sides are nearer than its corners.
        const float width = size.x / 0.8660254f;
        FillFan(geometry, {middle.x - width / 2, middle.y - size.y / 2, width, size.y}, piece.outer, corners,
            cell.color.WithAlpha(cell.color.a * alpha));
    }
}

// ---- The map ----

void GwarMinimapUi::OnInit()
{
    Listen(LogicEvents::onGuildwarSpotDataModified, [this](const std::vector<GuildwarSpotDataChange>& changes) {
        if (std::ranges::any_of(changes, [](const GuildwarSpotDataChange& change) { return change.occuTeam.has_value(); }))
            SetNeedRefresh();
    });
    Listen(LogicEvents::onGuildwarStatusModified, [this](const GuildwarStatusChange&) { RefreshOperation(); });
    SetNeedRefresh();
}

void GwarMinimapUi::OnClose()
{
    _prevCamPos = {};
    _externalStatus = nullptr;
    _isExternalMode = false;
}

void GwarMinimapUi::SetGuildwarStatusWithExternalMode(std::shared_ptr<GuildwarStatus> status)
{
    _isExternalMode = true;
    _externalStatus = std::move(status);
    for (const Ref<UILineTexture>& line : _frustumLines)
        line->SetActive(false);
    SetNeedRefresh();
}

void GwarMinimapUi::OnRefresh(int)
{
    UpdateMinimapTiles();
    RefreshOperation();
}

std::vector<int> GwarMinimapUi::GetOwners() const
{
    const GwarMapInfo& map = *War().mapInfo();
    std::vector<int> owners(size_t(map.TileCnt()), -1);
    if (_isExternalMode) {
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
    if (!map)
        return;
    const GuildwarSettings& settings = GuildwarSettings::Instance();
    const std::vector<int> owners = GetOwners();
    std::vector<HexCells::Cell> cells;
    for (int i = 0; i < map->TileCnt(); i++) {
        const int team = owners[size_t(i)];
        if (team >= 0 || map->tileAttribs[size_t(i)].IsSpot())
            cells.push_back({{i % map->xTiles, i / map->xTiles},
                (team < 0 ? settings.nonTeamColor : EntryOrFirst(settings.teamColors, team)).minimapTile});
    }
    _overlayTex->Show(std::move(cells), {map->xTiles, map->yTiles});
}

// Each second the fights flare up.
void GwarMinimapUi::OnLazyUpdate(LazyUpdateType type)
{
    const auto map = War().mapInfo();
    if (type != LazyUpdateType::Every1s || !map)
        return;
    std::vector<HexCells::Cell> fights;
    for (int i = 0; i < map->TileCnt(); i++)
        if (const auto spot = War().GetSpotStatus(i); spot && GWHexTile::IsInBattleOrPlundered(*spot))
            fights.push_back({{spot->x, spot->y}, Color::Rgb(0xfff0b0)});
    _hotSpots->Show(std::move(fights), {map->xTiles, map->yTiles});
    _hotSpots->GetObject().GetOrAdd<TweenAlpha>().ResetToBeginning();
}

// ---- Where the guild is to strike ----

void GwarMinimapUi::RefreshOperation()
{
    const auto status = _isExternalMode ? _externalStatus : War().GetGuildwarStatus();
    const auto operation = status ? status->operation : nullptr;
    if (operation && War().mapInfo() && War().mapInfo()->Contains(operation->x, operation->y))
        EnableOperationEffect(operation->x, operation->y);
    else
        DisableOperationEffect();
}

void GwarMinimapUi::EnableOperationEffect(int xTile, int yTile)
{
    const Vec2 middle = _overlayTex->GetMiddle({xTile, yTile});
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
    const Ref<Camera> camera = Camera::Main();
    if (!camera || !HexTileManager::Instance || camera->GetObject().GetPosition() == _prevCamPos)
        return;
    static constexpr Vec2 viewport[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    const HexTileManager& map = *HexTileManager::Instance;
    const Vec2 extent = GetMapExtent(map);
    const Rect screen = camera->GetPixelRect(), rect = _overlayTex->GetDrawingRect();
    _prevCamPos = camera->GetObject().GetPosition();
    std::array<Vec3, 4> corners;
    for (size_t i = 0; i < corners.size(); i++) {
        const Camera::Ray ray =
            camera->ScreenToRay({screen.x + screen.width * viewport[i].x, screen.y + screen.height * viewport[i].y});
        if (ray.direction.y >= 0)
            return;
        const Vec3 hit = map.GetObject().ToLocal(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
        corners[i] = {rect.x + std::clamp(hit.x / extent.x, 0.f, 1.f) * rect.width,
            rect.y + std::clamp(hit.y / extent.y, 0.f, 1.f) * rect.height, 0};
    }
    for (size_t i = 0; i < std::min(corners.size(), _frustumLines.size()); i++)
        _frustumLines[i]->SetLinePoints({corners[i], corners[(i + 1) % corners.size()]});
}

void GwarMinimapUi::OnTouchMinimap()
{
    GuildwarSceneManager* scene = GuildwarSceneManager::Get();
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
    if (cell.x >= 0 && cell.y >= 0 && cell.x < map.cols() && cell.y < map.rows())
        scene->ScrollToTilePos(cell.x, cell.y);
}
