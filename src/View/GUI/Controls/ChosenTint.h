#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// Gives the text of a tab another colour while the tab is chosen.
class ChosenTint : public Component {
public:
    Color chosen, other;

    void OnLateFrame() override;

private:
    int _shown = -1;    // whether the tab was chosen when the colour was set; -1 at first
    FIELDS_ON(ChosenTint, Component, chosen, other)
};
