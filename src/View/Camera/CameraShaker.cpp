/*
 * Plays shakes on a target object by writing their sum to its local position each frame, which
 * overwrites any other local position it had.
 */
#include "View/Camera/CameraShaker.h"

#include "Framework/Compat/QvUtilScene.h"
#include "View/Camera/CameraController.h"

COMPONENT(CameraShaker)
COMPONENT(CameraShakerTest)

void CameraShaker::StartShake(bool isLocal, Vec3 size, float mass, float delayTime)
{
    _isLocal = isLocal;
    _size = size;
    _mass = mass;
    QvUtil::WaitForSeconds(this, delayTime, [this] { _shakes.Start(_size, _mass, 0); });
    SetEnabled(true);
}

void CameraShaker::OnFrame()
{
    const Vec3 shake = _shakes.Step(_isLocal ? &GetObject() : nullptr);
    if (_target)
        _target->SetLocalPosition(shake);
}

void CameraShakerTest::OnFrame()
{
    // The exchange clears the trigger as it reads it, so setting it once gives one shake.
    if (std::exchange(_trigger, false))
        GetObject().Get<CameraController>()->StartShake(false, _size, _mass, _duration, 0);
}
