/*
 * Moves the world camera during a battle: from room to room, between the views of a room, and back
 * from the fight until everybody fits in. A room move lives in _roomCameraProcess; StepRoomCamera
 * advances it and tells the simulator of the arrival, while UpdateCameraMove draws the places
 * between the steps. Views change the base place of the controller, through a tween unless a skill
 * focus holds the camera. The pull-shot is worked out from that base place as an offset in the
 * camera's axes.
 */
#include "DB/CharacterDef.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Ports/IMainFrame.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Camera/CameraController.h"
#include "View/Model/CharacterAgent.h"

static Ref<CameraController> Controller() { return IMainFrame::Get().GetWorldCameraController(); }

static void SetBase(CameraController& controller, const CameraPlace& place)
{
    controller.SetBaseRotation(place.rot);
    controller.SetBasePosition(place.pos);
}

void BattleSceneManager::RestCameraAt(const CameraPlace& place)
{
    // The place is remembered even when there is no controller to move.
    _roomCamOrigPos = place.pos;
    _roomCamOrigRot = place.rot;
    if (const Ref<CameraController> controller = Controller())
        SetBase(*controller, place);
}

// ---- From room to room ----

// The battle goes on in the step in which the camera arrives; the picture follows.
void BattleSceneManager::StepRoomCamera()
{
    if (!_roomCameraProcess || !IBattleSimulator_::Instance)
        return;
    // The process outlives its arrival by one step, so that UpdateCameraMove can still draw the
    // last stretch. If arrival is in step 10, the simulator hears of it in step 10 and the process
    // goes in step 11.
    if (_roomCameraProcess->IsJobEnd()) {    // by now the picture is there, too
        RestCameraAt(_roomCameraProcess->GetEnd());
        _roomCameraProcess = nullptr;
        return;
    }
    _roomCameraProcess->Update(clocks.gameDelta);
    if (!_roomCameraProcess->IsJobEnd())
        return;
    _roomCamOrigPos = _roomCameraProcess->GetEnd().pos;
    _roomCamOrigRot = _roomCameraProcess->GetEnd().rot;
    // Any other state stays, such as an ending that has begun meanwhile. State and resting place
    // are settled before the simulator is told, because it may go on at once.
    if (_state == State::CameraRoomMoving)
        _state = State::None;
    IBattleSimulator_::Get().OnRoomCameraMoveDone();
}

void BattleSceneManager::UpdateCameraMove()
{
    const Ref<CameraController> controller = Controller();
    if (!_roomCameraProcess || !controller)
        return;
    controller->ClearOffsetEventually();
    // The process moves in steps, the picture more smoothly: the fraction asks for a place between
    // two steps.
    SetBase(*controller, _roomCameraProcess->GetPlace(TimeEx::fixedTimeLerpT));
}

// ---- Views of a room ----

std::string_view BattleSceneManager::GetViewModeSpriteName()
{
    return _roomCamView && _roomCamView->canControl ? "Battle_Button_Control_On" : "Battle_Button_Control_Off";
}

// His box is out of the picture when all its corners lie beyond the same edge.
bool BattleSceneManager::IsVisibleFrom(const CharacterAgent& agent, const Camera& camera)
{
    // Without a model or an actor there is no box to test, and the agent counts as visible.
    const IActor* actor = agent.GetModel() ? agent.GetActor() : nullptr;
    if (!actor)
        return true;
    const Mat4 toPicture = camera.GetProjection() * camera.GetWorldToCamera();
    const float radius = actor->GetRadius(), half = actor->GetModelHeight() / 2;
    int beyond[6] = {};    // corners: left, right, below, above, before and behind
    // The bits of the number choose the corner: 5 is binary 101, so +radius in x, -half in y and
    // +radius in z.
    for (int corner = 0; corner < 8; corner++) {
        const Vec3 place =
            actor->GetPosition() + Vec3{corner & 1 ? radius : -radius, corner & 2 ? half : -half, corner & 4 ? radius : -radius};
        const Vec4 point = toPicture * Vec4{place.x, place.y, place.z, 1};
        // In clip space a point lies inside while x, y and z stay between -w and w. With x = 3 and
        // w = 2 the corner is beyond the right edge, as 3 > 2.
        const float edges[] = {-point.x, point.x, -point.y, point.y, -point.z, point.z};
        for (size_t i = 0; i < std::size(edges); i++)
            beyond[i] += edges[i] > point.w;
    }
    // Corners beyond different edges don't add up. A box larger than the picture, or one lying
    // across its corner, therefore counts as visible.
    return std::ranges::find(beyond, 8) == std::end(beyond);
}

void BattleSceneManager::SetCameraView(const std::string& viewName)
{
    // The choice is kept during the tactical pause, too, but the camera doesn't move to it then.
    _roomCamView = RoomCameraSettings::Get().GetView(IBattleSimulator_::Get().GetRoomCameraName(), viewName);
    if (_roomCamView && !_tacticalPaused)
        ApplyViewModeToCamera(*_roomCamView);
}

// onTweenComplete runs at the end of the tween. Without a controller, or while a skill focus holds
// the camera, no tween starts and it isn't called.
void BattleSceneManager::ApplyViewModeToCamera(const RoomCameraView& view, std::function<void()> onTweenComplete)
{
    const CameraPlace place = RoomCameraProcess::CalcCamPosAtCenterBeacon(IBattleSimulator_::Get().GetRoomIdx(), view);
    const Ref<CameraController> controller = Controller();
    if (!controller)
        return;
    if (_skillFocusProcess) {    // which holds the camera: it will rest in the new view
        // A new base would move the picture at once. The final place is read before and put back
        // after, so nothing jumps, and the process is given the new view as its start.
        const CameraPlace now{controller->GetFinalPosition(), controller->GetFinalRotation()};
        SetBase(*controller, place);
        controller->SetFinalPosition(now.pos);
        controller->SetFinalRotation(now.rot);
        _skillFocusProcess->SetStart(place);
        return;
    }
    // Two tweens at a time would both write the base place.
    tweens::Kill(_camViewTween);
    controller->ClearOffset();
    _camViewTween = TweenCamera(controller, {controller->GetBasePosition(), controller->GetBaseRotation()}, place,
        [controller](const CameraPlace& at) { SetBase(*controller, at); },
        {.duration = BattleVisualSettings::Get().tacticalPause.tacticViewTweenTime,
            .isUnscaled = true,
            .onComplete = std::move(onTweenComplete)});
}

// ---- The pull-shot ----

struct FightExtent {
    // Starts at the lowest number so that the first fighter sets it, and it may stay below zero.
    // With nobody measured railMin remains above railMax, which the caller reads as empty.
    float zoom = std::numeric_limits<float>::lowest();    // back from the fight until everybody is in the picture
    float railMin = std::numeric_limits<float>::max(), railMax = std::numeric_limits<float>::lowest();
};

static FightExtent Measure(
    const BattleSceneManager::Agents& agents, const MathUtil::Frustum3D& view, Vec3 center, Vec3 railDirection)
{
    const auto& factors = BattleVisualSettings::Get().autoZoomOut;
    FightExtent extent;
    for (const Ref<CharacterAgent>& agent : agents) {
        const IActor* actor = agent && agent->GetModel() ? agent->GetActor() : nullptr;
        // Fighters with this flag don't widen the picture.
        if (!actor || Has(actor->GetCNBTFlags(), CNBTFlags::UntilReachGoal))
            continue;
        const Vec3 place = actor->GetPosition();
        const float height = actor->GetModelHeight(), radius = height / 2;
        const Vec3 head = place + Vec3{0, height + factors.headCollisionHOffset, 0};
        extent.zoom = std::max(extent.zoom, view.CalcZoomOutAmountForPullshot(head, radius));
        if (factors.useFootCollision)
            extent.zoom = std::max(
                extent.zoom, view.CalcZoomOutAmountForPullshot(place + Vec3{0, factors.footCollisionHOffset, 0}, radius));
        // How far he stands along the room from its centre; height and sideways distance drop out.
        // With the rail along +z, a fighter at (3, 0, 5) from the centre gives 5.
        const float rail = Dot((place - center).Flat(), railDirection);
        extent.railMin = std::min(extent.railMin, rail);
        extent.railMax = std::max(extent.railMax, rail);
    }
    return extent;
}

// Slides along the room to the middle of the fight, and back until everybody is in the picture. In the camera's axes.
Vec3 BattleSceneManager::CalcZoomOutAmountForPullshot()
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    const Ref<CameraController> controller = Controller();
    // Outside of combat there is no offset, and the rail position goes back to 0 for the next
    // fight.
    const Beacon* center = battle && battle->GetState() == BattleState::Combat ? battle->GetCenterBeacon() : nullptr;
    if (!controller || !center) {
        _currCamRailPos = 0;
        return {};
    }
    const Camera& camera = *IMainFrame::Get().GetWorldCamera();
    const Quat& rot = controller->GetBaseRotation();
    // Measured from the base place and not from the one already zoomed out, otherwise each result
    // would feed into the next.
    const MathUtil::Frustum3D view(controller->GetBasePosition(), rot * Vec3{0, 0, 1}, rot * Vec3{1, 0, 0}, rot * Vec3{0, 1, 0},
        0, std::numeric_limits<float>::max(), camera.fieldOfView, camera.GetAspect());
    const Vec3 railDirection = Quat::Euler({0, center->_heading, 0}) * Vec3{0, 0, 1};
    const FightExtent extent = Measure(_charAgents, view, center->GetObject().GetPosition(), railDirection);

    const bool isEmpty = extent.railMin > extent.railMax;
    float zoom = isEmpty ? 0 : extent.zoom;
    // The limits of the view hold for an empty fight as well: with zoomLow 2 its zoom of 0 becomes
    // 2.
    if (_roomCamView)
        zoom = std::clamp(zoom, _roomCamView->zoomLow, _roomCamView->zoomHigh);
    const float middle = isEmpty ? 0 : (extent.railMin + extent.railMax) / 2;
    // Small shifts of the middle don't move the camera. With a threshold of 1 and a position of 4,
    // a middle of 4.6 changes nothing, while 5.5 is taken over whole.
    if (std::abs(_currCamRailPos - middle) > BattleVisualSettings::Get().autoZoomOut.camRailingThreshold)
        _currCamRailPos = middle;
    // The rail is turned from world into camera axes, where back is -z. With an unturned camera, a
    // rail along +z, position 2 and zoom 5, this gives (0, 0, -3).
    return rot.Inverse() * (railDirection * _currCamRailPos) - Vec3{0, 0, zoom};
}
