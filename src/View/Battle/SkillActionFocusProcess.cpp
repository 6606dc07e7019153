/*
 * Runs the focus on one skill. The constructor holds the automatic zoom, moves the given fighters
 * to the focus layer and turns the dimming on; each Update then sets the time scale and, in a
 * close-up, draws the camera to the caster. Only a focus without a close-up ends by its duration;
 * a close-up lasts until it is stopped or its caster is gone. PutBack undoes what the constructor
 * did, and Complete also gives back time and camera.
 */
#include "View/Battle/SkillActionFocusProcess.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Math/SpringLerp.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattlePorts.h"
#include "Logic/Common/Layers.h"
#include "Logic/LogicEvents.h"
#include "Ports/IMainFrame.h"
#include "View/Battle/SkillActionCameraController.h"
#include "View/Camera/CameraController.h"
#include "View/Effect/SfxManager.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

static constexpr int noZoom = 255;    // the table's byte for "none"; the developer's switch says -1

SkillActionFocusProcess::SkillActionFocusProcess(
    const CameraPlace& start, const SkillFocus& focus, std::vector<Ref<CharacterAgent>> inFront)
    : _targetActor(*focus.caster),
      _state(focus.zoomType >= 0 && focus.zoomType != noZoom ? State::FocusingIn : State::None),
      _durationTime(std::max(0.01f, focus.duration)),
      _curveIdx(focus.curveIdx),
      _camIdx(focus.camIdx),
      _start(start),
      _camController(IMainFrame::Get().GetWorldCameraController()),
      _inFront(std::move(inFront))
{
    if (_camController)
        _camController->HoldAutoZoom(AutoZoomHoldFlags::SkillFocus);
    for (const Ref<CharacterAgent>& agent : _inFront)
        agent->MoveToSkillActionFocusLayer(true);
    if (SkillActionCameraController::Instance)
        SkillActionCameraController::Get().EnableSkillActionCamera(BattleVisualSettings::Get().skillFocusDimmerColor);
}

// ---- Every frame ----

void SkillActionFocusProcess::Update()
{
    if (_state == State::Completed)
        return;
    if (_state == State::None && _localTime > _durationTime)
        return Complete();
    // A close-up can't go on without its caster. Setting FocusedOut here lets the test below
    // complete the focus in this same call, before MoveCameraClose would use the empty reference.
    if (_state != State::None && !_targetActor)
        _state = State::FocusedOut;
    _localTime += clocks.gameDelta;
    if (_state == State::FocusedOut)
        return Complete();
    SlowTime();
    if (_state != State::None)
        MoveCameraClose();
}

void SkillActionFocusProcess::SlowTime() const
{
    const Curve& curve = BattleVisualSettings::Get().GetSkillFocusCurveAttrib(_curveIdx).timeCurve;
    // The curve is read by the share of the duration: 0.5 seconds into 2 reads it at 0.25. A
    // close-up may outlast its duration, and the share then goes beyond 1. A curve without keys
    // leaves time at normal speed.
    TimeSystem::Get()._instantTimeScale = curve.keys.empty() ? 1 : curve.At(_localTime / _durationTime);
}

void SkillActionFocusProcess::MoveCameraClose()
{
    const auto* agent = dynamic_cast<const CharacterAgent*>(_targetActor->GetProxy());
    // The state stays as it is, so the approach goes on once agent and model are there again.
    if (!agent || !agent->GetModel() || !_camController)
        return;
    constexpr float springStrength = 10;
    const CameraPlace closeUp = GetCloseUp(*agent);
    Object& camera = _camController->GetObject();
    const float share = SpringLerpFactor(springStrength, clocks.gameDelta);
    if (_state == State::FocusingIn)
        camera.SetPosition(Lerp(camera.GetPosition(), closeUp.pos, share));
    // Within 0.001 the approach counts as finished. From then on the position is set outright, so
    // the camera keeps up with a moving caster, while its rotation is still smoothed.
    if (_state == State::Focused || (camera.GetPosition() - closeUp.pos).Length() < 0.001f) {
        camera.SetPosition(closeUp.pos);
        _state = State::Focused;
    }
    camera.SetRotation(Slerp(camera.GetRotation(), closeUp.rot, share));
}

CameraPlace SkillActionFocusProcess::GetCloseUp(const CharacterAgent& caster) const
{
    const BattleVisualSettings& looks = BattleVisualSettings::Get();
    const auto& attrib = looks.GetSkillFocusCamAttrib(_camIdx);
    const Object& model = caster.GetModel()->GetObject();
    const Ref<Collider> body = model.Get<Collider>();
    const Vec3 scale = model.GetWorldScale();
    // In world view the camera keeps its side whichever way the caster faces; otherwise the offset
    // turns with the model.
    const Vec3 offset = looks.skillFocusUseWorldView ? attrib.camOffset : model.GetRotation() * attrib.camOffset;
    const Vec3 front = caster.GetObject().GetForward() * ((body ? body->radius : 0) * scale.x * attrib.forwardBias);
    // Aims at half the body's height, moved forward by a part of its radius. Height 2, radius 0.5,
    // scale 1 and a forwardBias of 1 give a point 1 above the caster's position and 0.5 in front.
    // Without a collider it is the position itself.
    const Vec3 center = caster.GetObject().GetPosition() + front + Vec3{0, (body ? body->height : 0) * scale.y * 0.5f, 0};
    return {center + offset, Quat::LookRotation(-offset)};
}

// ---- The end ----

bool SkillActionFocusProcess::TryStop(const IActor& caster)
{
    // Relies on the order of the enum: FocusedOut and Completed come after Focused, so a focus
    // that is already ending can't be stopped again.
    if (_state > State::Focused || _targetActor.Get() != &caster)
        return false;
    LogicEvents::onShowWorldSpaceUI(true);
    _state = State::FocusedOut;
    _targetActor = nullptr;
    // Layers, dimming and zoom go back at once; time scale and camera wait for Complete in the
    // next Update, which calls this a second time.
    PutBack();
    return true;
}

void SkillActionFocusProcess::StopNow()
{
    _targetActor = nullptr;
    // Completes here and now, for callers that can't wait for another Update.
    if (_state != State::Completed)
        Complete();
    LogicEvents::onShowWorldSpaceUI(true);
}

// Whichever way it ends, the camera is free again.
void SkillActionFocusProcess::Complete()
{
    TimeSystem::Get()._instantTimeScale = 1;
    // A focus still in None has not moved the camera, so its present place is left alone.
    if (_state != State::None && _camController) {
        _camController->GetObject().SetPosition(_start.pos);
        _camController->GetObject().SetRotation(_start.rot);
    }
    PutBack();
    _state = State::Completed;
}

void SkillActionFocusProcess::PutBack()
{
    if (SkillActionCameraController::Instance)
        SkillActionCameraController::Get().DisableSkillActionCamera();
    // The list is emptied before the loop, so a second call finds nobody to move. Agents that have
    // gone meanwhile are skipped.
    for (const Ref<CharacterAgent>& agent : std::exchange(_inFront, {}))
        if (agent)
            agent->MoveToSkillActionFocusLayer(false);
    for (const Ref<Sfx>& sfx : SfxManager::Get().GetSfxes())    // before the cast does, whose next step may come later
        if (sfx && sfx->GetObject().layer == Layers::SkillActionFocus)
            sfx->GetObject().SetLayerDeep(Layers::TransparentFX);
    if (_camController)
        _camController->ResumeAutoZoom(AutoZoomHoldFlags::SkillFocus);
}
