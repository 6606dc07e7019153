#pragma once
#include "Framework/Log/LogType.h"
#include "Framework/Port.h"
#include "Ports/EscapeKey.h"
#include "Ports/SceneId.h"

#include <string>

enum class UiId : int;
struct LoadingScreenDef;

// What the main frame and the scenes ask of the screen manager, which fills it in. Without one the scenes come and go alike.
class ISceneScreens : public Port<ISceneScreens> {
public:
    virtual ~ISceneScreens() = default;

    virtual EscapeKey HandleEscapeKey(bool /*byDashboard*/) { return EscapeKey::Pass; }
    virtual bool OnF5Key() { return false; }
    virtual void CloseAll() {}
    virtual void ShowExceptionMsgBox(LogType, const std::string& /*msg*/, const std::string& /*stackTrace*/) {}

    // ---- Main screens of scenes ----

    virtual void LoadMainUi(UiId, SceneId) {}    // over the present one, which is pushed, if there is any
    virtual void CloseMainUi() {}
    virtual void OnSceneLoadingStart(ScenePush) {}    // keeps what is open for the way back, or drops what is kept
    virtual void PopUi() {}                           // shows again what was kept
    virtual void CloseStackedUis(SceneId) {}
    virtual void RefreshStaticUis() {}                  // everything below the interface root
    virtual void LockUserInput(bool /*isLocked*/) {}    // for the reason SceneLoading, whoever else holds it

    // ---- Between scenes ----

    virtual void ShowLoadingUi(const LoadingScreenDef&) {}    // by its `uiType`, in place of the one that is shown
    virtual void SetLoadingProgress(float) {}                 // 0 to 1
    virtual void HideLoadingUi() {}
};
