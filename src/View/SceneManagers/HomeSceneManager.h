#pragma once
#include "Engine/Scene/Tween.h"
#include "View/SceneManagers/SceneManager.h"

// The home realm. While nobody touches it for a while, its interface parks: it moves away until the next tap.
class HomeSceneManager : public SceneManager {
public:
    // None in other scenes.
    static Ref<HomeSceneManager> Find() { return Ref<HomeSceneManager>(dynamic_cast<HomeSceneManager*>(Instance.Get())); }

    void SetParkingTime(float seconds) { _parkingTime = seconds; }
    bool IsParking() const { return _isParking; }

    void OnInit() override;
    void OnPostInit() override { _state = State::Idle; }
    void OnUpdate() override { UpdateParkingUi(); }
    void OnClick(Object* object) override;
    void OnPress(Object* object, bool pressed) override;
    void OnDragStart(Object* object) override;
    void OnDrag(Object* object, Vec2) override { OnDragEnd(object); }
    void OnDragEnd(Object* object) override;
    bool OnEscapeKey() override;    // closes the chat before anybody is asked whether to quit
    void OnSceneMainUiPushed(bool pushed) override;
    bool CanUseMenuButton() const override;    // at home only once everything is there
    bool IsReadyForTutorial() const override { return _state == State::Idle; }

private:
    enum class State { Init, Idle };

    static bool IsAtLobby();
    void UpdateParkingUi();
    void Park(bool isParking);

    State _state = State::Init;
    bool _isParking = false, _isPress = false;
    float _parkingTime = 60, _idleTime = 0, _pressTime = 0;    // seconds
    FIELDS_ON(HomeSceneManager, SceneManager)
};

// How the camera flies to a building.
struct BuildingFocus {
    float fovOnFocused = 30;
    Ease focusInPosLerp{}, focusOutPosLerp{}, focusInRotLerp{}, focusOutRotLerp{}, focusInFovLerp{}, focusOutFovLerp{};
    FIELDS(BuildingFocus, fovOnFocused, focusInPosLerp, focusOutPosLerp, focusInRotLerp, focusOutRotLerp, focusInFovLerp,
        focusOutFovLerp)
};

class HomeSceneData : public SceneData {
public:
    BuildingFocus buildingFocus;

private:
    FIELDS_ON(HomeSceneData, SceneData, buildingFocus)
};
