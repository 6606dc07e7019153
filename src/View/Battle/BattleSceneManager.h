#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Tween.h"
#include "Logic/Battle/BattlePorts.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Ports/IGuildwarScene.h"
#include "View/SceneManagers/SceneManager.h"

class BattleEndingProcess;
class Camera;
class CharacterAgent;
class CharacterCirclesRenderer;
class IBattleHud;
class NoMovePlanes;
class RoomCameraProcess;
class SkillActionFocusProcess;
class TacticModeCameraRotator;
enum class NetErrorResult;
struct BattleResultUiParam;
struct ExitGuildwarSpotBattleResult;
struct GuildwarSpotDataChange;
struct BattleSceneParam;
struct CameraPlace;
struct EndWorldRaidResult;
struct ExitArenaResult;
struct ExitLostTowerResult;
struct ExitStageResult;
struct NetError;
struct RoomCameraView;

// What a battle's scene shows to its manager.
class BattleSceneData : public SceneData {};

ENUM(BattleSceneState, int, None, CameraRoomMoving, ShowEnding, ShowResultUi, NoUse)

// A battle on the screen. It enters the battle that the scene's parameter describes, shows who fights there, moves the cameras,
// takes the player's orders, and at the end reports the result and opens its screen.
//
// Each of its duties has a file: BattleSceneLife, Messages, Hiding, Scenario, Cameras, Focus, Touch, Tactics, End and Guildwar.
class BattleSceneManager : public SceneManager, public IBattleScene, public IScenarioView, public IGuildwarScene {
public:
    using State = BattleSceneState;

    // None in other scenes. It lives on after its battle, until the next scene.
    static BattleSceneManager* Find() { return dynamic_cast<BattleSceneManager*>(SceneManager::Instance.Get()); }

    BattleSceneManager();
    ~BattleSceneManager() override;

    // ---- For the HUD, the overlays and the result screens ----

    State GetState() const { return _state; }
    const std::shared_ptr<BattleContext>& GetBattleCtx() const;
    bool IsDemoBattle() const;
    void EndUse();    // the result screen closes: the battle goes, the scene is only a picture now

    bool _endBattleRequestHasSent = false;
    bool _dontSendEndBattleRequest = false;                     // whoever cancels the battle leads out of it himself
    NetErrorResult OnEndRequestError(const NetError& error);    // whatever comes of it, the player gets out
    static std::vector<int64_t> GetPartyHeroNos();              // by place, 0: empty

    using Agents = std::vector<Ref<CharacterAgent>>;
    const Agents& GetCharAgents() const { return _charAgents; }    // on the field, in the order in which they came
    CharacterAgent* GetSelectedAgent() const { return _selectedAgent.Get(); }
    void SetSelectedAgent(CharacterAgent* agent, bool showSelectionImpact);

    bool IsTacticalPaused() const { return _tacticalPaused; }
    void SetTacticalPaused(bool paused);    // after the HUD has paused or resumed the time
    void ResetTacticalOperation();
    static inline float _tacticModeSelCharFlashingTime = 0;

    void ShowHideUI(bool show, BattleUiHideReasons reason);    // shown while no reason to hide it is left
    bool IsBattleUiShowing() const { return _uiHideReasons == BattleUiHideReasons{}; }

    static const RoomCameraView* GetCurrViewMode() { return _roomCamView; }    // none before the first battle
    static std::string_view GetViewModeSpriteName();
    static bool IsVisibleFrom(const CharacterAgent& agent, const Camera& camera);    // by his place; others may hide him
    bool IsSkillActionCameraTargetActor(int actorId) const;
    bool IsSkillFocusPlaying() const { return _skillFocusProcess != nullptr; }
    bool IsActionZoomActivated() const;    // the camera is close to somebody who casts

    void OnClickSkipButtonClickCb();    // of the demo battle

    // ---- For the tutorials, which touch for the player ----

    void HandleClickActorWithTutorialSystem(Object* object) { OnClick(object); }
    void HandleLongTouchStartWithTutorialSystem(Object* object, std::function<void()> onLongTouch);

    // ---- For the rings below the fighters ----

    struct Dragging {
        bool isStarted = false;    // from a hero
        bool isGoalValid = false;
        Vec3 goalPos;
        Ref<CharacterAgent> goalAgent;    // takes the place of the position
        TeamType expectedTeam{};          // whom the hero's skill is for
    };
    const Dragging& GetDragging() const { return _dragging; }
    CharacterAgent* GetPressingEnemyAgent() const { return _pressingEnemyAgent.Get(); }

    // ---- The scene's life ----

    void OnInit() override;
    void OnInitSceneMainUi() override;
    void OnUpdateLoading(float& loadingProgress) override;
    void OnUpdate() override;
    void OnFixedStep() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;
    void OnDestroyed() override;
    void OnTest() override;    // the first stage
    bool OnEscapeKey() override;
    bool CanButtonClick(UiCtrl& ui, UISmartButton& button) override;
    bool WantTimePause() const override;
    bool IsPlayingEnding() const override;    // until the result shows
    void OnGameMsg(const GameMsg& msg) override;

    void OnPress(Object* object, bool pressed) override;
    void OnClick(Object* object) override;
    void OnDragStart(Object* object) override;
    void OnDrag(Object* object, Vec2 delta) override;
    void OnDragEnd(Object* object) override;

    // ---- The battle's own questions ----

    bool MovesRoomCamera() const override { return true; }
    bool StartSkillFocus(const SkillFocus& focus) override;
    void StopSkillFocus(IActor& caster) override;
    void ShakeCamera(const FxEntry& shake, float delay) override;
    void HideMainUi() override { ShowHideUI(false, BattleUiHideReasons::ByTriggerSystem); }
    void HideSkipButton() override;
    void ShowActorTalking(IActor& actor) override;
    void ShowInstantError(const std::string& message, float seconds) override;
    void SetParticleSpeed(float speed) override;
    int GetFrame() const override;
    void PauseTime() override;
    void AllowDoubleSpeed(bool isAllowed) override;
    void SetHeld(bool isHeld) override;
    int64_t GetStartTime() const override { return _startTime; }
    std::string GetBundleVersion() const override;

    void LeaveAfterGuildwarSyncProblem() override { OnGuildwarSyncProblem(); }

    // ---- A fight for a spot of the guild war ----

    void OnGuildwarClosed() override;
    void OnGuildwarChange(const GuildwarStatusChange& change) override { TakeGuildwarChange(change, true); }
    void OnGuildwarSyncProblem() override;
    bool HasGuildwarEndedBattle() const override { return _hasGuildwarEndedBattle; }

    // ---- What its scenario shows ----

    bool HasBattleScene() const override { return true; }
    std::string GetPlayerName() const override;
    void StartDialog(const ScenarioTalk& talk, std::function<void()> onEnd) override;
    void TerminateDialog(bool keepDialogUiActivated) override;
    void ShowActorBalloon(IActor& actor, const std::string& text, const std::string& soundId, float seconds) override;
    void ShowPopupMessage(int x, int y, const std::string& sfxId, const std::string& text) override;
    void ShowScreenText(const std::string& name, int x, int y, const std::string& sfxId, const std::string& text) override;
    void FadeScreen(std::optional<Color> color, float alpha, float seconds, std::function<void()> onEnd) override;
    void LoadSfx(const ScenarioSfx& sfx) override;
    void SetCameraView(const std::string& viewName) override;
    void ShowHideUI(bool show) override { ShowHideUI(show, BattleUiHideReasons::ByTriggerSystem); }
    void ShowMeshPart(IActor& actor, const std::string& meshName, bool show) override;
    void PlaySoundId(const std::string& soundId, float volume, float pitch) override;

private:
    enum class LongTouchState { None, WaitTime, Triggered, SupressClickHandle };
    enum class LongTouchReason { None, GroupMove, FocusedAttack };

    // Life
    void OpenDoors();
    void CloseDoors();
    void MakeStage();
    void ApplyScenarioOverride(BattleContext& ctx) const;
    void CompleteContext(BattleContext& ctx) const;
    void ReleaseBattle();
    static void ApplyBattleOption();
    static void PreloadSfx(bool isGuildwar);
    void OfferSkip();
    void ChangeState(State newState);
    void FlashNoMovePlanes();
    void SelectFirstHero();
    void LeadToBattleQuit();
    void SetForceFrameDown(bool isDown);
    void OnApplicationPaused();
    void OnApplicationResumed();
    static IBattleHud& GetHud();    // answers nothing unless it is the current main screen

    // Hiding
    void ApplyUiVisibility();

    // Messages
    void ShowActor(IActor& actor, bool preCreate);
    void HideActor(IActor& actor, bool forceDestroy);
    void ForgetActor(IActor& actor);    // who is dead or gone
    void FinishBattle(const BattleContext& result, TS::EndScenarioPostOp postOp);
    void BeginMoveRoom(int roundIdx, bool skipCameraMove);
    void OnItemDropped(IActor& actor, const FieldDropBoxInfo& box, int totalCnt);

    // Cameras
    void RestCameraAt(const CameraPlace& place);
    void StepRoomCamera();
    void UpdateCameraMove();
    void ApplyViewModeToCamera(const RoomCameraView& view, std::function<void()> onTweenComplete = {});
    Vec3 CalcZoomOutAmountForPullshot();

    // Focus
    void UpdateSkillFocus();
    void DropSkillFocus();    // at once
    void TryCastGuardianSkill();

    // Touch
    bool IsFighting() const;
    virtual bool CanSteer() const;
    void ExplainView() const;
    void TakeFinger();
    void StartPress(const Object& object);
    void EndPress();
    void HandleLongTouch();
    void EndLongTouch();
    void OrderAttack(CharacterAgent& enemy);
    void GiveAttackOrder(IActor& target);
    void OrderMove();
    void DropOnAgent(CharacterAgent& goal);
    CharacterAgent* FindNearDragActor(Vec3 position) const;

    // Tactics
    void EnterTacticalPause();
    void LeaveTacticalPause();
    void PutFightersInFront(bool isInFront);
    void UpdateForTacticalPaused();
    void SetGroupMoveGoal();
    void SetGroupAttackTarget();

    // End
    void StartEnding();
    void CloseWhatCoversHud();
    void SendBattleEndRequest();
    template<class Command, class Reply> void SendEnd(Command command, void (BattleSceneManager::*showResult)(Reply));
    void ShowArenaResult(std::shared_ptr<ExitArenaResult> reply);
    void ShowLostTowerResult(std::shared_ptr<ExitLostTowerResult> reply);
    void ShowRaidResult(std::shared_ptr<EndWorldRaidResult> reply);
    void ShowSpotResult(std::shared_ptr<ExitGuildwarSpotBattleResult> reply);
    void ShowGuildwarResult(VictoryType victory, std::shared_ptr<ExitGuildwarSpotBattleResult> reply);
    void OnGuildwarStatusModified(const GuildwarStatusChange& change) { TakeGuildwarChange(change, false); }
    void TakeGuildwarChange(const GuildwarStatusChange& change, bool isPush);
    void OnSpotChange(const GuildwarSpotDataChange& spot, const GuildwarStatusChange& change, bool isPush);
    void CancelSpotBattle();
    void OnBattleEnded(bool isStage, std::function<void()> showResult);
    void ShowStageResult(std::shared_ptr<ExitStageResult> reply);
    void ShowResult(BattleResultUiParam param);
    void Leave();

    State _state = State::None;
    float _stateTime = 0;
    std::shared_ptr<BattleSceneParam> _sceneParam;
    int64_t _startTime = 0, _timeOnPaused = 0;    // the server's, in ms
    double _lastBattleSignalTime = 0;
    bool _isForceFrameDown = false;
    BattleUiHideReasons _uiHideReasons{};
    bool _isEndRequestLost = false;    // the player gets out once he has read why
    bool _hasGuildwarEndedBattle = false, _gotGuildwarClosedMsg = false;

    Ref<Object> _characterRootGo, _characterPoolGo;    // of those on the field, and of those made ahead
    Agents _charAgents;
    Ref<CharacterCirclesRenderer> _circlesRenderer;
    std::unique_ptr<BattleEndingProcess> _endingProcess;

    static inline const RoomCameraView* _roomCamView = nullptr;
    Vec3 _roomCamOrigPos;    // where the camera rests in this room
    Quat _roomCamOrigRot;
    float _roomCamOrigNearClip = 0;
    std::unique_ptr<RoomCameraProcess> _roomCameraProcess;
    tweens::Id _camViewTween = 0;
    float _currCamRailPos = 0;

    std::unique_ptr<SkillActionFocusProcess> _skillFocusProcess;
    double _skillFocusProcessStopTime = -1;

    Ref<CharacterAgent> _selectedAgent, _pressingEnemyAgent;
    LongTouchState _longTouchState{};
    LongTouchReason _longTouchReason{};
    std::function<void()> _longTouchCallback;
    Vec3 _pressingPos;
    double _pressTime = 0;
    int _pressingFinger = 0;
    Dragging _dragging;
    Vec2 _fingerPos;    // the last one, in pixels
    static constexpr float noMoveTimerMax = 0.3f;
    float _drawNoMoveTimer = 0;
    Ref<NoMovePlanes> _noMovePlanes;

    bool _tacticalPaused = false;
    std::unique_ptr<TacticModeCameraRotator> _tacticCamRot;
};

// Tries skills without a battle. Touches act there in every view.
class SkillTestSceneManager : public BattleSceneManager {
    bool CanSteer() const override;
};
