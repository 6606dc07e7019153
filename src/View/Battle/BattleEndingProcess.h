#pragma once
#include "Logic/Battle/IActor.h"
#include "View/Camera/CameraPlace.h"

class CameraController;
class CharacterModel;

// The moment after a victory: everybody else goes, the camera comes to one of the heroes, and he is happy.
class BattleEndingProcess {
public:
    // A victory of a stage has a fanfare.
    BattleEndingProcess(bool isStage, std::function<void()> onEnd);

    void Update();    // every frame
    bool HasEnd() const { return _state == State::End; }

    static CameraPlace CalcVictoryCamPos(Vec3 actorPlace, float actorHeading);    // in front of him

private:
    enum class State { None, VictoryAnim, VictoryFx, End };

    void ChangeState(State newState);
    void CelebrateAlone();
    void MoveCamera();
    float TurnToOpenSide(const CameraController& controller) const;    // his heading then
    bool IsCelebrating() const;
    Ref<CharacterModel> GetFocusModel() const;

    State _state = State::None;
    float _stateTime = 0;
    bool _isStage;
    std::function<void()> _onEnd;
    Ref<IActor> _focusActor;    // none when no hero is left
};
