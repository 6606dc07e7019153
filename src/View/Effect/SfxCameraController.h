#pragma once
#include "View/Camera/CameraUtil.h"

// The main camera stands where this object stands, as long as the effect plays.
class SfxCameraController : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    Ref<Camera> _camera;    // whose pose was kept
    CameraPose _oldCameraPose;
    FIELDS_ON(SfxCameraController, Component)
};

// Shakes the world's camera once, when the effect begins.
class SfxCameraShake : public Component {
public:
    void OnEnabled() override;

private:
    bool _cameraLocal = false;
    Vec3 _shakeSize;
    float _shakeMass = 0, _shakeDelayTime = 0;
    FIELDS_ON(SfxCameraShake, Component, _cameraLocal, _shakeSize, _shakeMass, _shakeDelayTime)
};
