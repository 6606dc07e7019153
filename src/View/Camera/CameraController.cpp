/*
 * Puts the battle camera's rig together each frame from a base pose and a pull-back. OnFixedStep()
 * sets the pull-back that is wanted, OnFrame() lets the real one spring towards it, and the shakes
 * go to the target camera alone, so they never creep into the base.
 */
#include "View/Camera/CameraController.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Math/SpringLerp.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/DeveloperConfig.h"

COMPONENT(CameraController)

void CameraController::OnCreated() { _baseRotation = GetObject().GetRotation(); }

void CameraController::SetBasePosition(Vec3 position)
{
    _basePosition = position;
    _basePositionInit = true;
    GetObject().SetPosition(_basePosition + _zoomOut);
}

void CameraController::SetBaseRotation(const Quat& rotation)
{
    _baseRotation = rotation;
    GetObject().SetRotation(rotation);
}

void CameraController::ClearOffset() { _zoomOut = _zoomOutWant = {}; }
void CameraController::ClearOffsetEventually()
{
    _autoZoomHoldFlags = {};
    _zoomOutWant = {};
}

void CameraController::StartShake(bool isLocal, Vec3 size, float mass, float duration, float delayTime)
{
    _isShakeLocal = isLocal;
    _shakeSize = size;
    _shakeMass = mass;
    _duration = duration;
    QvUtil::WaitForSeconds(this, delayTime, [this] { _shakes.Start(_shakeSize, _shakeMass, _duration); });
    SetEnabled(true);
}

void CameraController::OnFrame()
{
    // If nobody has set a base position by the first frame, the rig rests where the scene put it.
    if (!_basePositionInit) {
        SetBasePosition(GetObject().GetPosition());
        _baseRotation = GetObject().GetRotation();
    }
    // With a flag set the pull-back stays as it is, neither growing nor springing back.
    if (_autoZoomHoldFlags == AutoZoomHoldFlags{})
        _zoomOut = SpringLerp(_zoomOut, _zoomOutWant, BattleVisualSettings::Get().autoZoomOut.springStrength, clocks.gameDelta);
    // TacticPause alone does not stop this: the pull-back is frozen, yet a new base still shows.
    if (!Has(_autoZoomHoldFlags, AutoZoomHoldFlags::SkillFocus | AutoZoomHoldFlags::VictoryCutScene)) {
        GetObject().SetPosition(_basePosition + _zoomOut);
        GetObject().SetRotation(_baseRotation);
    }
    // Steps without a target camera too, so that finished shakes are dropped.
    const Vec3 shake = _shakes.Step(_isShakeLocal ? &GetObject() : nullptr);
    if (_targetCamera)
        _targetCamera->SetLocalPosition(shake);
}

void CameraController::OnFixedStep()
{
    if (DeveloperConfig::Get().battle.supressAutoZoomOut)
        return;
    _zoomOutWant = {};
    // The wish comes in the camera's axes, but _zoomOut is added to a world position.
    if (calcZoomOutAmountForPullshot && _targetCamera)
        _zoomOutWant = _targetCamera->GetLocalToWorld().Vector(calcZoomOutAmountForPullshot());
}
