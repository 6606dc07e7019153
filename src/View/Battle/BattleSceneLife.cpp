/*
 * Runs the battle scene from its opening to its end: it completes the battle's context, connects
 * the scene to the battle logic, drives the frame's work and tears everything down. OnInit sets
 * the ports before it creates the battle, and OnUpdateLoading lets the time run once the first
 * step is done. From then on OnUpdate leads the scene and has to reckon with a battle that
 * vanishes between two calls. OnClose undoes what OnInit registered; OnDestroyed covers the case
 * where OnClose never ran.
 */
#include "DB/CharLevelDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/StageDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Bloom.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Window/Window.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleSetup.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Common/Layers.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/GameLogic.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Option/DevOption.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/Networks.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IDashboard.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISkipButton.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/NetBehaviour.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleInputUtil.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/CharacterCirclesRenderer.h"
#include "View/Battle/IBattleDialog.h"
#include "View/Battle/IBattleHud.h"
#include "View/Battle/NoMovePlanes.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionCameraController.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Camera/CameraController.h"
#include "View/Effect/BattleSfx.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxPool.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Model/CharacterAgent.h"
#include "View/Sound/BattleSound.h"

COMPONENT(BattleSceneData)
COMPONENT(BattleSceneManager)
COMPONENT(SkillTestSceneManager)

BattleSceneManager::BattleSceneManager() = default;
// Defined here, where the process types are complete, because the std::unique_ptr members must be
// able to delete them.
BattleSceneManager::~BattleSceneManager() = default;

// Needs _sceneParam, which OnInit sets; code that may run earlier has to check that first, as
// IsDemoBattle does.
const std::shared_ptr<BattleContext>& BattleSceneManager::GetBattleCtx() const { return _sceneParam->battleCtx; }
bool BattleSceneManager::IsDemoBattle() const { return _sceneParam && _sceneParam->battleCtx->isDemoBattle; }

IBattleHud& BattleSceneManager::GetHud()
{
    // Takes the calls while another screen, or none, is the main UI, so callers need no null
    // check.
    static IBattleHud none;
    auto* hud = GuiManager::Instance ? dynamic_cast<IBattleHud*>(GuiManager::Get().GetCurrMainUi().Get()) : nullptr;
    return hud ? *hud : none;
}

// ---- The start ----

static std::string_view ChooseBgm(const BattleContext& ctx)
{
    if (ctx.isDemoBattle)
        return "bgm_DemoBattle";
    const StageDef* stage = ctx.stageId == StageId::Invalid ? nullptr : StageDB::Get().FindDef(ctx.stageId);
    if (!stage)
        return "bgm_Dungeon";
    // A guild war stage without its context falls through to the last line and gets "bgm_Dungeon".
    // With a context, an unknown spot counts as an ordinary one and gets "bgm_Gwar".
    if (stage->type == StageType::Guildwar && ctx.guildwarCtx) {
        const GuildwarSpotDef* spot = GuildwarSpotDB::Get().FindDef(ctx.guildwarCtx->spotId);
        return spot && spot->category == GwarSpotCategory::Monster ? "bgm_Raid" : "bgm_Gwar";
    }
    if (stage->type == StageType::Boss || stage->type == StageType::GuildRaid)
        return "bgm_Raid";
    return stage->type == StageType::Arena ? "bgm_Battle" : "bgm_Dungeon";
}

void BattleSceneManager::OnTest()
{
    _param = std::make_shared<BattleSceneParam>(std::make_shared<BattleContext>(IWorldManager::InitialTutorialStageId));
}

void BattleSceneManager::OnInit()
{
    // A missing parameter or one of another type is replaced by an empty context, so _sceneParam
    // is not null from here on.
    _sceneParam = std::dynamic_pointer_cast<BattleSceneParam>(_param);
    if (!_sceneParam)
        _sceneParam = std::make_shared<BattleSceneParam>(std::make_shared<BattleContext>());
    MakeStage();
    BattleContext& ctx = *_sceneParam->battleCtx;
    // The order matters: the override may replace the stage id that CompleteContext looks up, and
    // the ports have to be set before the battle is created.
    loop::Guard("entering a battle", [&] {
        ApplyScenarioOverride(ctx);
        CompleteContext(ctx);
        OpenDoors();
        IDashboard::Get().SetBattleTimer(_startTime);
        GameLogic::Get().CreateBattle(_sceneParam->battleCtx);
    });

    window::KeepScreenOn(true);
    ApplyBattleOption();
    if (const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController()) {
        // Read before the fight moves the camera, since dialogs get this place as the one to go
        // by.
        _roomCamOrigPos = controller->GetObject().GetPosition();
        _roomCamOrigRot = controller->GetObject().GetRotation();
        _roomCamOrigNearClip = IMainFrame::Get().GetWorldCamera()->nearPlane;
        // This static callback holds a bare pointer to the scene, so CloseDoors has to clear it.
        CameraController::calcZoomOutAmountForPullshot = [this] { return CalcZoomOutAmountForPullshot(); };
    }
    PreloadSfx(ctx.guildwarCtx != nullptr);
    SoundManager::Get().PlayBgm(ChooseBgm(ctx));

    // OnClose must remove each of these again, or the events would call a scene that is gone.
    // ApplyBattleOption is registered without an object because it uses none.
    LogicEvents::onGameOptionModified.Add<&BattleSceneManager::ApplyBattleOption>();
    LogicEvents::onItemDropped.Add<&BattleSceneManager::OnItemDropped>(this);
    LogicEvents::onApplicationPaused.Add<&BattleSceneManager::OnApplicationPaused>(this);
    LogicEvents::onApplicationResumed.Add<&BattleSceneManager::OnApplicationResumed>(this);
    LogicEvents::onGuildwarStatusModified.Add<&BattleSceneManager::OnGuildwarStatusModified>(this);

    // Guild war and raid battles try to reconnect, except in the offline test. WantTimePause stops
    // the time under this mode alone.
    if (NetBehaviour* session = Networks::netBehaviours[0])
        session->recoverModeForDisconnect =
            !FrontInfo::_offlineTest() && (ctx.guildwarCtx || ctx.raidCtx) ? NetRecoverMode::TryReconnect : NetRecoverMode::None;
    BattleStreakStatus::OnBattleEntered(ctx.stageId);
    if (DeviceConfig::instance().useBloomEffect)
        for (const Ref<Bloom>& bloom : world::All<Bloom>())
            bloom->SetEnabled(true);
}

void BattleSceneManager::MakeStage()
{
    // Each pair carries the address of a member, so the loop fills the fields themselves.
    for (const auto& [root, name] : {std::pair{&_characterRootGo, "Characters"}, {&_characterPoolGo, "CharactersPool"}}) {
        *root = world::Create(name);
        (*root)->layer = Layers::Characters;
    }
    const Ref<Object> circles = QvUtil::AddChild(Ref<Object>(GetObject()), "CharCircleRenderer");
    _circlesRenderer = circles->Add<CharacterCirclesRenderer>();
    circles->SetLayerDeep(Layers::TransparentFX);
    _noMovePlanes = world::Create("NoMovePlanes")->Add<NoMovePlanes>();
    if (const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera())
        camera->GetObject().Add<SkillActionCameraController>();
}

// A developer may play another scenario in this scene: that of a stage, or a file.
void BattleSceneManager::ApplyScenarioOverride(BattleContext& ctx) const
{
    const auto& overrides = DeveloperConfig::Get().sfo;
    const auto found = std::ranges::find(overrides.list, sceneName, &DeveloperConfig::FilePair::first);
    if (!overrides.enabled || found == overrides.list.end() || found->second.empty())
        return;
    // A number is taken as a stage id, anything else as a scenario: "1203" replaces the stage,
    // "intro_test" goes into forceScenario.
    const auto stageId = ParseInt(found->second);
    if (!stageId) {
        ctx.forceScenario = found->second;
        return;
    }
    Require(StageDB::Get().FindDef(*stageId), "DeveloperTool '시나리오 파일 대체 기능'에 잘못된 stageId가 지정되었습니다:{0}",
        *stageId);
    ctx.stageId = StageId(*stageId);
}

void BattleSceneManager::CompleteContext(BattleContext& ctx) const
{
    const std::shared_ptr<Stage> stage = ctx.stageId == StageId::Invalid ? nullptr : IWorldManager::Get().GetStage(ctx.stageId);
    // Cut scenes are allowed on a stage that has not been cleared yet, or when there is no stage
    // at all.
    ctx.permitCutScene = !stage || stage->clearCount == 0;
    // A copy, so that it still shows the state before the battle when the live stage changes.
    ctx.oldStageStatus = stage ? std::make_shared<const Stage>(*stage) : nullptr;
    ctx.allyParty = std::make_shared<const Party>(IPartyManager::Get().GetCurrParty());
    ctx.heroExp.clear();
    // An empty slot has the number 0 and is passed over, as is a hero that cannot be found. For
    // the others the experience before the fight is noted.
    for (const int64_t charNo : ctx.allyParty->charNos)
        if (const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr)
            ctx.heroExp[charNo] = CharLevelDB::Get().CalcEverGained({hero->lv, hero->exp});
    ctx.buildingBuff = IPlayerManager::Get().GetBuildingBuff();
    // Here and below, |= can turn a flag on but never off, so what the creator of the context has
    // set stays.
    ctx.isForLooting |= LootingProgressStatus::_ctx.has_value();
    ctx.isDemoBattle |= DeveloperConfig::Get().misc.forceDemoBattle == 1;
}

// The first fight waits for the effect "BattleStart". Its length is counted in steps, so that the fight begins in the same step at
// every frame rate.
class BattleSceneSfx : public BattleSfx {
public:
    using BattleSfx::Play;
    // Returns a token that stands for the effect's running time. The effect itself comes from the
    // pool and is not tied to it; Step destroys the token when the time is up.
    SfxRef Play(const std::string& sfxId, Vec3 position) override
    {
        if (sfxId != "BattleStart")
            return BattleSfx::Play(sfxId, position);
        SfxPoolManager::Get().AcquireObj(sfxId);    // on the screen, not on the field
        _stepsLeft = greetingSteps;
        _greeting = std::make_unique<Tracked>();
        return _greeting.get();
    }
    void Step()
    {
        // Counts down before it compares: from 24, the 24th call reaches 0 and releases the token.
        if (_greeting && --_stepsLeft <= 0)
            _greeting = nullptr;
    }

private:
    static constexpr int greetingSteps = 24;
    int _stepsLeft = 0;
    std::unique_ptr<Tracked> _greeting;
};
// Static because the ports keep its address, and OnFixedStep needs the same object to count the
// steps.
static BattleSceneSfx battleSfx;

void BattleSceneManager::OpenDoors()
{
    static BattleSound sound;
    _startTime = ClockManager::serverTime();
    BattleSetup::ports.scene = this;
    BattleSetup::ports.scenarioView = this;
    BattleSetup::ports.sfx = &battleSfx;
    BattleSetup::ports.sound = &sound;
}

void BattleSceneManager::CloseDoors()
{
    // A fresh BattlePorts supplies the values that the ports have when no scene is connected.
    const BattlePorts none;
    // Ports that another scene has taken over in the meantime must stay as they are. The check
    // also ends a second call early, when OnDestroyed follows OnClose.
    if (BattleSetup::ports.scene != this)
        return;
    BattleSetup::ports.scene = none.scene;
    BattleSetup::ports.scenarioView = none.scenarioView;
    BattleSetup::ports.sfx = none.sfx;
    BattleSetup::ports.sound = none.sound;
    CameraController::calcZoomOutAmountForPullshot = nullptr;
}

void BattleSceneManager::PreloadSfx(bool isGuildwar)
{
    static constexpr std::pair<const char*, int> counts[] = {{"CCFontMove", 10}, {"BuffFontMove", 5}, {"DmgFontMove", 20},
        {"ImmuneFontMove", 5}, {"CritDmgFontMove", 4}, {"HealFontMove", 10}, {"ComboDmgFontMove", 2}, {"JudgeTextFontMove", 10},
        {"JudgeTextFontMove_Crit", 10}, {"JudgeTextFontMove_Miss", 10}, {"Spawn", 8}, {"Spawn_Enemy", 8}, {"BattleStart", 1},
        {"ClickPoint", 1}, {"ItemDrop0", 1}, {"ItemDrop1", 1}, {"ItemDrop2", 1}, {"sfx_Revive", 1}, {"sfx_ReviveHP", 1}};
    for (const auto& [sfxId, count] : counts)
        SfxPoolManager::Get().Preload(sfxId, count);
    if (isGuildwar)
        for (const char* sfxId : {"GuildWarSKill_L", "GuildWarSKill_R"})
            SfxPoolManager::Get().Preload(sfxId, 4);
}

void BattleSceneManager::ApplyBattleOption()
{
    // ShowHideUI calls this too, to bring back the chosen speed after it has forced the normal
    // one.
    if (BattleOption::Get().highSpeed)
        TimeSystem::Get().SetBattleSpeedHigh();
    else
        TimeSystem::Get().SetBattleSpeedNormal();
}

// The battle has stopped the time at its first step. A frame later everything is seen.
void BattleSceneManager::OnUpdateLoading(float& loadingProgress)
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    int frameNo = 0;
    // With no battle there is nothing to wait for; loading ends and OnUpdate can lead back to the
    // home scene.
    if (!battle) {
        // IsFirstUpdateCalled also fills in the frame of the first step. If that was frame 100 and
        // waitFrameCntToStartBattle is 1, the time resumes from frame 101 on. The check of
        // loadingProgress keeps Resume from being called again afterwards.
        loadingProgress = 1;
    } else if (loadingProgress < 1 && battle->IsFirstUpdateCalled(frameNo)
        && int(clocks.frame) >= frameNo + DevOption::waitFrameCntToStartBattle) {
        TimeSystem::Get().Resume();
        loadingProgress = 1;
    }
}

void BattleSceneManager::OnInitSceneMainUi()
{
    // The HUD exists only now, so it has to catch up with the view mode and with any reasons to
    // hide that were set before.
    GetHud().OnCameraViewModeChanged();
    ApplyUiVisibility();
    if (IsDemoBattle())
        OfferSkip();
}

void BattleSceneManager::OfferSkip()
{
    ISkipButton::Get().Show([this] { OnClickSkipButtonClickCb(); });
}

// ---- Every frame ----

void BattleSceneManager::OnFixedStep()
{
    StepRoomCamera();
    battleSfx.Step();
}

void BattleSceneManager::OnUpdate()
{
    // Without a battle there is nothing to do here.
    if (!IBattleSimulator_::Instance && _state != State::NoUse) {
        // While another scene is loading, the state is kept and this is tried again in the next
        // frame. Once the home scene is requested, NoUse prevents a second request.
        if (!ISceneLoadingManager::Get().IsLoading()) {
            _state = State::NoUse;
            ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
        }
        return;
    }
    // Waits until the player has closed any popup. The flag is cleared before Leave, so that one
    // lost request leads to one departure.
    if (_isEndRequestLost && !GuiManager::Get().IsPopUpUiActivate() && !ISceneLoadingManager::Get().IsLoading()) {
        _isEndRequestLost = false;
        return Leave();
    }
    _stateTime += clocks.gameDelta;
    if (_endingProcess)
        _endingProcess->Update();
    // The first check lets a scene in NoUse pass without a battle, and the ending process may have
    // released it just now. The calls below need one.
    if (!IBattleSimulator_::Instance)
        return;
    UpdateCameraMove();
    HandleLongTouch();
    FlashNoMovePlanes();
    if (!_selectedAgent)
        SelectFirstHero();
    UpdateSkillFocus();
    // A guardian's skill reserved during the tactical pause stays reserved and is cast once the
    // pause is over.
    if (_tacticalPaused)
        UpdateForTacticalPaused();
    else if (IBattleSimulator_::Get().GetState() == BattleState::Combat
        && IBattleSimulator_::Get().IsGuardianSkillReserved(TeamType::Ally))
        TryCastGuardianSkill();
}

void BattleSceneManager::FlashNoMovePlanes()
{
    const BattleVisualSettings& looks = BattleVisualSettings::Get();
    // An invalid goal keeps the timer full as long as the finger points at the world; after that
    // the planes fade out.
    if (_dragging.isStarted && !_dragging.isGoalValid && BattleInputUtil::RaycastToWorld(_fingerPos))
        _drawNoMoveTimer = noMoveTimerMax;
    if (_drawNoMoveTimer > 0) {
        // With half of noMoveTimerMax left, the planes get half of noMovePlaneAlpha. Stopping at
        // exactly 0 makes the last pass write an alpha of 0, so no faint rest remains.
        _drawNoMoveTimer = std::max(0.0f, _drawNoMoveTimer - clocks.gameDelta);
        _noMovePlanes->SetNoMoveAlpha(_drawNoMoveTimer / noMoveTimerMax * looks.noMovePlaneAlpha);
    }
    // Comes after the fading, so the pulse wins during a tactical pause. It uses the unscaled
    // clock and repeats every second: at 0.25 s the pulse is 1, at 0.75 s it is 0. The alpha thus
    // swings between noMovePlaneAlphaMin and that value plus noMovePlaneAlpha.
    if (_tacticalPaused) {
        const float pulse = std::sin(float(std::fmod(clocks.unscaled, 1)) * MathUtil::TWO_PI) * 0.5f + 0.5f;
        _noMovePlanes->SetNoMoveAlpha(pulse * looks.noMovePlaneAlpha + looks.noMovePlaneAlphaMin);
    }
}

void BattleSceneManager::SelectFirstHero()
{
    // If no ally qualifies, nothing is selected and OnUpdate asks again in the next frame.
    for (const IActor* ally : IBattleSimulator_::Get().GetAllIActorsForTeam(TeamType::Ally))
        if (MathUtil::InRange(ally->GetSlotIdx(), 0, 3) && ally->IsAlive() && ally->CanTargetBy(TeamType::Ally))
            return SetSelectedAgent(dynamic_cast<CharacterAgent*>(ally->GetProxy()), false);
}

// ---- When nobody plays ----

void BattleSceneManager::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every10s)
        return;
    constexpr float keepScreenTime = 30, idleTime = 60;    // seconds
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // OnInit forced the screen to stay on; half a minute after the battle has finished, the
    // player's own setting counts again.
    if (battle && battle->GetState() == BattleState::BattleFinished2 && battle->GetStateTime() > keepScreenTime)
        window::KeepScreenOn(DeviceConfig::instance().keepScreenOn);
    // The frame rate is lowered only while something covers the HUD, never while the fight itself
    // is in view.
    const bool isHudCovered = GuiManager::Get().IsPopUpUiActivate() || GuiManager::Get().GetCurrMainUiId() != UiId::BattleMainUi;
    if (DeviceConfig::instance().useFrameDownOnBattleStreak && _state != State::NoUse && isHudCovered
        && clocks.RealSinceStart() - _lastBattleSignalTime > idleTime)
        SetForceFrameDown(true);
}

void BattleSceneManager::SetForceFrameDown(bool isDown)
{
    // Turning back here keeps repeated calls from setting the frame rate again, so OnClose can
    // call this without knowing the current state.
    if (_isForceFrameDown == isDown)
        return;
    _isForceFrameDown = isDown;
    const double idleTime = clocks.RealSinceStart() - _lastBattleSignalTime;
    // The longer nothing has happened, the lower the value: 200 seconds give 0, 450 give -1 and
    // 700 give -2.
    if (isDown)
        IMainFrame::Get().ApplyFrameRate(idleTime < 300 ? 0 : idleTime < 600 ? -1 : -2);
    else if (BattleStreakStatus::IsProgressing())
        BattleStreakStatus::TryRestrictFrameRate();
    else
        BattleStreakStatus::RestoreFrameRate();
}

void BattleSceneManager::OnApplicationPaused() { _timeOnPaused = ClockManager::serverTime(); }

void BattleSceneManager::OnApplicationResumed()
{
    constexpr int64_t shortPause = 1000;    // ms
    // A pause of up to a second, the limit included, passes without any effect.
    if (ClockManager::serverTime() - _timeOnPaused <= shortPause)
        return;
    // The application may come back while the scene is still being set up, too early to open the
    // options.
    if (IsPostInitDone())
        LeadToBattleQuit();
    // Coming back counts as a sign of life; otherwise the whole absence would be taken for idle
    // time in OnLazyUpdate.
    _lastBattleSignalTime = clocks.RealSinceStart();
}

void BattleSceneManager::LeadToBattleQuit()
{
    const BattleContext& ctx = *GetBattleCtx();
    // Tutorials, the demo battle and the intro cut scene are not interrupted by the options.
    if (!ITutorialManager::Get().HasActiveTutorial() && !ctx.isDemoBattle && !ctx.isIntroCutscene)
        GetHud().HandleClickOptionBt();
}

bool BattleSceneManager::OnEscapeKey()
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    if (battle && battle->GetState() < BattleState::BattleSemiFinished)
        LeadToBattleQuit();
    // The result is true even when the battle is over and nothing was opened.
    return true;
}

bool BattleSceneManager::WantTimePause() const
{
    const NetBehaviour* session = Networks::netBehaviours[0];
    // Time stands still only for battles that try to reconnect; others run on without a
    // connection.
    return session && session->recoverModeForDisconnect == NetRecoverMode::TryReconnect && !session->IsOnline();
}

// While the fight stands still, the HUD's buttons would act on nothing.
bool BattleSceneManager::CanButtonClick(UiCtrl& ui, UISmartButton& button)
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // Buttons of other screens keep working during a hold, and so do those on the HUD whose filter
    // contains "MainMenu".
    return !battle || !battle->HasHoldOrAISupressed() || ui.uiId != UiId::BattleMainUi
        || button._btFilter.find("MainMenu") != std::string::npos;
}

void BattleSceneManager::OnClickSkipButtonClickCb()
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    if (!battle || battle->GetState() >= BattleState::BattleSemiFinished)
        return;
    TimeSystem::Get().Pause();
    talk::ShowSystemBox("", Tr("데모전투를_건너뛰시겠습니까?"), MsgBoxType::YesNo)
        ->SetResultCb([this, self = Ref<BattleSceneManager>(this)](const UiResult& result) {
            // Resumed before anything is checked: the pause affects the whole game and must not
            // outlast a scene that closed while the box was open.
            TimeSystem::Get().Resume();
            // Past this check the captured this may be used; self is there to tell whether the
            // scene still exists.
            if (!self)
                return;
            // Whoever declines gets the skip button again.
            if (result.btId != ButtonId::Ok)
                return OfferSkip();
            // The battle, too, may have gone while the box was open.
            if (!IBattleSimulator_::Instance)
                return;
            DeviceConfig::instance().demoBattleDone = true;
            DeviceConfig::Save();
            TimeSystem::Get().SetBattleSpeedNormal();
            TerminateDialog(false);
            GameLogic::Get().TakeStep(
                [] { IBattleSimulator_::Get().EndBattle(TS::SuccessType::Success, TS::EndScenarioPostOp::None, false); });
        });
}

// ---- The end ----

void BattleSceneManager::ChangeState(State newState)
{
    if (newState == _state)
        return QvDebug::Assert(false, "The scene is in that state already.");
    _stateTime = 0;
    QvDebug::Log(Format("BattleSceneMgr.ChangeState: {0}", newState));
    // Set before StartEnding, so that code called from there already sees the new state.
    _state = newState;
    if (newState == State::ShowEnding)
        StartEnding();
}

void BattleSceneManager::ReleaseBattle()
{
    // The tactical pause goes with the battle, and tweens return to scaled time. The exchange
    // keeps this from running again on the second release.
    if (std::exchange(_tacticalPaused, false))
        tweens::SetDefaultUnscaled(false);
    // The focus process refers to actors of the battle, so it has to go before DestroyBattle.
    DropSkillFocus();
    _roomCameraProcess = nullptr;
    if (GameLogic::Instance)
        GameLogic::Get().DestroyBattle();
    window::KeepScreenOn(DeviceConfig::instance().keepScreenOn);
}

void BattleSceneManager::EndUse()
{
    // Gives up the battle while the scene stays open. OnClose releases once more later, so
    // ReleaseBattle has to bear being called twice.
    ReleaseBattle();
    if (!BattleStreakStatus::IsProgressing())
        BattleStreakStatus::RestoreFrameRate();
    // ChangeState asserts when the state is the same, hence the check.
    if (_state != State::NoUse)
        ChangeState(State::NoUse);
}

void BattleSceneManager::OnClose()
{
    LogicEvents::onGameOptionModified.Remove<&BattleSceneManager::ApplyBattleOption>();
    LogicEvents::onItemDropped.Remove<&BattleSceneManager::OnItemDropped>(this);
    LogicEvents::onApplicationPaused.Remove<&BattleSceneManager::OnApplicationPaused>(this);
    LogicEvents::onApplicationResumed.Remove<&BattleSceneManager::OnApplicationResumed>(this);
    LogicEvents::onGuildwarStatusModified.Remove<&BattleSceneManager::OnGuildwarStatusModified>(this);
    // A camera move still under way must not go on after the scene has closed.
    tweens::Kill(_camViewTween);

    TerminateDialog(false);
    ReleaseBattle();
    SetForceFrameDown(false);
    BattleStreakStatus::OnBattleLeft();
    SoundManager::Get().StopAllSounds(true, false, false);
    SfxManager::Get().UnloadAllSfxes(SceneId::BattleScene);
    SkillVisualSfxPool::Get().RemoveAll();
    TimeSystem::Get().SetBattleSpeedNormal();
    ISkipButton::Get().Hide();
    // Comes after ReleaseBattle, because the battle can reach the scene through the ports until it
    // is destroyed.
    CloseDoors();
}

// Whoever ends the application closes no scene.
void BattleSceneManager::OnDestroyed()
{
    // After a regular OnClose the ports no longer point to this scene, so the battle is destroyed
    // here only if OnClose was left out.
    if (GameLogic::Instance && BattleSetup::ports.scene == this)
        GameLogic::Get().DestroyBattle();
    CloseDoors();
}
