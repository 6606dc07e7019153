/*
 * Sets up two further cameras beside the world camera and switches them on and off together. At
 * creation the world camera gives up the focus and dimmer layers, so it doesn't draw what is moved
 * onto them. While the action camera is active it copies the world camera's place, angle and
 * planes late in each frame, and bloom passes from the world camera to it if the device options
 * allow bloom.
 */
#include "View/Battle/SkillActionCameraController.h"

#include "Engine/Draw/Bloom.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Common/Layers.h"
#include "Logic/Option/DeviceConfig.h"

COMPONENT(SkillActionCameraController)

static Ref<Camera> MakeCamera(const char* name, Object& worldCamera)
{
    // Having the same parent as the world camera lets OnLateFrame copy local position and rotation
    // without converting them.
    const Ref<Object> object = QvUtil::InstantiatePrefabByName(name, Ref<Object>(worldCamera.GetParent()));
    object->SetActive(false);
    return object->Get<Camera>();
}

void SkillActionCameraController::OnCreated()
{
    Instance = this;
    _worldCamera = GetObject().Get<Camera>();
    _worldCamera->layerMask &= ~(LayerMasks::SkillActionFocus | LayerMasks::SkillActionDimmer);
    _dimmerCamera = MakeCamera("SkillActionDimmerCamera", GetObject());
    _actionCamera = MakeCamera("SkillActionFocusCamera", GetObject());
    _dimmerRenderer = _dimmerCamera->GetObject().FindDown<MeshRenderer>(true);
    _worldCamBloom = GetObject().Get<Bloom>();
    _actionCamBloom = _actionCamera->GetObject().Get<Bloom>();
}

void SkillActionCameraController::OnDestroyed()
{
    // These cameras are siblings of this object, not its children, so they don't go with it and
    // have to be destroyed here.
    for (const Ref<Camera>& camera : {_dimmerCamera, _actionCamera})
        if (camera)
            world::Destroy(Ref<Object>(camera->GetObject()));
}

// After the world camera has got its place, and its angle for the shape of the screen.
void SkillActionCameraController::OnLateFrame()
{
    if (!_actionCamera->GetObject().IsActive())
        return;
    Object& object = _actionCamera->GetObject();
    object.SetLocalPosition(GetObject().GetLocalPosition());
    object.SetLocalRotation(GetObject().GetLocalRotation());
    _actionCamera->nearPlane = _worldCamera->nearPlane;
    _actionCamera->farPlane = _worldCamera->farPlane;
    _actionCamera->fieldOfView = _worldCamera->fieldOfView;
}

void SkillActionCameraController::EnableSkillActionCamera(Color color)
{
    _dimmerCamera->SetActive(true);
    _actionCamera->SetActive(true);
    ShineOnWorld(false);
    _dimmerRenderer->GetMaterial()->SetColor(PropertyOf("_TintColor"), color);
}

void SkillActionCameraController::DisableSkillActionCamera()
{
    _dimmerCamera->SetActive(false);
    _actionCamera->SetActive(false);
    ShineOnWorld(true);
}

void SkillActionCameraController::ShineOnWorld(bool isOnWorld)
{
    // With bloom off in the device options nothing is touched, so ending a focus can't switch it
    // on against that setting.
    if (!DeviceConfig::instance().useBloomEffect || !_worldCamBloom)
        return;
    _worldCamBloom->SetEnabled(isOnWorld);
    // The action camera may have no bloom; the world's is switched off all the same while the
    // focus lasts.
    if (_actionCamBloom)
        _actionCamBloom->SetEnabled(!isOnWorld);
}
