/*
 * Lets an effect drive the main camera, by copying a pose onto it each frame or by starting a
 * shake when enabled.
 */
#include "View/Effect/SfxCameraController.h"

#include "Ports/IMainFrame.h"
#include "View/Camera/CameraController.h"

COMPONENT(SfxCameraController)
COMPONENT(SfxCameraShake)

void SfxCameraController::OnEnabled()
{
    _camera = Camera::Main();
    if (_camera)
        _oldCameraPose = CameraUtil::GetCameraPose(*_camera);
}

void SfxCameraController::OnFrame()
{
    const Ref<Camera> camera = Camera::Main();
    if (!camera)
        return;
    camera->GetObject().SetPosition(GetObject().GetPosition());
    camera->GetObject().SetRotation(GetObject().GetRotation());
}

void SfxCameraController::OnDisabled()
{
    // The pose returns to the camera that it came from, even if another is the main one by now.
    if (_camera)
        CameraUtil::SetCameraPose(*_camera, _oldCameraPose);
}

void SfxCameraShake::OnEnabled()
{
    const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController();
    if (!controller || !Camera::Main())
        return;
    // Cleared first, so the new shake replaces one that is still running.
    controller->ClearShake();
    controller->StartShake(_cameraLocal, _shakeSize, _shakeMass, 0, _shakeDelayTime);
}
