#pragma once
#include "Engine/Scene/Component.h"

// State machine of a model: triggers move it between states at once, inside the call that sets them. The states stand in
// a text under content/Animators.

using AnimId = uint32_t;                   // a fixed hash of a state's or parameter's name, never 0
AnimId AnimHash(std::string_view name);    // "Base Layer.Idle" for states, "DoIdle" for parameters

struct AnimatorState {
    AnimId id = 0;                           // 0: none
    float length = 0, normalizedTime = 0;    // 0 to 1, from 0 again when it loops
};

class Animator : public Component {
public:
    std::string controller;    // "Animators/Figure"
    float speed = 1;           // 0 freezes

    void SetInt(AnimId parameter, int value);
    int GetInt(AnimId parameter) const;
    void SetTrigger(AnimId trigger);
    void ResetTrigger(AnimId trigger);
    bool IsTriggered(AnimId trigger) const;    // until a state consumes it
    void PlayNow(AnimId state);
    bool HasState(AnimId state) const;
    AnimatorState GetCurrent() const;
    AnimatorState GetNext() const { return {}; }    // states change at once: nothing is ever under way
    std::string_view GetPose() const;               // the pose clip of the current state, for whoever draws the model

    void OnAnimate() override;

private:
    const struct AnimatorController& GetController() const;
    void Enter(int state);

    mutable const AnimatorController* _controller = nullptr;
    int _state = 0;
    float _time = 0;
    std::vector<std::pair<AnimId, int>> _parameters;
    FIELDS_ON(Animator, Component, controller, speed)
};
