/*
 * Keeps a stack, shared by all nodes, of effect cameras that are on. Update compares the camera
 * with _isOnStack and acts only on a change, so it can run each frame.
 */
#include "View/Effect/SfxCameraNode.h"

#include "Engine/Draw/Bloom.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IMainFrame.h"

#include <utility>

COMPONENT(SfxCameraNode)
COMPONENT(SceneViewCamera)

void SfxCameraNode::OnCreated()
{
    _camera = GetObject().Get<Camera>();
    if (const Ref<Bloom> bloom = GetObject().Get<Bloom>(); bloom && DeviceConfig::instance().useBloomEffect)
        bloom->SetEnabled(true);
}

void SfxCameraNode::Update()
{
    const bool isOn = _camera && _camera->IsEnabled();
    if (isOn == _isOnStack)
        return;
    _isOnStack = isOn;
    if (isOn)
        AddToStack();
    else
        RemoveFromStack();
}

void SfxCameraNode::OnDisabled()
{
    // The flag is cleared with the test, so a node that Update has already taken off is not
    // removed twice.
    if (std::exchange(_isOnStack, false))
        RemoveFromStack();
}

void SfxCameraNode::AddToStack()
{
    // A dead entry would make the stack look occupied, and the main camera would stay on.
    std::erase(_cameraStack, nullptr);
    if (_cameraStack.empty()) {
        Ref<Camera> main = Camera::Main();
        if (!main)
            main = IMainFrame::Get().GetWorldCamera();
        // If this camera is already the main one, there is none to switch off or bring back.
        _orgCamera = main == _camera ? nullptr : main;
        if (_orgCamera)
            _orgCamera->SetEnabled(false);
    }
    _cameraStack.push_back(_camera);
    _camera->GetObject().tag = "MainCamera";
}

void SfxCameraNode::RemoveFromStack()
{
    // Must come before the erase, while this camera can still be the last entry.
    if (_camera && _cameraStack.back() == _camera)
        _camera->GetObject().tag = "Untagged";
    std::erase_if(_cameraStack, [&](const Ref<Camera>& camera) { return !camera || camera == _camera; });
    const Ref<Camera> next = _cameraStack.empty() ? _orgCamera : _cameraStack.back();
    if (next)
        next->SetEnabled(true);
}
