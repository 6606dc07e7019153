#pragma once
#include "View/Camera/ShakeList.h"

#include "Engine/Scene/Object.h"

#include <functional>

// Who drives the camera and wants the automatic pull-back to wait.
enum class AutoZoomHoldFlags { SkillFocus = 1, VictoryCutScene = 2, SkillTestScene = 4, Dialog = 8, TacticPause = 16 };
FLAGS(AutoZoomHoldFlags)

// The rig of the battle camera. It rests at a place, moves back by itself when the fighters spread out, and shakes: the
// camera hangs below it and takes the shakes as its local position.
class CameraController : public Component {
public:
    Ref<Object> _targetCamera;

    Object& cachedTransform() const { return GetObject(); }
    Vec3 GetBasePosition() const { return _basePosition; }
    void SetBasePosition(Vec3 position);
    const Quat& GetBaseRotation() const { return _baseRotation; }
    void SetBaseRotation(const Quat& rotation);
    // Where the rig stands now, for those who drive it themselves.
    Vec3 GetFinalPosition() const { return GetObject().GetPosition(); }
    void SetFinalPosition(Vec3 position) { GetObject().SetPosition(position); }
    Quat GetFinalRotation() const { return GetObject().GetRotation(); }
    void SetFinalRotation(const Quat& rotation) { GetObject().SetRotation(rotation); }

    void ClearOffset();              // the pull-back ends at once
    void ClearOffsetEventually();    // it springs back, whoever held it
    void HoldAutoZoom(AutoZoomHoldFlags reason) { _autoZoomHoldFlags |= reason; }
    void ResumeAutoZoom(AutoZoomHoldFlags reason) { _autoZoomHoldFlags &= ~reason; }

    // A shake that starts during the delay of another gives both its values.
    void StartShake(bool isLocal, Vec3 size, float mass, float duration, float delayTime);
    void ClearShake() { _shakes.Clear(); }

    // The pull-back that the battle wants, in the camera's axes. None outside battles.
    static inline std::function<Vec3()> calcZoomOutAmountForPullshot;

    void OnCreated() override;
    void OnFrame() override;
    void OnFixedStep() override;

private:
    Vec3 _shakeSize{1, 1, 1}, _zoomOut, _zoomOutWant, _basePosition;
    Quat _baseRotation;
    float _shakeMass = 1, _duration = 0;
    bool _isShakeLocal = false, _basePositionInit = false;
    ShakeList _shakes;
    AutoZoomHoldFlags _autoZoomHoldFlags{};
    FIELDS(CameraController, _targetCamera, _shakeSize, _shakeMass, _duration, _isShakeLocal)
};
