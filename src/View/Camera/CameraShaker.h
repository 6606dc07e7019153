#pragma once
#include "View/Camera/ShakeList.h"

#include "Engine/Scene/Object.h"

// Shakes any scene object. Each shake dies away from its beginning on.
class CameraShaker : public Component {
public:
    Ref<Object> _target;

    void StartShake(bool isLocal, Vec3 size, float mass, float delayTime);
    Vec3 GetTargetPos() const { return _target->GetPosition(); }
    void SetTargetPos(Vec3 position) { _target->SetPosition(position); }
    Quat GetTargetRot() const { return _target->GetRotation(); }
    void SetTargetRot(const Quat& rotation) { _target->SetRotation(rotation); }
    void OnFrame() override;

private:
    Vec3 _size{1, 1, 1};
    float _mass = 1;
    bool _isLocal = false;
    ShakeList _shakes;
    FIELDS(CameraShaker, _target, _size, _mass, _isLocal)
};

// For developers: shakes the rig of the same object whenever the trigger is set.
class CameraShakerTest : public Component {
public:
    void OnFrame() override;

private:
    Vec3 _size;
    float _mass = 0, _duration = 0;
    bool _trigger = false;
    FIELDS(CameraShakerTest, _size, _mass, _duration, _trigger)
};
