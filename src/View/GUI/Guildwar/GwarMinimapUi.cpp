#include "View/GUI/Guildwar/GwarMinimapUi.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Net/Entity/Guildwar.h"
#include "Ports/IGuildwarManager.h"
#include "View/GUI/Controls/Fan.h"
#include "View/Guildwar/GuildwarSceneManager.h"

COMPONENT(GwarMinimapUi)

// Again when the camera has moved, and now and then for the war itself.
void GwarMinimapUi::OnUpdateWidget()
{
    constexpr double seconds = 0.5;
    const Vec3 camera = Camera::Main() ? Camera::Main()->GetObject().GetPosition() : Vec3{};
    if (camera == _lastCamera && clocks.unscaled - _lastRefresh < seconds)
        return;
    _lastCamera = camera;
    _lastRefresh = clocks.unscaled;
    MarkAsChanged();
}

float GwarMinimapUi::GetScale() const
{
    const HexTileManager& map = *HexTileManager::Instance;
    const HexTileSize& size = map.GetTileSize();
    const Rect rect = GetDrawingRect();
    return std::min(
        rect.width / (float(map.cols()) * size.Rx2 + size.r), rect.height / (float(map.rows()) * (size.s + size.h) + size.h));
}

void GwarMinimapUi::FillPiece(UIGeometry& geometry, const Piece& piece)
{
    static constexpr float corners[6] = {0.92f, 0.92f, 0.92f, 0.92f, 0.92f, 0.92f};
    if (!HexTileManager::Instance || !HexTileManager::Instance->cols())
        return;
    const HexTileManager& map = *HexTileManager::Instance;
    const GuildwarSettings& settings = GuildwarSettings::Instance();
    const IGuildwarManager& war = IGuildwarManager::Get();
    const IntPoint2 player = war.GetMyPosition();
    const Rect rect = GetDrawingRect();
    const float scale = GetScale(), edge = map.GetTileSize().s * scale;
    for (int i = 0; i < map.cols() * map.rows(); i++) {
        const int col = i % map.cols(), row = i / map.cols();
        const auto spot = war.GetSpotStatus(i);
        if (!spot || !war.GetTileAttrib(col, row)->IsSpot())
            continue;
        Color color = spot->occuTeam < 0 ? settings.nonTeamColor.minimapTile
                                         : EntryOrFirst(settings.teamColors, spot->occuTeam).minimapTile;
        if (col == player.x && row == player.y)
            color = Color::Rgb(0xffffff);
        else if (GWHexTile::IsInBattleOrPlundered(*spot))
            color = Lerp(color, Color::Rgb(0xf3b94d), 0.7f);
        const Vec3 middle = map.GetTilePos(col, row) * scale;
        FillFan(geometry, {rect.x + middle.x - edge, rect.y + middle.y - edge, 2 * edge, 2 * edge}, piece.outer, corners, color);
    }
    FillView(geometry, piece, scale);
}

// The four corners of the screen on the ground. What lies beyond the horizon isn't shown.
void GwarMinimapUi::FillView(UIGeometry& geometry, const Piece& piece, float scale) const
{
    constexpr float width = 2;
    const Ref<Camera> camera = Camera::Main();
    const Rect rect = GetDrawingRect(), screen = camera->GetPixelRect();
    std::array<Vec3, 4> corners;
    static constexpr Vec2 places[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (size_t i = 0; i < corners.size(); i++) {
        const Camera::Ray ray =
            camera->ScreenToRay({screen.x + screen.width * places[i].x, screen.y + screen.height * places[i].y});
        if (ray.direction.y >= 0)
            return;
        const Vec3 ground =
            HexTileManager::Instance->GetObject().ToLocal(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
        corners[i] = {std::clamp(rect.x + ground.x * scale, rect.x, rect.x + rect.width),
            std::clamp(rect.y + ground.y * scale, rect.y, rect.y + rect.height), 0};
    }
    const Vec2 white{piece.inner.x + piece.inner.width / 2, piece.inner.y + piece.inner.height / 2};
    for (size_t i = 0; i < corners.size(); i++) {
        const Vec3 from = corners[i], to = corners[(i + 1) % corners.size()], along = (to - from).Normalized();
        const Vec3 side{-along.y * width / 2, along.x * width / 2, 0};
        geometry.AddQuad({from - side, from + side, to + side, to - side}, {white, white, white, white}, Color::Rgb(0xf4f0e4));
    }
}

void GwarMinimapUi::ScrollToTouch()
{
    GuildwarSceneManager* scene = GuildwarSceneManager::Get();
    const Touch* touch = UICamera::CurrentTouch();
    if (!scene || !touch || !touch->camera)
        return;
    const Vec3 point =
        GetObject().ToLocal(touch->camera->GetObject().Get<Camera>()->ScreenToWorld({touch->position.x, touch->position.y, 0}));
    const Rect rect = GetDrawingRect();
    const HexTileManager& map = scene->GetTileMgr();
    const IntPoint2 cell = map.ConvertPixelToHexTileIdx((point.x - rect.x) / GetScale(), (point.y - rect.y) / GetScale());
    if (cell.x >= 0 && cell.y >= 0 && cell.x < map.cols() && cell.y < map.rows())
        scene->ScrollToTilePos(cell.x, cell.y);
}
