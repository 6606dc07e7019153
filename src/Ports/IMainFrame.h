#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Port.h"

#include <string_view>

class Camera;
class CameraController;
class IDollViewController;
enum class WorldCameraHideReason;

// The root of the running client, as screens and scenes know it.
class IMainFrame : public Port<IMainFrame> {
public:
    virtual ~IMainFrame() = default;

    virtual bool IsInitialized() const { return false; }    // all its parts stand

    // ---- The way out ----

    virtual void HandleEscapeKey(bool /*byDashboard*/) {}          // as if the back key was pressed
    virtual void QuitApplication() {}                              // at once
    virtual void MoveToTitleScene(std::string_view /*name*/) {}    // ends the session and forgets all its content

    static inline bool isResetContentGoing = false;

    // ---- The session ----

    virtual void StartOfflineMode() {}    // unless a mode has been chosen
    virtual void CreateGameLogic() {}
    virtual void SetGuildwarNotiConnected(bool) {}    // the server tells this client of the guild war

    // ---- The device ----

    virtual void ApplyDeviceOption() {}                      // after a change of DeviceConfig
    virtual void ApplyFrameRate(int /*frameRateType*/) {}    // another one for a while

    // ---- What everybody looks at ----

    virtual Ref<Camera> GetWorldCamera() { return {}; }
    virtual Ref<CameraController> GetWorldCameraController() { return {}; }
    virtual void HideWorldCamera(WorldCameraHideReason) {}
    virtual void RestoreWorldCamera(WorldCameraHideReason) {}
    virtual Ref<IDollViewController> GetDollViewController() { return {}; }
    virtual void SetReporter(bool /*on*/) {}    // the log on the screen, where a scene has one
    virtual void OnSceneLoaded() {}             // a scene's manager begins
};
