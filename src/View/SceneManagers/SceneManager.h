#pragma once
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Object.h"
#include "Framework/Math/SmallTypes.h"
#include "Framework/Time/LazyUpdateType.h"
#include "Ports/ISceneLoadingManager.h"

#include <array>

class Particles;
class UiCtrl;
class UISmartButton;
struct GameMsg;

// Reasons for not drawing the 3D world. Each is counted.
enum class WorldCameraHideReason { HeroView, SceneMainUiPushed, NoMoreNeedRendering };

// What a scene has to show its manager.
class SceneData : public Component {
public:
    std::vector<Ref<Particles>> _particleSystems;
    FIELDS_ON(SceneData, Component, _particleSystems)
};

// Runs one scene: the home realm, a battle, the guild war. The scene's configuration makes it; it lives until the next scene
// change. Derived classes override the hooks.
//
// It begins in its second frame, says how far it has loaded until that is 1, and works every frame from then on.
class SceneManager : public Component {
public:
    static inline Ref<SceneManager> Instance;    // the present scene's; some scenes have none
    static SceneManager& Get() { return *Instance; }

    enum class SceneLoadingState { None, Inited, PostInited, WillDestroy };

    SceneId _sceneId = SceneId::None;
    UiId _mainUiId = UiId::Invalid;
    Ref<SceneData> _sceneDataBase;
    std::shared_ptr<SceneParam> _param;    // what the scene was entered with, or none
    std::string sceneName, prevSceneName;

    SceneLoadingState GetSceneLoadingState() const { return _sceneLoadingState; }
    bool IsPostInitDone() const { return _sceneLoadingState == SceneLoadingState::PostInited; }
    float GetLoadingProgress() const { return _loadingProgress; }

    // ---- Hooks ----

    virtual void OnTest() {}    // first of all, when the client began with this scene
    virtual void OnInit() = 0;
    virtual void OnInitSceneMainUi() {}    // the main screen is open
    virtual void OnPostInit() {}           // the scene is loaded and seen from now on
    virtual void OnUpdate() = 0;
    virtual void OnLazyUpdate(LazyUpdateType) {}    // all periods but the longest
    virtual void OnClose() {}
    virtual void OnUpdateLoading(float& loadingProgress) { loadingProgress = 1; }
    virtual void OnGameMsg(const GameMsg&) {}
    virtual void OnClick(Object*) {}
    virtual void OnPress(Object*, bool /*pressed*/) {}
    virtual void OnDragStart(Object*) {}
    virtual void OnDrag(Object*, Vec2 /*delta*/) {}
    virtual void OnDragEnd(Object*) {}
    virtual void OnSceneMainUiPushed(bool /*pushed*/) {}    // another main screen covers the scene's own, or does no longer
    virtual bool OnEscapeKey() { return false; }            // true: it took the back key
    virtual bool CanButtonClick(UiCtrl&, UISmartButton&) { return true; }
    virtual bool CanUseMenuButton() const { return true; }    // of the bar at the top
    virtual bool IsReadyForTutorial() const { return true; }
    virtual bool WantTimePause() const { return false; }
    virtual bool IsPlayingEnding() const { return false; }    // of a battle: nothing may come between

    // ---- For the scene flow and the screens ----

    void PostInit();    // once; the scene flow's word that everything is there
    void WillDestroy() { _sceneLoadingState = SceneLoadingState::WillDestroy; }
    void Destroy();
    bool HandleEscapeKey() { return !IsPostInitDone() || OnEscapeKey(); }
    static void NotifySceneMainUiPushed(SceneId sceneId, bool pushed);
    static bool IsSceneReadyForTutorial(SceneId sceneId);

    void HideOrRestoreWorldCamera(bool doHide, WorldCameraHideReason reason);

    // Other light, for a portrait say. The scene's own comes back with the last restoring.
    void ApplySceneAmbientSetting(const AmbientSetting& newAmbient);
    void RestoreSceneAmbientSetting(SceneId sceneIdOnApplySceneAmbient);

    // A developer has dragged across the whole screen.
    static inline Event<> onDeveloperGesture;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void Init();
    void OpenMainUi();
    bool UpdateLoading();
    void HandleDrag(Object* object, Vec2 delta);

    SceneLoadingState _sceneLoadingState = SceneLoadingState::None;
    float _loadingProgress = 0;
    bool _selfLoading = false;    // the client began with this scene: nobody else finishes its loading
    int _updateCnt = 0;
    LazyClock _lazyClock;
    std::array<int, 3> _worldCamHideRefCnts{};
    std::optional<AmbientSetting> _sceneAmbientOrig;
    int _sceneAmbientOverrideRefCnt = 0;
};
