/*
 * Takes the camera to a building and back as a chain of states that OnUpdate advances. ChangeState
 * does the work of entering a state, such as starting a flight or opening the popup. The tweens
 * run by themselves, so _stateTime measures the same durTime to tell when a flight is over.
 */
#include "View/GUI/Home/BuildingFocusingProcess.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UICamera.h"
#include "Ports/IMainFrame.h"
#include "View/GUI/Base/GuiManager.h"

#include <utility>

static constexpr float durTime = 0.5f;    // of a flight

BuildingFocusingProcess::BuildingFocusingProcess(
    const Object& target, const BuildingFocus& settings, HomeBuildingLockUiParam building, std::function<void()> onEnd)
    : _target{target.GetPosition(), target.GetRotation(), settings.fovOnFocused},
      _settingData(settings),
      _building(std::move(building)),
      _endCb(std::move(onEnd))
{
    // Has to be saved before the first flight moves the camera, as this is the view to return to.
    if (const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera())
        _camOrig = {camera->GetObject().GetPosition(), camera->GetObject().GetRotation(), camera->fieldOfView};
    ChangeState(State::FocusIn);
}

void BuildingFocusingProcess::Fly(const View& to, Ease position, Ease rotation, Ease fov) const
{
    const Ref<Camera> camera = IMainFrame::Get().GetWorldCamera();
    if (!camera)
        return;
    const Ref<Object> object = &camera->GetObject();
    const auto fly = [&](Ease ease, std::function<void(float)> set) {
        // Position, rotation and field of view each get a tween, since each has its own ease. The
        // setters keep their start values by copy because they run after Fly has returned: from 60
        // to 40, a share of 0.5 gives 50.
        tweens::Number(object, 0, 1, std::move(set), {.duration = durTime, .ease = ease});
    };
    fly(position,
        [object, from = object->GetPosition(), to](float share) { object->SetPosition(Lerp(from, to.position, share)); });
    fly(rotation,
        [object, from = object->GetRotation(), to](float share) { object->SetRotation(Slerp(from, to.rotation, share)); });
    fly(fov, [camera, from = camera->fieldOfView, to](float share) { camera->fieldOfView = from + (to.fov - from) * share; });
}

void BuildingFocusingProcess::ChangeState(State state)
{
    _state = state;
    _stateTime = 0;
    const BuildingFocus& ease = _settingData;
    if (state == State::FocusIn)
        Fly(_target, ease.focusInPosLerp, ease.focusInRotLerp, ease.focusInFovLerp);
    if (state == State::FocusInEnd)
        _lockUi = GuiManager::Get().ShowPopup(_building);
    if (state == State::FocusOut) {
        Fly(_camOrig, ease.focusOutPosLerp, ease.focusOutRotLerp, ease.focusOutFovLerp);
        if (const Ref<UiCtrl> open = std::exchange(_lockUi, nullptr))
            open->Close();
    }
}

void BuildingFocusingProcess::OnUpdate()
{
    _stateTime += clocks.gameDelta;
    const bool isTouched = UICamera::IsAnythingDown();
    // The touch that opened this may still be down, so touches count only after a frame without
    // one.
    _isFirstTouchOver |= !isTouched;
    if (isTouched && _isFirstTouchOver)
        TryStartFocusOut(false);
    if (_state == State::FocusInEnd && (!_lockUi || _lockUi->GetUiState() == UiState::WillDestroy))
        TryStartFocusOut(true);    // it was closed by itself
    // At most one of these steps is taken per frame. The end is reported once the touch is
    // released and 0.1 s more have passed. _endCb is emptied before the call, so it runs only
    // once.
    if (_state == State::FocusIn && _stateTime > durTime)
        ChangeState(State::FocusInEnd);
    else if (_state == State::FocusOut && _stateTime > durTime)
        ChangeState(State::FocusOutEnd);
    else if (_state == State::FocusOutEnd && !isTouched)
        ChangeState(State::FocusOutEnd2);
    else if (_state == State::FocusOutEnd2 && _stateTime > 0.1f && _endCb)
        std::exchange(_endCb, nullptr)();
}

void BuildingFocusingProcess::TryStartFocusOut(bool force)
{
    // In other states the request is dropped, so a touch during a flight changes nothing. force
    // covers a popup that is already gone.
    if (_state == State::FocusInEnd && (force || _lockUi))
        ChangeState(State::FocusOut);
}
