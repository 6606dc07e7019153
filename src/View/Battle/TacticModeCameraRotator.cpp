/*
 * Swings the camera around a fixed point of the battlefield by finger drag. Init() finds that
 * point and its distance from the current view. DragStart() notes the finger and the shaft, and
 * DragUpdate() works out a new base pose from those start values each time, so no error builds up
 * over a drag. The result goes to the CameraController as its base, on which the pull-back still
 * adds. CanTurn() has to hold before anything here reaches for the camera, the controller or the
 * beacon.
 */
#include "View/Battle/TacticModeCameraRotator.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Object.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Ports/IMainFrame.h"
#include "View/Camera/CameraController.h"

static Vec2 GetFinger()
{
    const Touch* touch = UICamera::CurrentTouch();
    // Both axes are divided by the width, so a pixel turns as far upwards as sideways. On a screen
    // 2000 wide, 500 pixels are 0.25, which is 45 degrees.
    return touch ? touch->position * (1 / float(screen::Width())) : Vec2{};
}

// None for a ray that runs along the plane or away from it.
static std::optional<Vec3> FindOnPlane(Vec3 from, Vec3 direction, Vec3 planePoint, Vec3 normal)
{
    const float approach = Dot(direction, normal), distance = Dot(planePoint - from, normal);
    // The test for 0 must come first, as it guards the division.
    if (approach == 0 || distance / approach <= 0)
        return {};
    return from + direction * (distance / approach);
}

bool TacticModeCameraRotator::CanTurn() const
{
    const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera();
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    return camera && camera == Camera::Main() && IMainFrame::Get().GetWorldCameraController() && battle
        && battle->GetCenterBeacon();
}

// The centre is what the middle of the screen shows on an upright plane through the room's own centre.
void TacticModeCameraRotator::Init()
{
    // Off until a centre is found, so each early return below leaves DragUpdate() idle unless it
    // is forced.
    _dragging = false;
    _disabled = true;
    if (!CanTurn())
        return;
    const CameraController& controller = *IMainFrame::Get().GetWorldCameraController();
    const Vec2 middle{float(screen::Width() / 2), float(screen::Height() / 2)};
    const Vec3 place = controller.GetObject().GetPosition();
    const Vec3 right = controller.GetObject().GetRotation() * Vec3{1, 0, 0};
    // The cross product with the up axis has no y part, so the plane stays upright however far the
    // camera is pitched.
    const Vec3 normal = -Cross({0, 1, 0}, right).Normalized();
    const auto hit = FindOnPlane(place, IMainFrame::Get().GetWorldCamera()->ScreenToRay(middle).direction,
        IBattleSimulator_::Get().GetCenterBeacon()->GetObject().GetPosition(), normal);
    if (!hit)
        return;
    _disabled = false;
    _centerPos = *hit;
    _camDistance = (_centerPos - place).Length();
    CalcDragStartValues();
}

void TacticModeCameraRotator::CalcDragStartValues()
{
    _startMousePos = _currMousePos = GetFinger();
    _startShaftRot = ReverseEuler(IMainFrame::Get().GetWorldCameraController()->GetObject().GetRotation().ToEuler());
}

void TacticModeCameraRotator::DragStart()
{
    if (!CanTurn()) {
        _dragging = false;
    } else if (!_dragging) {
        // Not repeated during a drag: new start values would drop the way already made.
        CalcDragStartValues();
        _dragging = true;
    }
}

void TacticModeCameraRotator::DragUpdate(bool forcely)
{
    if (!forcely && (_disabled || !_dragging))
        return;
    if (!CanTurn()) {
        _dragging = false;
        return;
    }
    // A forced call without a drag keeps the last finger position. Right after Init() it equals
    // the start, so only the limits change the view.
    if (_dragging)
        _currMousePos = GetFinger();
    const auto& limits = BattleVisualSettings::Get().tacticalPause;
    const Vec3 shaft = CalcFinalShaftRot(_startShaftRot, _currMousePos - _startMousePos, limits.minPitch, limits.maxPitch);
    CameraController& controller = *IMainFrame::Get().GetWorldCameraController();
    controller.SetBasePosition(_centerPos + Quat::Euler(shaft) * Vec3{0, 0, _camDistance});
    controller.SetBaseRotation(Quat::Euler(ReverseEuler(shaft)));
}

Vec3 TacticModeCameraRotator::CalcFinalShaftRot(Vec3 startShaftRot, Vec2 fingerWay, float minPitch, float maxPitch)
{
    constexpr float degreesPerScreen = 180;
    const float pitch = MathUtil::NormalizeHeadingInDegree(startShaftRot.x + fingerWay.y * degreesPerScreen + 180) - 180;
    // Seen from the centre the pitch is negative, so the limits swap places and signs. With limits
    // 20 and 60, a start of -30 and a way of 0.1 give -12, which is clamped to -20.
    return {std::clamp(pitch, -maxPitch, -minPitch), startShaftRot.y + fingerWay.x * degreesPerScreen, startShaftRot.z};
}
