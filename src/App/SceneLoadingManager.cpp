/*
 * Carries out a change of scene as a chain of states, of which RunState() runs one step a call.
 * LoadScene() notes the target and closes the old scene at once, and OnFrame() drives the rest.
 * The steps set _state themselves, so the order of the change lives in them and not in RunState().
 * While _state is anything but None, LoadScene() and PopScene() refuse. _currSceneContext names
 * the target from the start of a change, not from its end.
 */
#include "App/SceneLoadingManager.h"

#include "DB/I18N.h"
#include "DB/LoadingScreenDB.h"
#include "Engine/Scene/Loop.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/FileLogger.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/Random.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/BattleContext.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneScreens.h"
#include "View/SceneManagers/HomeEventBroker.h"
#include "View/SceneManagers/SceneManager.h"

#include <algorithm>
#include <utility>

static SceneId ResolveSceneId(std::string_view sceneName)
{
    static constexpr std::pair<std::string_view, SceneId> known[] = {{SceneNames::DevTitle, SceneId::TitleSceneDev},
        {SceneNames::LiveTitle, SceneId::TitleSceneLive}, {SceneNames::Home, SceneId::HomeScene},
        {SceneNames::Guildwar, SceneId::GuildwarScene}};
    for (const auto& [name, id] : known)
        if (name == sceneName)
            return id;
    // Any name that isn't in the table counts as a battle, a misspelt one too, so all battles
    // share one id.
    return SceneId::BattleScene;
}

static void Call(std::function<void()>& callback)
{
    // Emptied before the call: clearing it afterwards would erase a callback that the called one
    // has just stored in the same place.
    if (const auto called = std::exchange(callback, nullptr))    // it may start the next change
        called();
}

StageId SceneLoadingManager::SceneContext::GetStageId() const
{
    // The cast gives null for a missing parameter and for one of another kind, so every scene but
    // a battle ends up as Invalid.
    const auto* battle = dynamic_cast<const BattleSceneParam*>(sceneParam.get());
    return battle && battle->battleCtx ? battle->battleCtx->stageId : StageId::Invalid;
}

void SceneLoadingManager::OnCreated()
{
    Instance = this;
    Fill(this);
    _currSceneContext = {ResolveSceneId(scenes::Current()), scenes::Current(), nullptr};
}

void SceneLoadingManager::OnDestroyed() { Fill(nullptr); }

std::string SceneLoadingManager::GetLoadedSceneName() const { return _currSceneContext.sceneName; }

// ---- What others ask for ----

void SceneLoadingManager::LoadScene(std::string_view sceneName, Param sceneParam, ScenePush push, Callback onComplete)
{
    QvDebug::Log(Format("SceneManager.LoadScene() [{0}] -> [{1}]", _currSceneContext.sceneName, sceneName));
    // A refused request changes nothing, and its onComplete is dropped without being called.
    if (IsLoading())
        return QvDebug::Assert(false, Tr("UI닫힘_경고"));
    SceneContext next{ResolveSceneId(sceneName), std::string(sceneName), std::move(sceneParam)};
    onSceneLoadingStart();
    onFade(true);
    // A push between two scenes of the same id leaves the stack alone. From home to battle A it
    // becomes [home]; from A on to battle B it stays [home], so a pop in B leads home. Pop matches
    // neither branch, as PopScene() has already taken its entry off.
    if (push == ScenePush::Push && next.sceneId != _currSceneContext.sceneId)
        _sceneStack.push_back(_currSceneContext);
    else if (push == ScenePush::None)
        _sceneStack.clear();
    ISceneScreens::Get().OnSceneLoadingStart(push);
    // The three _prev fields must be filled before the next line overwrites the scene that they
    // describe.
    _prevBattleSceneStageId = _currSceneContext.GetStageId();
    _prevSceneId = _currSceneContext.sceneId;
    _prevSceneName = _currSceneContext.sceneName;
    _currSceneContext = std::move(next);
    _onLoadingComplete = std::move(onComplete);
    _state = State::CloseCurrScene;
    // Runs CloseCurrScene() within this call; the next frame goes on with MakeEmptyScene().
    RunState();
}

bool SceneLoadingManager::PopScene(Param sceneParam, Callback onComplete)
{
    if (loop::IsQuitting())
        return false;
    if (IsLoading()) {
        QvDebug::Assert(false, Tr("UI닫힘_경고"));
        return false;
    }
    if (_sceneStack.empty()) {
        QvDebug::Error("PopScene() - SceneStack is empty.");
        return false;
    }
    ISceneScreens::Get().CloseStackedUis(GetCurrSceneId());
    // Taken out of the stack first, as LoadScene() gets a view of its name and needs it to outlive
    // the entry.
    const SceneContext entry = std::move(_sceneStack.back());
    _sceneStack.pop_back();
    // Set before LoadScene(), so that those who hear onSceneLoadingStart already see IsPopping().
    _isPoping = true;
    // Without a new parameter the scene gets back the one it had when it was pushed.
    LoadScene(entry.sceneName, sceneParam ? std::move(sceneParam) : entry.sceneParam, ScenePush::Pop, std::move(onComplete));
    return true;
}

void SceneLoadingManager::BreakOff()
{
    // The stack and _currSceneContext stay, so the next change takes the target of the broken one
    // for its previous scene.
    _state = State::None;
    _isPoping = false;
    _onLoadingComplete = onSceneDestroyed = nullptr;
}

// ---- The change, state by state ----

void SceneLoadingManager::RunState()
{
    switch (_state) {
    case State::None:
    case State::ShowErrorAndQuitApp: return;
    case State::CloseCurrScene: return CloseCurrScene();
    case State::MakeEmptyScene: return MakeEmptyScene();
    case State::WaitOldSceneClose: return WaitOldSceneClose();
    case State::WaitUnloadUnusedAssets: return WaitUnloadUnusedAssets();
    case State::CleanupStuff: return CleanupStuff();
    case State::StartAsync: return StartAsync();
    case State::OnSyncLoading: return WaitLoading();
    case State::Finalize: return Finalize();
    }
}

void SceneLoadingManager::CloseCurrScene()
{
    // Set before the work: if a call below fails or runs RunState() again, the change goes on
    // instead of closing the scene twice, and a BreakOff() made meanwhile isn't overwritten.
    _state = State::MakeEmptyScene;
    Ref<SceneManager> manager = SceneManager::Instance;
    if (manager && manager->GetSceneLoadingState() == SceneManager::SceneLoadingState::WillDestroy)
        manager = nullptr;    // the change that was broken off has closed it
    if (manager)
        manager->WillDestroy();
    loop::Guard("loading screen", [this] { ShowLoadingUi(); });    // a screen that fails holds nobody back
    if (manager)
        loop::Guard("closing the main screen", [] { ISceneScreens::Get().CloseMainUi(); });
    Beacon::ClearBeaconMap();
    if (manager)
        manager->Destroy();
    ISceneScreens::Get().LockUserInput(true);
}

void SceneLoadingManager::MakeEmptyScene()
{
    _state = State::WaitOldSceneClose;
    scenes::Load(SceneNames::EmptyScene);
    onFade(false);
}

// The bar never shows less than 5 percent, so it starts there and stands still until the real
// value passes it.
static void ShowProgress(float progress) { ISceneScreens::Get().SetLoadingProgress(std::max(0.05f, progress)); }

void SceneLoadingManager::WaitOldSceneClose()
{
    // Asked again each frame. Unloading has to wait for the old manager to go, or what it still
    // uses would not count as unused.
    if (SceneManager::Instance)
        return;
    ShowProgress(0);
    _unloadAsync = scenes::UnloadUnused();
    _state = State::WaitUnloadUnusedAssets;
}

// The title shows no loading screen: on the way there the first half is the whole.
void SceneLoadingManager::WaitUnloadUnusedAssets()
{
    // Unloading fills the lower half of the bar and WaitLoading() the upper one: half unloaded
    // shows 0.25, half loaded 0.75.
    ShowProgress(IsGoingToTitle() ? _unloadAsync->progress : _unloadAsync->progress / 2);
    if (_unloadAsync->isDone)
        _state = State::CleanupStuff;
}

void SceneLoadingManager::CleanupStuff()
{
    // The exchange takes the request back, so one change of language refreshes the static screens
    // once.
    if (std::exchange(needApplyLanguageForStaticUis, false))
        ISceneScreens::Get().RefreshStaticUis();
    if (IsGoingToTitle())
        ISceneScreens::Get().HideLoadingUi();
    // Stands before the callback, so that a BreakOff() made in it holds.
    _state = State::StartAsync;
    Call(onSceneDestroyed);
    FileLogger::FlushAllFileLoggers();
}

void SceneLoadingManager::StartAsync()
{
    _async = scenes::LoadAsync(_currSceneContext.sceneName);
    // Must come before the check, because ShowErrorAndQuitApp() puts its own state in place of
    // this one.
    _state = State::OnSyncLoading;
    if (!_async)
        ShowErrorAndQuitApp();
}

void SceneLoadingManager::WaitLoading()
{
    ShowProgress(0.5f + _async->progress / 2);
    if (_async->isDone)
        _state = State::Finalize;
}

void SceneLoadingManager::Finalize()
{
    const Ref<SceneManager> manager = SceneManager::Instance;
    // The comparison is exact: a manager that stops at 0.99 keeps the loading screen up for good.
    // A scene without a manager is finished at once.
    if (manager && manager->GetLoadingProgress() != 1)
        return;
    if (manager)
        manager->PostInit();
    ISceneScreens::Get().LockUserInput(false);
    if (HomeEventBroker::Instance)
        HomeEventBroker::Get().OnAfterSceneLoad();
    ISceneScreens::Get().HideLoadingUi();
    _async = nullptr;
    _isPoping = false;
    // Back to None before the callback, or a LoadScene() made in it would be refused.
    _state = State::None;
    Call(_onLoadingComplete);
}

void SceneLoadingManager::ShowErrorAndQuitApp()
{
    QvDebug::Error("Cannot load scene: " + _currSceneContext.sceneName);
    // RunState() does nothing in this state, and IsLoading() stays true, so no other change starts
    // behind the message.
    _state = State::ShowErrorAndQuitApp;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("에러"),
        .text = Tr("리소스_로드_불가") + _currSceneContext.sceneName,
        .onClosed = [](bool) { IMainFrame::Get().QuitApplication(); }});
}

// ---- The loading screen ----

bool SceneLoadingManager::IsGoingToTitle() const
{
    // Going from one title to another doesn't count and keeps the loading screen.
    return SceneNames::IsTitle(_currSceneContext.sceneName) && !SceneNames::IsTitle(_prevSceneName);
}

static std::vector<const LoadingScreenDef*> FindLoadingScreens(StageId stage)
{
    // The stored level is one lower than the one compared: lv 4 counts as 5, which fits minLv 5
    // but no longer maxLv 4.
    const int level = IPlayerManager::Get().GetPlayerData().lv + 1;
    std::vector<const LoadingScreenDef*> all = LoadingScreenDB::Get().GetAllDefs(), fitting;
    std::erase_if(all, [](const LoadingScreenDef* def) { return def->uiType == 2; });
    std::ranges::copy_if(all, std::back_inserter(fitting), [&](const LoadingScreenDef* def) {
        // An empty list of stages fits every stage.
        return def->minLv <= level && level <= def->maxLv
            && (def->stageIds.empty() || std::ranges::find(def->stageIds, int(stage)) != def->stageIds.end());
    });
    if (!fitting.empty())
        return fitting;
    QvDebug::Assert(false, "Not exist loading screen match condition");
    // When nothing fits, every screen but those of uiType 2 may be chosen. The result is empty if
    // there are no others.
    std::ranges::sort(all, {}, &LoadingScreenDef::id);
    return all;
}

// A battle has screens of its own, on the way in and on the way out.
void SceneLoadingManager::ShowLoadingUi() const
{
    const StageId stage = _currSceneContext.GetStageId();
    // From home into stage 12 the target gives the stage; from there back home the target has
    // none, and the battle just left gives 12.
    const auto screens = FindLoadingScreens(stage == StageId::Invalid ? _prevBattleSceneStageId : stage);
    if (!screens.empty())
        ISceneScreens::Get().ShowLoadingUi(*screens[size_t(Random::Below(int(screens.size())))]);
}
