#pragma once
#include "Engine/Scene/Component.h"

// State machine of a model: triggers move it between states at once, inside the call that sets them. The states stand in
// a text under content/Animators.

using AnimId = uint32_t;                        // a fixed hash of a state's or parameter's name, never 0
AnimId AnimHash(std::string_view name);         // "Base Layer.Idle" for states, "DoIdle" for parameters

struct AnimatorState {
    AnimId id = 0;                              // 0: none
    float length = 0, normalizedTime = 0;
};

class Animator : public Component {
public:
    std::string controller;                     // "Animators/Figure"
    float speed = 1;                            // 0 freezes

    void SetInt(AnimId parameter, int value);
    int GetInt(AnimId parameter) const;
    void SetTrigger(AnimId trigger);
    void ResetTrigger(AnimId trigger);
    bool IsTriggered(AnimId trigger) const;     // until a state consumes it
    void PlayNow(AnimId state);
    bool HasState(AnimId state) const;
    AnimatorState GetCurrent() const;
    AnimatorState GetNext() const;              // none outside a transition
    std::string_view GetPose() const;           // the pose clip of the current state, for whoever draws the model

    void OnCreated() override;
    void Advance(float gameDelta);

private:
    const struct AnimatorController* _controller = nullptr;
    int _state = -1;
    float _time = 0;
    std::vector<std::pair<AnimId, int>> _parameters;
    FIELDS_ON(Animator, Component, controller, speed)
};
