#pragma once
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Component.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Time/LazyUpdateType.h"
#include "Ports/IDollViewController.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"

#include <memory>

class GameLogic;

// The root of the running client. It stands from the first scene to the end of the process, drives the logic in every frame and
// fixed step, answers the back key, and looks after pauses, device settings and the way back to the title.
//
// Start: each facility reports itself; with the last one everything else is made, once.
class MainFrame : public Component, public IMainFrame {
public:
    static inline Ref<MainFrame> Instance;
    static MainFrame& Get() { return *Instance; }

    MainFrame();
    ~MainFrame() override;

    bool HasStarted() const { return _started; }
    void TryPostInit();

    bool IsInitialized() const override { return _initialized; }
    void HandleEscapeKey(bool byDashboard) override;
    void QuitApplication() override;
    void MoveToTitleScene(std::string_view titleSceneName) override;
    void StartOfflineMode() override;
    void CreateGameLogic() override;
    void SetGuildwarNotiConnected(bool isConnected) override { _guildwarNotiConnected = isConnected; }
    void ApplyDeviceOption() override;
    void ApplyFrameRate(int frameRateType) override;
    Ref<Camera> GetWorldCamera() override;
    Ref<Camera> GetUiCamera() const;
    Ref<CameraController> GetWorldCameraController() override;
    void HideWorldCamera(WorldCameraHideReason reason) override;
    void RestoreWorldCamera(WorldCameraHideReason reason) override;
    Ref<IDollViewController> GetDollViewController() override;
    void SetReporter(bool on) override;
    void OnSceneLoaded() override;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnFixedStep() override;
    void OnAppPaused(bool paused) override;
    void OnAppQuit() override;
    void OnDestroyed() override;

private:
    void OnMainFrameFacilityCreated(MainFrameFacilityFlags flag);
    void PostInit();
    void CreateSubsystem(std::string_view name, bool underUiRoot);
    void HandleKey(std::string_view key);
    void OnLanguageChanged();
    void OnLazyUpdate(LazyUpdateType type);
    void AskAndQuitApplication();
    void OnResumed();
    void ResetContent();

    MainFrameFacilityFlags _facilityCreatedFlags{};
    bool _postInitCalled = false, _initialized = false, _started = false;
    std::unique_ptr<GameLogic> _gameLogic;    // for the length of a session
    LazyClock _lazyClock;
    INetScreens::CloseBox _closeQuitBox;    // while the question is open
    bool _guildwarNotiConnected = false;
    Ref<Camera> _worldCamera;
    Ref<IDollViewController> _dollViewController;
};
