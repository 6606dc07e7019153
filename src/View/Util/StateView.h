#pragma once
#include "Engine/Scene/Component.h"

#include <string>

// On a label of a developer's screen: shows what the game writes for its name. See IStateView.
class StateView : public Component {
public:
    void OnFirstFrame() override;

private:
    std::string _name;
    FIELDS_ON(StateView, Component, _name)
};
