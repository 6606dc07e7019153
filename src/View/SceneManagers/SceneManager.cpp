/*
 * Takes a scene from creation to its end, one state at a time, driven by OnFrame. Init runs in the
 * second frame and opens the main screen, UpdateLoading then asks for progress, and after PostInit
 * each frame reaches OnUpdate and the lazy updates. Input and game messages arrive through events
 * that are held only while the component is enabled. The world camera and the scene's light are
 * shared by several users, so both are counted.
 */
#include "View/SceneManagers/SceneManager.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/SceneLook.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/LazyUpdates.h"
#include "Logic/LogicEvents.h"
#include "Net/Networks.h"
#include "Ports/IMainFrame.h"
#include "Ports/ISceneScreens.h"
#include "Protocol/NetBehaviour.h"
#include "View/Util/AmbientSettingUtil.h"

COMPONENT(SceneData)

// ---- Life ----

void SceneManager::OnCreated()
{
    QvDebug::Assert(!Instance, "There is a scene manager already.");
    Instance = this;
    prevSceneName = ISceneLoadingManager::Get().GetPrevSceneName();
}

void SceneManager::OnEnabled()
{
    LogicEvents::onGameMsg.Add<&SceneManager::OnGameMsg>(this);
    UICamera::onClick.Add<&SceneManager::OnClick>(this);
    UICamera::onPress.Add<&SceneManager::OnPress>(this);
    UICamera::onDragStart.Add<&SceneManager::OnDragStart>(this);
    // Drags go through HandleDrag, which looks for the developers' gesture before it calls the
    // hook. OnDisabled has to remove this same method.
    UICamera::onDrag.Add<&SceneManager::HandleDrag>(this);
    UICamera::onDragEnd.Add<&SceneManager::OnDragEnd>(this);
}

void SceneManager::OnDisabled()
{
    LogicEvents::onGameMsg.Remove<&SceneManager::OnGameMsg>(this);
    UICamera::onClick.Remove<&SceneManager::OnClick>(this);
    UICamera::onPress.Remove<&SceneManager::OnPress>(this);
    UICamera::onDragStart.Remove<&SceneManager::OnDragStart>(this);
    UICamera::onDrag.Remove<&SceneManager::HandleDrag>(this);
    UICamera::onDragEnd.Remove<&SceneManager::OnDragEnd>(this);
}

void SceneManager::OnFrame()
{
    // The old count is compared: 0 in the first frame, 1 in the second. A scene already marked for
    // destruction by then is not begun.
    if (_updateCnt++ == 1 && _sceneLoadingState == SceneLoadingState::None)
        Init();
    // The frame in which loading ends here goes straight on to OnUpdate. After WillDestroy,
    // updates stop.
    if (!IsPostInitDone() && !UpdateLoading())
        return;
    OnUpdate();
    RunLazyUpdates(_lazyClock, [this](LazyUpdateType type) {
        if (type != LazyUpdateType::Every60s)
            OnLazyUpdate(type);
    });
}

// True once the scene may work.
bool SceneManager::UpdateLoading()
{
    if (_sceneLoadingState != SceneLoadingState::Inited)
        return false;
    // Progress is tested before it is asked for again, so reaching 1 takes effect a frame later.
    // With the default hook, Init and progress 1 fall in the second frame and PostInit in the
    // third. A scene entered from another one waits for the scene flow to call PostInit.
    if (_selfLoading && _loadingProgress == 1) {
        PostInit();
        return true;
    }
    OnUpdateLoading(_loadingProgress);
    return false;
}

void SceneManager::Init()
{
    const ISceneLoadingManager& flow = ISceneLoadingManager::Get();
    _sceneLoadingState = SceneLoadingState::Inited;
    // No previous scene means that the client began here.
    _selfLoading = flow.GetPrevSceneName().empty();
    sceneName = flow.GetLoadedSceneName();
    // Set before the hooks below, so that OnTest and OnInit can already read or replace it.
    _param = flow.GetSceneParam();
    IMainFrame::Get().OnSceneLoaded();
    if (NetBehaviour* session = Networks::netBehaviours[0])
        session->recoverModeForDisconnect = NetRecoverMode::None;
    if (_selfLoading)
        OnTest();
    OnInit();
    OpenMainUi();
    OnInitSceneMainUi();
}

void SceneManager::OpenMainUi()
{
    // When going back, the screen comes from PopUi, and _mainUiId is not loaded anew.
    if (ISceneLoadingManager::Get().IsPopping()) {
        NotifySceneMainUiPushed(_sceneId, true);
        ISceneScreens::Get().PopUi();
    } else if (_mainUiId != UiId::Invalid) {
        ISceneScreens::Get().LoadMainUi(_mainUiId, _sceneId);
    }
}

void SceneManager::PostInit()
{
    if (IsPostInitDone())
        return;
    loop::Guard("SceneManager::OnPostInit", [this] { OnPostInit(); });    // the rest of the scene may still work
    // Set after the hook, so IsPostInitDone is still false while OnPostInit runs.
    _sceneLoadingState = SceneLoadingState::PostInited;
}

void SceneManager::Destroy()
{
    loop::Guard("SceneManager::OnClose", [this] {
        if (!loop::IsQuitting())
            LogicEvents::onSceneWillChange();
        OnClose();
    });
    // Outside the guard, so that the object goes even when closing fails.
    world::Destroy(Ref<Object>(GetObject()));
}

// ---- For the screens ----

void SceneManager::NotifySceneMainUiPushed(SceneId sceneId, bool pushed)
{
    // Word about another scene's screen is ignored.
    if (Instance && Instance->_sceneId == sceneId)
        Instance->OnSceneMainUiPushed(pushed);
}

bool SceneManager::IsSceneReadyForTutorial(SceneId sceneId)
{
    return Instance && Instance->_sceneId == sceneId && Instance->IsPostInitDone() && Instance->IsReadyForTutorial();
}

// The gesture is a way into a build that was never meant to be sold.
void SceneManager::HandleDrag(Object* object, Vec2 delta)
{
    const bool isForDevelopers = FrontInfo::isWhite() || !QvApplication::IsLiveMode();
    const Touch* touch = UICamera::CurrentTouch();
    // Right and down count as positive, and both must pass 85 percent: on 1920 x 1080, more than
    // 1632 and 918. The drag still reaches the hook afterwards.
    if (isForDevelopers && touch && touch->totalDelta.x > float(screen::Width() * 85 / 100)
        && touch->totalDelta.y > float(screen::Height() * 85 / 100))
        onDeveloperGesture();
    OnDrag(object, delta);
}

// ---- World camera and light ----

void SceneManager::HideOrRestoreWorldCamera(bool doHide, WorldCameraHideReason reason)
{
    // Each reason has its own count, and one above 0 is enough to hide the world. HeroView hidden
    // twice and restored once stands at 1, so the camera stays off. The count changes even without
    // a camera, and the next call that finds one applies it.
    _worldCamHideRefCnts[size_t(reason)] += doHide ? 1 : -1;
    if (const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera())
        camera->SetActive(std::ranges::none_of(_worldCamHideRefCnts, [](int count) { return count > 0; }));
}

void SceneManager::ApplySceneAmbientSetting(const AmbientSetting& newAmbient)
{
    // Kept at the first override only. A second one would otherwise save the first one's light as
    // the scene's own.
    if (!_sceneAmbientOrig)
        _sceneAmbientOrig = AmbientSettingUtil::CopyFromRenderSettings();
    AmbientSettingUtil::PasteToRenderSettings(newAmbient);
    _sceneAmbientOverrideRefCnt++;
}

void SceneManager::RestoreSceneAmbientSetting(SceneId sceneIdOnApplySceneAmbient)
{
    // A restore that belongs to an earlier scene must not lower this scene's count.
    if (sceneIdOnApplySceneAmbient != _sceneId)
        return;
    // Two overrides and one restore leave 1, and the light stays as it is. Stopping at 0 keeps a
    // surplus restore from cancelling a later override.
    _sceneAmbientOverrideRefCnt = std::max(_sceneAmbientOverrideRefCnt - 1, 0);
    if (_sceneAmbientOverrideRefCnt > 0)
        return;
    QvDebug::Assert(_sceneAmbientOrig.has_value(), "_sceneAmbientOrig Not Exist.");
    if (_sceneAmbientOrig)
        AmbientSettingUtil::PasteToRenderSettings(*_sceneAmbientOrig);
    SceneLook::ApplyNewest();    // another map may stand now than when its light was kept
}
