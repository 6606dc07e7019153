#pragma once
#include "Engine/Draw/Camera.h"

// The order in which the game's cameras draw.
namespace CameraDepth {
    constexpr int ClearCamera = -10, ClearCamera2_ForResolutionWork = -9, WorldCamera = 1, WorldUiCamera = 2, UICamera = 100;
}

struct CameraPose {
    Vec3 position, rotation;    // in the world; local, in degrees
    float nearClip = 0, farClip = 0, fov = 0;
};

// Looks through all cameras: for setting things up, not for every frame.
namespace CameraUtil {
    Ref<Camera> GetCamera(int depth);
    Ref<Camera> FindMainCamera();
    CameraPose GetCameraPose(const Camera& cam);
    void SetCameraPose(Camera& cam, const CameraPose& pose);
}
