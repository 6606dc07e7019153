#pragma once
#include "Engine/Base/Ref.h"
#include "Logic/Battle/IActor.h"
#include "View/Battle/RoomCameraProcess.h"

#include <vector>

class CameraController;
class CharacterAgent;
struct SkillFocus;

// One skill in the limelight: time slows down along a curve, the world goes dark behind those whom the skill concerns, and for
// some skills the camera comes close to the caster.
class SkillActionFocusProcess {
public:
    // `start` is where the camera goes back to.
    SkillActionFocusProcess(const CameraPlace& start, const SkillFocus& focus, std::vector<Ref<CharacterAgent>> inFront);

    void Update();    // every frame
    bool IsCloseUp() const { return _state == State::FocusingIn || _state == State::Focused; }
    bool HasEnd() const { return _state == State::Completed; }

    bool TryStop(const IActor& caster);    // with the next frame; false when the focus is not on him
    void StopNow();

    const IActor* GetTargetActor() const { return _targetActor.Get(); }    // none once it was stopped
    const CameraPlace& GetStart() const { return _start; }
    void SetStart(const CameraPlace& start) { _start = start; }

private:
    enum class State { None /* without a close-up */, FocusingIn, Focused, FocusedOut, Completed };

    void Complete();
    void PutBack();
    void SlowTime() const;
    void MoveCameraClose();
    CameraPlace GetCloseUp(const CharacterAgent& caster) const;

    Ref<IActor> _targetActor;
    State _state;
    float _localTime = 0, _durationTime;
    int _curveIdx, _camIdx;
    CameraPlace _start;
    Ref<CameraController> _camController;
    std::vector<Ref<CharacterAgent>> _inFront;    // their models may change meanwhile
};
