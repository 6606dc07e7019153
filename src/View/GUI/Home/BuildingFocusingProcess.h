#pragma once
#include "Engine/Base/Vec.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "View/SceneManagers/HomeSceneManager.h"

// Flies the world's camera to a building, names it, and flies back after the next touch. Its owner calls OnUpdate each frame until
// the end is reported.
class BuildingFocusingProcess {
public:
    BuildingFocusingProcess(
        const Object& target, const BuildingFocus& settings, HomeBuildingLockUiParam building, std::function<void()> onEnd);

    void OnUpdate();
    void TryStartFocusOut(bool force);                  // by itself only while the building is named
    void FlyBack() { ChangeState(State::FocusOut); }    // from wherever the camera is

private:
    enum class State { FocusIn, FocusInEnd, FocusOut, FocusOutEnd, FocusOutEnd2 };
    struct View {
        Vec3 position;
        Quat rotation;
        float fov = 0;
    };
    void ChangeState(State state);
    void Fly(const View& to, Ease position, Ease rotation, Ease fov) const;

    View _camOrig, _target;
    BuildingFocus _settingData;
    HomeBuildingLockUiParam _building;
    std::function<void()> _endCb;
    State _state{};
    float _stateTime = 0;
    bool _isFirstTouchOver = false;    // the one that began this
    Ref<UiCtrl> _lockUi;
};
