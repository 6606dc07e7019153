/*
 * Declares the screens' side of ISceneScreens, through which scenes open, close, lock and refresh
 * screens without knowing GuiManager; the only state is the loading screen between two scenes.
 */
#pragma once
#include "Engine/Base/Ref.h"
#include "Ports/ISceneScreens.h"

class LoadingUi;

// What the scenes ask of the screens.
class SceneScreens : public ISceneScreens {
public:
    EscapeKey HandleEscapeKey(bool byDashboard) override;
    bool OnF5Key() override;
    void CloseAll() override;
    void ShowExceptionMsgBox(LogType type, const std::string& msg, const std::string& stackTrace) override;

    void LoadMainUi(UiId uiId, SceneId sceneId) override;
    void CloseMainUi() override;
    void OnSceneLoadingStart(ScenePush push) override;
    void PopUi() override;
    void CloseStackedUis(SceneId sceneId) override;
    void RefreshStaticUis() override;
    void LockUserInput(bool isLocked) override;

    void ShowLoadingUi(const LoadingScreenDef& def) override;
    void SetLoadingProgress(float progress) override;
    void HideLoadingUi() override;

private:
    // Null before ShowLoadingUi, after HideLoadingUi, and when no loading screen could be made;
    // the progress is then dropped.
    Ref<LoadingUi> _loadingUi;
};
