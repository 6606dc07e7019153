/*
 * Ties the parts of the client together at run time. OnCreated claims the single Instance and
 * subscribes to the events of the layers below. Facility reports then gather in a set of flags
 * until PostInit makes the remaining subsystems and applies the device settings. From there frames
 * and fixed steps go on to GameLogic, which may be absent, while keys, pauses and quitting come in
 * by callbacks of their own. The way back to the title runs through SceneLoadingManager, which
 * calls ResetContent once the old scene is gone. Several callbacks compare Instance with this, so
 * that a surplus main frame stays idle.
 */
#include "App/MainFrame.h"

#include "App/Connections.h"
#include "App/MainframeUtil.h"
#include "App/SceneConfig.h"
#include "App/SceneLoadingManager.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Window/Window.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/FileLogger.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/LazyUpdates.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/GameLogic.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/GameOption.h"
#include "Net/NetManager.h"
#include "Net/Networks.h"
#include "Ports/IPortal.h"
#include "Ports/ISceneScreens.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/NetBehaviour.h"
#include "View/Camera/CameraController.h"
#include "View/Camera/CameraUtil.h"
#include "View/SceneManagers/SceneManager.h"
#include "View/Util/QvUtilView.h"

// Constructor and destructor stand here because the header only declares GameLogic, and the
// unique_ptr needs the whole type to destroy it.
MainFrame::MainFrame() = default;
MainFrame::~MainFrame() = default;

// ---- Start ----

static void ForgetTables()
{
    // The pool is emptied before the tables are loaded again, and only when a SkillDB exists. Both
    // a content reset and a change of the assets come through here.
    if (SkillDB::HasInstance())
        SkillDB::Get().RemoveSkillVisualPool();
    DBList::ReloadAll();
}

void MainFrame::OnCreated()
{
    // The second one leaves before it subscribes to anything, so no key or facility report is
    // handled twice.
    if (Instance)
        return QvDebug::Error("There is a main frame already: the second one does nothing.");
    Instance = this;
    MainFrameLink::mainFrame = this;
    Fill(this);
    PrepareLogs();
    ConnectLayers();
    // Added without an owner, unlike the listeners below that pass this, which is why OnDestroyed
    // takes it off by name.
    LogService::onLine.Add<&ExceptionUtil::HandleExceptionLog>();
    MainFrameLink::onFacilityCreated.Add<&MainFrame::OnMainFrameFacilityCreated>(this);
    UICamera::onKey.Add<&MainFrame::HandleKey>(this);
    I18N::onLanguageChanged.Add<&MainFrame::OnLanguageChanged>(this);
    SceneManager::onDeveloperGesture.Add([] { MainframeUtil::SettingDevOption(true); }, this);
    NetBehaviour::onReconnected.Add([] { LogicEvents::onReconnected(); }, this);
    ContentReset::parts[ContentReset::Tables].Add(ForgetTables, this);
    assets::onChanged.Add(ForgetTables, this);
    // Ends the session's logic during ResetContent; CreateGameLogic makes the next one.
    ContentReset::parts[ContentReset::Logic].Add([this] { _gameLogic = nullptr; }, this);
    // Comes after OnLanguageChanged has been subscribed, so a change that is raised here is heard
    // as well.
    I18N::ChangeLanguage(DeviceConfig::instance().Lang);
}

// Texts have another length now.
void MainFrame::OnLanguageChanged()
{
    layouts::ForgetAll();
    DeviceConfig::Save();
}

// Reports may come in whatever order and more than once, since each only sets its bits. A repeated
// report after the last one reaches TryPostInit again, where _postInitCalled stops it.
void MainFrame::OnMainFrameFacilityCreated(MainFrameFacilityFlags flag)
{
    _facilityCreatedFlags |= flag;
    if (_facilityCreatedFlags == MainFrameFacilityFlags::AllFlags)
        TryPostInit();
}

// Public because CreateMainFrameTree calls it too, at its end. If a facility has not reported by
// then, the assertion in PostInit says so.
void MainFrame::TryPostInit()
{
    if (!_postInitCalled)
        PostInit();
}

void MainFrame::PostInit()
{
    QvDebug::Assert(_facilityCreatedFlags == MainFrameFacilityFlags::AllFlags, "Some facilities of the main frame are missing.");
    // Set before the subsystems are made: if one of them leads back to TryPostInit, PostInit does
    // not run a second time.
    _postInitCalled = true;
    CreateSubsystem("TutorialManager", false);
    CreateSubsystem("HomeEventBroker", true);
    CreateSubsystem("NpcDialogManager", true);
    CreateSubsystem("GmsUiManager", true);
    if (!FrontInfo::HasSetOnlineMode() && QvUtil::CanStartOfflineMode())
        StartOfflineMode();
    if (Networks::netManagers[0])
        Networks::netManagers[0]->SetNetServiceProxy(Networks::netBehaviours[0]);
    ApplyDeviceOption();
    // Last on purpose: IsInitialized answers true only after the subsystems stand and the device
    // settings are applied.
    _initialized = true;
}

// A name without a component type makes no object at all, so a build may lack a subsystem. With
// underUiRoot the interface root must exist already, because it is used without a check.
void MainFrame::CreateSubsystem(std::string_view name, bool underUiRoot)
{
    if (const ComponentType* type = FindComponentType(name))
        world::Create(name, underUiRoot ? &UIRoot::First()->GetObject() : &GetObject())->Add(*type);
}

// A mode that was chosen earlier stays as it is, but the logic is created either way.
void MainFrame::StartOfflineMode()
{
    if (!FrontInfo::HasSetOnlineMode())
        FrontInfo::SetOnlineMode(false);
    CreateGameLogic();
}

void MainFrame::CreateGameLogic()
{
    QvDebug::Assert(!_gameLogic, "The game's logic exists already.");
    // Drops old logic before the new one is built. With the assignment below alone, both would
    // live side by side during the construction.
    _gameLogic = nullptr;
    _gameLogic = std::make_unique<GameLogic>();
    // Runs after the pointer is stored, so a call from Init back into this class finds the new
    // logic.
    _gameLogic->Init();
}

void MainFrame::OnEnabled() { QvDebug::Log("MainFrame.enable"); }
void MainFrame::OnDisabled() { QvDebug::Log("MainFrame.Disable"); }

void MainFrame::OnFirstFrame()
{
    if (Instance.Get() != this)
        return;
    QvDebug::Log("MainFrame.Start");
    _started = true;
    Require(_postInitCalled, "아직 초기화되지 않은 MainFrame장치들이 있습니다. MainFrame.OnMainFrameFacilityCreated()를 참고.");
    const Ref<Camera> camera = Camera::Main();
    // CreateMainFrameTree gives the main frame a listener of its own, so the one on the main
    // camera is switched off to leave one pair of ears.
    if (const Ref<AudioListener> ears = camera ? camera->GetObject().Get<AudioListener>() : nullptr)
        ears->SetEnabled(false);
}

// ---- Every frame ----

void MainFrame::OnFrame()
{
    if (Instance.Get() != this)
        return;
    RunLazyUpdates(_lazyClock, [this](LazyUpdateType type) { OnLazyUpdate(type); });
}

void MainFrame::OnLazyUpdate(LazyUpdateType type)
{
    // The session's logic goes first, so listeners of the event below see the state it has already
    // brought up to date.
    if (_gameLogic)
        _gameLogic->OnLazyUpdate(type);
    LogicEvents::onLazyUpdate(type);
    if (type == LazyUpdateType::Every1s)
        FileLogger::UpdateAllFileLoggers(1);
}

void MainFrame::OnFixedStep()
{
    if (_gameLogic)
        _gameLogic->OnFixedUpdate();
}

// ---- Keys and the way out ----

static void LogInAgain()
{
    // Serves the F9 key and the return from a pause. Without a session, or in an offline test,
    // nothing happens.
    if (NetBehaviour* session = Networks::netBehaviours[0]; session && !FrontInfo::_offlineTest())
        session->StartLogin({}, false);
}

void MainFrame::HandleKey(std::string_view key)
{
    if (key == "Escape" || key == "AC Back")
        HandleEscapeKey(false);
    else if (key == "F5")
        ISceneScreens::Get().OnF5Key();
    else if (key == "F9")
        LogInAgain();
    else if (key == "F12")
        QvUtil::SaveScreenshot();
}

// Screens first, then the scene; what nobody takes asks whether to quit.
void MainFrame::HandleEscapeKey(bool byDashboard)
{
    QvDebug::Log("MainFrame.HandleEscapeKey()");
    // The key closes an open question instead of asking again. The exchange empties the member
    // first and keeps the function in a local, so it outlives the box's onClosed, which clears the
    // member too.
    if (const auto close = std::exchange(_closeQuitBox, nullptr))
        return close();
    if (SceneLoadingManager::Get().IsLoading())
        return QvDebug::Log("EscapeKey is ignored since the scene Is Loading.");
    // During a tutorial the key skips screens and scene and goes straight to the question, unless
    // the call came with byDashboard.
    if (ITutorialManager::Get().HasActiveTutorial() && !byDashboard)
        return AskAndQuitApplication();
    const EscapeKey answer = ISceneScreens::Get().HandleEscapeKey(byDashboard);
    if (answer == EscapeKey::AskToQuit)
        return AskAndQuitApplication();
    // Without a scene manager the key ends here, with no question.
    if (answer == EscapeKey::Taken || !SceneManager::Instance)
        return;
    if (SceneManager::Get().HandleEscapeKey())
        return QvDebug::Log("EscapeKey has handled by SceneManager[" + SceneManager::Get().GetObject().name + "]");
    AskAndQuitApplication();
}

void MainFrame::AskAndQuitApplication()
{
    // True means that the portal has dealt with quitting, so no box of the game opens.
    if (IPortal::Get().QuitApplication())
        return;
    // Keeps the function that closes the box; HandleEscapeKey calls it when the key comes again.
    _closeQuitBox = INetScreens::Get().ShowSystemMsgBox(
        {.text = Tr("게임을_종료하시겠습니까?"), .type = MsgBoxType::OkCancel, .onClosed = [this](bool isOk) {
             _closeQuitBox = nullptr;
             if (isOk)
                 QuitApplication();
         }});
}

void MainFrame::QuitApplication()
{
    QvDebug::Log("MainFrame.QuitApplication");
    loop::Quit();
    ISceneScreens::Get().CloseAll();
}

// The loggers close last, so that what the closing screens write still gets into the files.
void MainFrame::OnAppQuit()
{
    GameOption::SaveAll();
    ISceneScreens::Get().CloseAll();
    FileLogger::CloseAllFileLoggers();
}

void MainFrame::OnDestroyed()
{
    // A surplus main frame must not disconnect the layers that the first one still uses.
    if (Instance.Get() != this)
        return;
    // Goes first, while the layers are still connected, in case the logic needs them as it ends.
    _gameLogic = nullptr;
    preferences::Save();
    LogService::onLine.Remove<&ExceptionUtil::HandleExceptionLog>();
    DisconnectLayers();
    Fill(nullptr);
}

// ---- Pause ----

void MainFrame::OnAppPaused(bool paused)
{
    if (Instance.Get() != this)
        return;
    // Done on pause and on resume alike. A phone may end a paused app without another call, so
    // nothing should wait in a buffer.
    FileLogger::FlushAllFileLoggers();
    if (!paused)
        return OnResumed();
    preferences::Save();
    LogicEvents::onApplicationPaused();
    // The exchange clears the flag, so the socket is closed once for each time that
    // SetGuildwarNotiConnected reported a connection.
    if (std::exchange(_guildwarNotiConnected, false))
        Networks::netBehaviours[0]->CloseWebsocket();
    if (ClockManager::Instance)
        ClockManager::Get().EnableAccumulatingActivatingTime(false);
}

void MainFrame::OnResumed()
{
    if (SceneManager::Instance && SceneManager::Get().WantTimePause())
        LogInAgain();
    // The clock is brought up to date before onApplicationResumed, so that listeners do not reckon
    // with the time from before the pause.
    if (ClockManager::Instance)
        ClockManager::Get().UpdateClock();
    LogicEvents::onApplicationResumed();
    if (!ClockManager::Instance)
        return;
    // Checks the instance again because the time sync may call this later, when the clock manager
    // could be gone.
    const auto countAgain = [] {
        if (ClockManager::Instance)
            ClockManager::Get().EnableAccumulatingActivatingTime(true);
    };
    const NetBehaviour* session = Networks::netBehaviours[0];
    using LoginResult = NetBehaviour::LoginResultState;
    // With a player logged in, active time counts again only when the time sync calls back;
    // otherwise it counts at once.
    if (session && session->GetState() == NetState::READY
        && session->GetLoginResultState() == LoginResult::SuccessAndPlayerCreated) {
        session->TestSessionTimeout();
        ClockManager::Get().DoTimeSync(countAgain);
    } else {
        countAgain();
    }
}

// ---- Device ----

void MainFrame::ApplyDeviceOption()
{
    const DeviceConfig& config = DeviceConfig::instance();
    ApplyFrameRate(config.frameRateType);
    DeviceConfig::onApply();
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    // A battle that is not in BattleFinished2 keeps the screen on even when the player's option is
    // off.
    const bool isFighting = battle && battle->GetState() != BattleState::BattleFinished2;
    window::KeepScreenOn(isFighting || config.keepScreenOn);
}

void MainFrame::ApplyFrameRate(int frameRateType)
{
    static constexpr int rates[] = {2, 5, 10, 20, 30, 40, 60};
    // Types run from -3 to 3: -3 gives index 0 and 2 frames a second, 0 gives 20, and 3 gives 60.
    // A type outside that range leaves rate and sync as they were.
    const int index = frameRateType + 3;
    if (index >= 0 && index < int(std::size(rates))) {
        clocks.targetFrameRate = rates[index];
        const bool takesEverySecond =
            clocks.targetFrameRate == 30 && QvApplication::IsMobile();    // a desktop's display may be faster
        // Sync 2 waits for every second refresh, which makes 30 out of 60 on a phone. A rate of 60
        // gives 1, and the others give 0 and depend on the target rate alone.
        window::SetVerticalSync(takesEverySecond ? 2 : clocks.targetFrameRate == 60);
    }
    // Stands after the choice above because it overrides it: on a desktop this developer setting
    // lifts the limit and the sync.
    if (DeveloperConfig::Get().misc.editorFrameRate == EditorFrameRateType::Unlimit && !QvApplication::IsMobile()) {
        clocks.targetFrameRate = 0;
        window::SetVerticalSync(0);
    }
    QvDebug::Log(Format("FrameRate:{0}", clocks.targetFrameRate), LogColorTag::yellow);
}

// ---- Back to the title ----

void MainFrame::MoveToTitleScene(std::string_view titleSceneName)
{
    Networks::CloseAll();
    ContentReset::parts[ContentReset::Notices]();
    ISceneScreens::Get().CloseAll();
    SceneLoadingManager& flow = *SceneLoadingManager::Instance;
    flow.BreakOff();
    // Set before LoadScene, so it is in place when the old scene goes. Logic and tables are
    // dropped only then, when no object of that scene can still be using them.
    flow.onSceneDestroyed = [this] { ResetContent(); };
    flow.LoadScene(titleSceneName, {}, ScenePush::None, {});
}

void MainFrame::ResetContent()
{
    // The destructor lowers the flag on every way out, an exception included.
    struct Going {
        Going() { isResetContentGoing = true; }
        ~Going() { isResetContentGoing = false; }
    } going;
    QvDebug::Log("MainFrame - Begin ResetContent...");
    MainframeUtil::SettingDevOption(false);
    // Runs the parts in the order of the array, each under its own guard. Notices is among them,
    // so on the way to the title it is called a second time.
    for (Event<>& part : ContentReset::parts)
        loop::Guard("ContentReset", [&] { part(); });
    // HasSetOnlineMode answers no again, which lets the next start choose its mode afresh.
    FrontInfo::ClearOnlineMode();
    _guildwarNotiConnected = false;
    QvDebug::Log("MainFrame - End ResetContent. ");
}

// ---- The world's camera ----

Ref<Camera> MainFrame::GetWorldCamera()
{
    // Falls back on the scene's own configuration when OnSceneLoaded found no main camera or the
    // kept one is gone.
    if (!_worldCamera && SceneConfig::Instance)
        _worldCamera = SceneConfig::Get().GetWorldCamera();
    return _worldCamera;
}

Ref<Camera> MainFrame::GetUiCamera() const { return CameraUtil::GetCamera(CameraDepth::UICamera); }

void MainFrame::OnSceneLoaded() { _worldCamera = CameraUtil::FindMainCamera(); }

// Looks on the parent of the camera, where SceneConfig puts the rig in battle scenes. A camera
// without a parent, or a parent without a controller, gives none.
Ref<CameraController> MainFrame::GetWorldCameraController()
{
    const Ref<Camera> camera = GetWorldCamera();
    const Object* rig = camera ? camera->GetObject().GetParent() : nullptr;
    return rig ? rig->Get<CameraController>() : nullptr;
}

// Made at the first request and kept below the main frame, so it outlives a change of scene. If it
// could not be made, the answer is none and the next call tries again.
Ref<IDollViewController> MainFrame::GetDollViewController()
{
    if (_dollViewController)
        return _dollViewController;
    if (const Ref<Object> stage = QvUtil::InstantiatePrefabByName("DollViewController", &GetObject()))
        _dollViewController = stage->FindDown<IDollViewController>(true);
    if (_dollViewController)
        _dollViewController->isInGame = true;
    return _dollViewController;
}

// Finds the component by the name of its type, so this code needs no header for it and does
// nothing where it is absent.
void MainFrame::SetReporter(bool on)
{
    for (const Ref<Component>& component : world::All<Component>(true))
        if (component->GetTypeName() == "Reporter")
            component->SetEnabled(on);
}

void MainFrame::HideWorldCamera(WorldCameraHideReason reason)
{
    if (SceneManager::Instance)
        SceneManager::Get().HideOrRestoreWorldCamera(true, reason);
}

void MainFrame::RestoreWorldCamera(WorldCameraHideReason reason)
{
    if (SceneManager::Instance)
        SceneManager::Get().HideOrRestoreWorldCamera(false, reason);
}
