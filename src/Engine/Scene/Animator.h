#pragma once
#include "Engine/Scene/Component.h"

// State machine of a model: triggers move it between states at once, inside the call that sets them. The states stand in
// a text under content/Animators.

using AnimKey = uint32_t;    // a fixed hash of a state's or parameter's name, never 0
// "Base Layer.Idle" for states, "DoIdle" for parameters.
constexpr AnimKey AnimHash(std::string_view name)
{
    AnimKey hash = 2166136261;
    for (const char letter : name)
        hash = (hash ^ uint8_t(letter)) * 16777619;
    return hash ? hash : 1;
}

struct AnimatorState {
    AnimKey id = 0;                          // 0: none
    float length = 0, normalizedTime = 0;    // 0 to 1, from 0 again when it loops
};

class Animator : public Component {
public:
    std::string controller;    // "Animators/Figure"
    float speed = 1;           // 0 freezes

    void SetInt(AnimKey parameter, int value);
    int GetInt(AnimKey parameter) const;
    void SetTrigger(AnimKey trigger);
    void ResetTrigger(AnimKey trigger);
    bool IsTriggered(AnimKey trigger) const;    // until a state consumes it
    void PlayNow(AnimKey state);
    bool HasState(AnimKey state) const;
    float GetLength(AnimKey state) const;    // seconds, 0 without such a state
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
    std::vector<std::pair<AnimKey, int>> _parameters;
    FIELDS_ON(Animator, Component, controller, speed)
};
