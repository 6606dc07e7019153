/*
 * Finds cameras by depth and copies their pose out and in.
 */
#include "View/Camera/CameraUtil.h"

#include "Engine/Scene/Object.h"

Ref<Camera> CameraUtil::GetCamera(int depth)
{
    // The first camera with exactly this depth wins.
    for (const Ref<Camera>& camera : Camera::All())
        if (camera->depth == float(depth))
            return camera;
    return {};
}

Ref<Camera> CameraUtil::FindMainCamera() { return Camera::Main(); }

CameraPose CameraUtil::GetCameraPose(const Camera& cam)
{
    const Object& object = cam.GetObject();
    return {object.GetPosition(), object.GetLocalRotation().ToEuler(), cam.nearPlane, cam.farPlane, cam.fieldOfView};
}

// The rotation is local, so a saved pose gives back the same view only while the camera's parent
// is turned as it was then.
void CameraUtil::SetCameraPose(Camera& cam, const CameraPose& pose)
{
    cam.GetObject().SetPosition(pose.position);
    cam.GetObject().SetLocalRotation(Quat::Euler(pose.rotation));
    cam.nearPlane = pose.nearClip;
    cam.farPlane = pose.farClip;
    cam.fieldOfView = pose.fov;
}
