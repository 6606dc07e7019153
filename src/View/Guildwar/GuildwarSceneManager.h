#pragma once
#include "Ports/IGuildwarScene.h"
#include "View/Guildwar/GuildwarCameraScroll.h"
#include "View/Guildwar/GuildwarDolls.h"
#include "View/Guildwar/HexTileManager.h"
#include "View/SceneManagers/SceneManager.h"

struct GuildwarPlayerDataChange;
struct GuildwarSpotDataChange;
struct GwarDisconnectAlarmInfo;
struct IntPoint2;

struct GuildwarSceneParam : SceneParam {
    int mapId = -1;
    bool isViewMode = false;    // the player watches a war that he can't join
    explicit GuildwarSceneParam(int mapId, bool isViewMode = false) : mapId(mapId), isViewMode(isViewMode) {}
};

// Asks the server for the war, and goes to its map.
void EnterGuildwar(bool isViewMode = false);
// The way home from the map. Whatever the server answers, the player gets there.
void LeaveGuildwar(std::function<void()> onComplete = {});

// Back from a battle for a spot, whatever the server answers.
void ReturnToGuildwar(int mapId, std::function<void()> onArrived = {});

class GuildwarSceneData : public SceneData {
public:
    // How far beyond the map the camera may look, and how far it moves until what it sees is worked out anew.
    float scrollMarginLeft = 0, scrollMarginRight = 200, scrollMarginTop = 200, scrollMarginBottom = 100;
    float bigScrollLengthToDetect = 1;
    int mapIdForOfflineTest = 1;
    FIELDS_ON(GuildwarSceneData, SceneData, scrollMarginLeft, scrollMarginRight, scrollMarginTop, scrollMarginBottom,
        bigScrollLengthToDetect, mapIdForOfflineTest)
};

// The guild war's map: follows the war, the finger and the player's figure.
class GuildwarSceneManager : public SceneManager, public IGuildwarScene {
public:
    static GuildwarSceneManager* Find() { return dynamic_cast<GuildwarSceneManager*>(SceneManager::Instance.Get()); }

    bool isViewMode() const { return _isViewMode; }
    HexTileManager& GetTileMgr() const { return *_tileMgr; }
    void ScrollToTilePos(int x, int y, bool noDelay = false, std::function<void()> onArrived = {});
    void ApplySpotResourceShowMode(bool isShowResource);
    void AddHeroMovePoints(const GWPath& path);    // the figure walks there
    void RefreshOperationMark();

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;
    void OnClick(Object* object) override;
    void OnDragStart(Object* object) override;
    void OnDrag(Object* object, Vec2 delta) override;
    void OnDragEnd(Object*) override { _cameraScroll.OnDragEnd(); }
    bool OnEscapeKey() override;

    void OnGuildwarClosed() override;    // the war is over

private:
    enum class HeroState { Idle, WillMove, Moving };

    void RefreshScene();
    void ShowMap();
    void RequestStatus();
    void OnResumed();
    Vec3 CalcCameraPos(int x, int y) const;
    std::optional<IntPoint2> HitTestHexTile(Vec2 screen) const;
    void OnClickHexTile(int col, int row);
    void UpdateHero();
    void StopWalking();
    void StopStepSound();
    void PlaceHero();

    void OnSpotDataModified(const std::vector<GuildwarSpotDataChange>& changes);
    void OnPlayerDataModified(const GuildwarPlayerDataChange* change);
    void OnConnectivityModified(const std::vector<int>& teams, const GwarDisconnectAlarmInfo* alarm);

    GuildwarCameraScroll _cameraScroll;
    Ref<HexTileManager> _tileMgr;
    std::unique_ptr<GuildwarDollsManager> _dollManager;
    Ref<GuildwarAvatar> _myAvatar;
    Ref<Object> _operationMark;
    bool _isViewMode = false, _gotGuildwarClosedMsg = false, _isShowSpotResource = true;

    HeroState _heroState = HeroState::Idle;
    std::vector<Vec3> _heroMoveQueue;
    int _walkSound = -1;    // of the step that he takes
    FIELDS_ON(GuildwarSceneManager, SceneManager)
};
