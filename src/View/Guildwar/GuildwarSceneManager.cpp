/*
 * Runs the scene of the guild war's map: it draws the map, the armies and the player's figure from
 * the state that the war manager holds, and keeps them in step with it through events. The free
 * functions lead into and out of the scene, each sending its request first and changing the scene
 * from the answer. OnInit makes the dolls and the avatar before RefreshScene draws with them;
 * later status answers run RefreshScene again. Smaller changes redraw only the tiles they touch.
 * Each frame moves the camera and then takes the player's figure along its queue of cells.
 */
#include "View/Guildwar/GuildwarSceneManager.h"

#include "DB/GwarMapInfo.h"
#include "DB/I18N.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Entity/GuildwarChange.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Guildwar/GWPathFinder.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Net/Networks.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/NetBehaviour.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/GmsUi/GmsUiManager.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/UI3DRoot.h"

COMPONENT(GuildwarSceneManager)
COMPONENT(GuildwarSceneData)

static IGuildwarManager& War() { return IGuildwarManager::Get(); }
using StatusUsage = NetGetGuildwarStatus::UsageType;

// ---- Entering and leaving ----

void EnterGuildwar(bool isViewMode)
{
    NetSend(NetGetGuildwarStatus(-1, StatusUsage::GuildwarPlay), [isViewMode](const GetGuildwarStatusResult& result) {
        // An answer without a status names no map to go by, so the id that the war manager holds
        // is used instead.
        const int mapId = result.guildwarStatus ? result.mapId : War().mapId();
        ISceneLoadingManager::Get().LoadScene(SceneNames::Guildwar, std::make_shared<GuildwarSceneParam>(mapId, isViewMode));
    });
}

void LeaveGuildwar(std::function<void()> onComplete)
{
    // Runs onComplete on both ways: after the home scene has loaded, or at once if the player is
    // there already.
    const auto goHome = [onComplete = std::move(onComplete)] {
        if (ISceneLoadingManager::Get().GetCurrSceneId() != SceneId::HomeScene)
            ISceneLoadingManager::Get().LoadScene(SceneNames::Home, {}, ScenePush::None, onComplete);
        else if (onComplete)
            onComplete();
    };
    const auto goHomeAnyway = [goHome](const NetError&) {
        goHome();
        return NetErrorResult::Discard;
    };
    // The lobby's status is asked for only once the exit has been answered. An error in either
    // request goes straight home, so each course of answers ends in one call of goHome.
    NetSend(
        NetExitGuildwar(),
        [=](const DefaultResult&) {
            NetSend(
                NetGetGuildwarStatus(-1, StatusUsage::LobbyUI), [=](const GetGuildwarStatusResult&) { goHome(); }, goHomeAnyway);
        },
        goHomeAnyway);
}

void ReturnToGuildwar(int mapId, std::function<void()> onArrived)
{
    const auto open = [mapId, onArrived = std::move(onArrived)] {
        // The player may have gone home while the answer was on its way; he isn't pulled back to
        // the map then.
        if (ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::HomeScene)
            return;
        const auto param = std::make_shared<GuildwarSceneParam>(mapId);
        // The map's scene is taken back from the stack if it is there, and loaded afresh if not.
        // Both ways get the same parameter and callback.
        if (!ISceneLoadingManager::Get().PopScene(param, onArrived))
            ISceneLoadingManager::Get().LoadScene(SceneNames::Guildwar, param, ScenePush::None, onArrived);
    };
    NetSend(
        NetGetGuildwarStatus(mapId, StatusUsage::GuildwarPlay), [open](const GetGuildwarStatusResult&) { open(); },
        [](const NetError& error) {
            // A request that is sent again may still open the map, so it must not lead home yet.
            if (!IsSentAgain(error) && error.code != ErrorCode::ERROR_GWAR_NOT_OPEN_TIME)    // whose message leads there
                ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
            return NetErrorResult::None;
        });
}

static void SetRecoverMode(NetRecoverMode mode)
{
    if (NetBehaviour* session = Networks::netBehaviours[0]; session && !FrontInfo::_offlineTest())
        session->recoverModeForDisconnect = mode;
}

void GuildwarSceneManager::OnTest()
{
    QvDebug::Log("GuildwarSceneManager.OnTest()");
    const auto* data = dynamic_cast<const GuildwarSceneData*>(_sceneDataBase.Get());
    NetSend(NetGetGuildwarStatus(data ? data->mapIdForOfflineTest : -1, StatusUsage::GuildwarPlay));
}

void GuildwarSceneManager::OnInit()
{
    // A scene started without this parameter keeps the default and is not in view mode.
    if (const auto param = std::dynamic_pointer_cast<GuildwarSceneParam>(_param))
        _isViewMode = param->isViewMode;
    if (!War().gameStatus())    // back from a battle: the map that was closed for it opens anew
        RequestStatus();
    _tileMgr = world::First<HexTileManager>();
    // The rest of OnInit reads the tiles and the map's data without further checks, so both must
    // exist by now, whatever becomes of the request above.
    Require(_tileMgr && War().mapInfo(), "The scene of the guild war has no map");
    _dollManager = std::make_unique<GuildwarDollsManager>(*_tileMgr, *world::Create("Dolls"));
    const Ref<Object> avatar = world::Create("MyAvatar");
    _myAvatar = avatar->Add<GuildwarAvatar>();
    _myAvatar->Init();
    RefreshScene();
    if (GmsUiManager::Instance)
        GmsUiManager::Get().RemoveGuildwarTicker();

    // The handlers use the tiles, the dolls and the avatar, so they are added only after these
    // have been made and drawn. OnClose has to remove the same five, or events would still call
    // into a closed scene.
    LogicEvents::onApplicationResumed.Add<&GuildwarSceneManager::OnResumed>(this);
    LogicEvents::onReconnected.Add<&GuildwarSceneManager::OnResumed>(this);
    LogicEvents::onGuildwarSpotDataModified.Add<&GuildwarSceneManager::OnSpotDataModified>(this);
    LogicEvents::onGuildwarPlayerDataModified.Add<&GuildwarSceneManager::OnPlayerDataModified>(this);
    LogicEvents::onGuildwarSpotConnectivityModified.Add<&GuildwarSceneManager::OnConnectivityModified>(this);
    SetRecoverMode(NetRecoverMode::TryReconnect);
}

void GuildwarSceneManager::OnClose()
{
    SetRecoverMode(NetRecoverMode::None);
    LogicEvents::onApplicationResumed.Remove<&GuildwarSceneManager::OnResumed>(this);
    LogicEvents::onReconnected.Remove<&GuildwarSceneManager::OnResumed>(this);
    LogicEvents::onGuildwarSpotDataModified.Remove<&GuildwarSceneManager::OnSpotDataModified>(this);
    LogicEvents::onGuildwarPlayerDataModified.Remove<&GuildwarSceneManager::OnPlayerDataModified>(this);
    LogicEvents::onGuildwarSpotConnectivityModified.Remove<&GuildwarSceneManager::OnConnectivityModified>(this);
    // This empties the queue, so a step that ends later finds nothing to go on with. It also stops
    // the sound of the step, which would otherwise outlast the scene.
    StopWalking();
    if (!FrontInfo::_offlineTest())
        War().ClearContent();
}

bool GuildwarSceneManager::OnEscapeKey()
{
    LeaveGuildwar();
    return true;
}

void GuildwarSceneManager::OnGuildwarClosed()
{
    // The flag is set with the first call and not taken back, so repeated news of the end opens
    // one message box only.
    if (!std::exchange(_gotGuildwarClosedMsg, true))
        INetScreens::Get().ShowSystemMsgBox({.text = Tr("정복전_종료"), .onClosed = [](bool) { LeaveGuildwar(); }});
}

// ---- The map follows the war ----

void GuildwarSceneManager::OnResumed()
{
    // Coming back to the application and reconnecting both lead here, as changes may have been
    // missed meanwhile. Without player data there is no state to bring up to date.
    if (War().GetPlayerData())
        RequestStatus();
}

void GuildwarSceneManager::RequestStatus()
{
    // A map id of 0 means that none is known and is sent as -1. The answer may come after the
    // scene has gone, so the callback holds a Ref and tests it before anything else.
    NetSend(NetGetGuildwarStatus(War().mapId() ? War().mapId() : -1, StatusUsage::GuildwarPlay),
        [self = Ref<GuildwarSceneManager>(this)](const GetGuildwarStatusResult&) {
            if (!self || !self->_myAvatar || self->GetSceneLoadingState() == SceneLoadingState::WillDestroy)
                return;    // the scene goes, or is still to be drawn for the first time
            self->RefreshScene();
            if (const Ref<UiCtrl> hud = GuiManager::Get().FindUi(UiId::GuildwarMainUi))
                hud->SetNeedRefresh();
        });
}

// The next round may have begun, on another map.
void GuildwarSceneManager::ShowMap()
{
    // The same map keeps its tiles, and RefreshScene only brings them up to date.
    if (_tileMgr->IsMap(*War().mapInfo()))
        return;
    // The popup was opened for cells of the old map, and their coordinates would mean other places
    // on the new one. The dolls, too, are put away before the tiles under them are replaced.
    if (const Ref<UiCtrl> popup = GuiManager::Get().FindUi(UiId::GuildwarSpotCmdUi))
        popup->Close();
    _dollManager->InactiveDolls();
    _tileMgr->RecreateMap(War().mapInfo());
}

void GuildwarSceneManager::RefreshScene()
{
    // This must come first: the tile size and the counts of columns and rows below are those of
    // the map now shown.
    ShowMap();
    const HexTileSize& size = _tileMgr->GetTileSize();
    for (int i = 0; i < _tileMgr->cols() * _tileMgr->rows(); i++) {
        _tileMgr->RefreshTileObj(i);
        _tileMgr->RefreshLand(i);
    }
    static const GuildwarSceneData usual;
    const auto* data = dynamic_cast<const GuildwarSceneData*>(_sceneDataBase.Get());
    // A scene without its own data gets the default margins.
    const GuildwarSceneData& margins = data ? *data : usual;
    // With the default margins, 10 columns and 8 rows, the area runs from (0, -100) to (10a + r +
    // 200, h + 8(h + s) + 200). The single r leaves room for the rows that are set off sideways.
    const GuildwarCameraScroll::Bounds bounds{{-margins.scrollMarginLeft, -margins.scrollMarginBottom},
        {float(_tileMgr->cols()) * size.a + size.r + margins.scrollMarginRight,
            size.h + float(_tileMgr->rows()) * (size.h + size.s) + margins.scrollMarginTop}};
    const IntPoint2 player = War().GetMyPosition();
    // The queue holds places in the world, which may belong to the map before this one. PlaceHero
    // below then puts the figure where the war says it is.
    StopWalking();
    // Runs after a big scroll instead of in each frame, as working out what is in view goes over
    // chunks and dolls. The camera scroll is a member of this scene, so the captured pointer stays
    // good.
    _cameraScroll.Init(_tileMgr->camera(), CalcCameraPos(player.x, player.y), bounds, margins.bigScrollLengthToDetect, [this] {
        _tileMgr->UpdateChunkPanelCulling();
        _dollManager->RefreshAllDolls(true);
    });
    PlaceHero();
    _dollManager->RefreshAllDolls(false);
    RefreshOperationMark();
}

void GuildwarSceneManager::OnSpotDataModified(const std::vector<GuildwarSpotDataChange>& changes)
{
    // Changes outside the shown map are passed over, as their index would hit a wrong tile or
    // none. With 10 columns, the cell (3, 2) is tile 3 + 2 * 10 = 23.
    for (const GuildwarSpotDataChange& change : changes)
        if (change.x >= 0 && change.y >= 0 && change.x < _tileMgr->cols() && change.y < _tileMgr->rows()) {
            const int tileIdx = change.x + change.y * _tileMgr->cols();
            _tileMgr->RefreshTileObj(tileIdx);
            const bool isBeast = GuildwarUtil::IsMonsterSpot(War().GetTileAttrib(change.x, change.y)->spotId);
            // Land is costlier to redraw than a tile's marks, so it is done only if its look
            // depends on the change: the owner gives the colours, and a beast's health decides
            // whether its lair has fallen in.
            if (change.occuTeam || (isBeast && change.hps))
                _tileMgr->RefreshLand(tileIdx);
            if (change.lv || change.building)
                _tileMgr->CreateBuildingEffect(tileIdx);
        }
    // Once for the whole batch, after the tiles, not once for each change.
    _dollManager->RefreshAllDolls(false);
}

void GuildwarSceneManager::OnConnectivityModified(const std::vector<int>& teams, const GwarDisconnectAlarmInfo*)
{
    // Being cut off from the base changes the colour of the ground, so the land of the teams named
    // is drawn again. An empty list ends the loop before its first step.
    for (int i = 0; i < _tileMgr->cols() * _tileMgr->rows() && !teams.empty(); i++)
        if (const auto spot = War().GetSpotStatus(i); spot && std::ranges::count(teams, spot->occuTeam))
            _tileMgr->RefreshLand(i);
}

void GuildwarSceneManager::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        _tileMgr->UpdateSiegeInfos();
}

void GuildwarSceneManager::ApplySpotResourceShowMode(bool isShowResource)
{
    // Nothing is done unless the mode really changes. It starts as true, so a first call with true
    // has no effect.
    if (std::exchange(_isShowSpotResource, isShowResource) != isShowResource)
        _tileMgr->ApplyResourceShowMode(isShowResource);
}

void GuildwarSceneManager::RefreshOperationMark()
{
    const auto status = War().GetGuildwarStatus();
    // A negative x stands for an operation without a target; the mark is then hidden. It is made
    // once, at the first call, and used again afterwards.
    const bool isSet = status && status->operation && status->operation->x >= 0;
    if (!_operationMark)
        _operationMark = _tileMgr->AddOverlay("GUI/Guildwar/GwarOperationMark");
    _operationMark->SetActive(isSet);
    if (isSet)
        _operationMark->SetPosition(_tileMgr->TileToWorldPos(status->operation->x, status->operation->y));
}

// ---- The camera ----

// Where the camera, at its height, looks at a cell.
Vec3 GuildwarSceneManager::CalcCameraPos(int x, int y) const
{
    const Object& camera = _tileMgr->camera()->GetObject();
    const Vec3 cell = _tileMgr->TileToWorldPos(x, y), look = camera.GetRotation() * Vec3{0, 0, 1};
    if (look.y >= 0)    // it never looks there
        return {};
    // Goes back from the cell along the line of sight up to the camera's height. With the camera
    // at height 100, a cell at height 0 and a look of (0, -0.8, 0.6), the factor is -100 / -0.8 =
    // 125, so the camera goes to height 100 and 75 behind the cell in z.
    return cell - look * ((cell.y - camera.GetPosition().y) / look.y);
}

void GuildwarSceneManager::ScrollToTilePos(int x, int y, bool noDelay, std::function<void()> onArrived)
{
    if (noDelay)
        _cameraScroll.SetWorldPos(CalcCameraPos(x, y));
    else
        _cameraScroll.StartScrollToWorldPos(CalcCameraPos(x, y), std::move(onArrived));
}

void GuildwarSceneManager::OnUpdate()
{
    _cameraScroll.Update();
    UpdateHero();
}

// ---- The finger ----

static bool IsMap(const Object* object) { return object && UI3DRoot::Instance && object == &UI3DRoot::Instance->GetObject(); }

void GuildwarSceneManager::OnDragStart(Object* object)
{
    // Only a drag on the root of the 3D view moves the map; one that starts on another object
    // leaves the camera alone.
    if (IsMap(object))
        _cameraScroll.OnDragStart();
}

void GuildwarSceneManager::OnDrag(Object* object, Vec2 delta)
{
    if (IsMap(object))
        _cameraScroll.OnDrag(delta);
}

void GuildwarSceneManager::OnClick(Object* object)
{
    const Touch* touch = UICamera::CurrentTouch();
    const Ref<UiCtrl> hud = GuiManager::Get().GetCurrMainUi();
    // Clicks count only while the war's own main UI is up. The press that closed the spot's popup
    // is told by its time and passed over, or it would open the next popup at once.
    if (!touch || !IsMap(object) || !hud || hud->uiId != UiId::GuildwarMainUi
        || touch->pressTime == GuildwarSpotCmdUiParam::lastPressCloseTime)
        return;
    if (const auto cell = HitTestHexTile(touch->position))
        OnClickHexTile(cell->x, cell->y);
}

std::optional<IntPoint2> GuildwarSceneManager::HitTestHexTile(Vec2 screen) const
{
    const Camera::Ray ray = _tileMgr->camera()->ScreenToRay(screen);
    // A ray that runs level or upwards never meets the ground, and the division below would fail
    // or give a point behind the camera.
    if (ray.direction.y >= 0)
        return std::nullopt;
    // Follows the ray down to height 0. From height 100 with a direction of (0, -0.8, 0.6), the
    // factor is -125, so the point lies 75 further on in z. The tile manager's own space has the
    // map in x and y, hence the two coordinates used next.
    const Vec3 point = _tileMgr->GetObject().ToLocal(ray.origin - ray.direction * (ray.origin.y / ray.direction.y));
    const IntPoint2 cell = _tileMgr->ConvertPixelToHexTileIdx(point.x, point.y);
    const bool isInside = cell.x >= 0 && cell.y >= 0 && cell.x < _tileMgr->cols() && cell.y < _tileMgr->rows();
    return isInside ? std::optional(cell) : std::nullopt;
}

void GuildwarSceneManager::OnClickHexTile(int col, int row)
{
    // A spot id of 0 marks a tile without a spot: there is nothing to show or command.
    if (War().GetTileAttrib(col, row)->spotId == 0)
        return;
    const IntPoint2 player = War().GetMyPosition();
    ScrollToTilePos(col, row);
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(
        GuildwarSpotCmdUiParam{.srcTileX = player.x, .srcTileY = player.y, .destTileX = col, .destTileY = row});
    // The popup may close after the scene has gone, so the callback holds a Ref to the map and not
    // the scene itself.
    if (popup)
        popup->SetResultCb([map = _tileMgr](const UiResult&) {
            if (map)
                map->HideMovePath();
        });
}

// ---- The player's figure ----

void GuildwarSceneManager::PlaceHero()
{
    const IntPoint2 player = War().GetMyPosition();
    _myAvatar->PlaceAt(_tileMgr->TileToWorldPos(player.x, player.y));
    _myAvatar->SetTeam(War().GetMyTeamIdx());
    _tileMgr->PlaceMyPositionMarker(player.x, player.y);
}

// A walk is shown step by step; whoever is thrown out or takes a portal is there at once.
void GuildwarSceneManager::OnPlayerDataModified(const GuildwarPlayerDataChange* change)
{
    if (!change || !change->x || !change->y)
        return;
    // The marker jumps to the goal even for a walk, while the figure still follows on its way.
    _tileMgr->PlaceMyPositionMarker(change->x->now, change->y->now);
    // A move is shown through the points that AddHeroMovePoints queues; placing the figure here
    // would cut the walk short.
    if (change->changePosByMove)
        return;
    StopWalking();
    PlaceHero();
}

void GuildwarSceneManager::AddHeroMovePoints(const GWPath& path)
{
    const auto nodes = path.GetPathNodes();
    // The first node is the cell where the path begins, so a path of four nodes adds three steps.
    // New steps go behind those still waiting, and a path of one node or none adds nothing.
    for (size_t i = 1; i < nodes.size(); i++)
        _heroMoveQueue.push_back(_tileMgr->TileToWorldPos(nodes[i]->index));
}

void GuildwarSceneManager::UpdateHero()
{
    // Called in each frame, but a step begins only if one is waiting and none is under way.
    if (_heroMoveQueue.empty() || _heroState == HeroState::Moving)
        return;
    // Between two steps the state is WillMove, so the running animation is started once for a walk
    // and not again at each cell.
    if (_heroState == HeroState::Idle)
        _myAvatar->SetRunning(true);
    _heroState = HeroState::Moving;
    _walkSound = SoundManager::Get().PlaySoundId("sfx_guildwar_move");
    // The goal stays at the front of the queue until the figure has reached it. An empty queue on
    // arrival means that StopWalking came in between, and the callback then leaves the state
    // alone.
    _myAvatar->WalkTo(_heroMoveQueue.front(), [self = Ref<GuildwarSceneManager>(this)] {
        if (!self || self->_heroMoveQueue.empty())
            return;
        self->_heroMoveQueue.erase(self->_heroMoveQueue.begin());
        if (self->_heroMoveQueue.empty())
            return self->StopWalking();
        // The next OnUpdate sees this state and begins the next step, with a sound of its own.
        self->_heroState = HeroState::WillMove;
        self->StopStepSound();
    });
}

void GuildwarSceneManager::StopWalking()
{
    // This doesn't end a step's tween; whoever goes on using the figure must follow with
    // PlaceHero, whose PlaceAt does.
    _heroMoveQueue.clear();
    _heroState = HeroState::Idle;
    // The scene may be closed before OnInit has made the avatar.
    if (_myAvatar)
        _myAvatar->SetRunning(false);
    StopStepSound();
}

void GuildwarSceneManager::StopStepSound()
{
    // -1 stands for no sound. The id is cleared as it is used, so a second call can't stop the
    // same sound again.
    if (_walkSound != -1)
        SoundManager::Get().StopSound(std::exchange(_walkSound, -1));
}
