#pragma once
#include "Engine/Scene/Component.h"

// An icon inside a label: it keeps to the left of the letters, whatever they are. In centred texts both stand in the middle
// together, as the price on a button does.
class BesideText : public Component {
public:
    float gap = 8;

    void OnLateFrame() override;
    void OnDisabled() override { ShiftLabel(0); }    // the letters stand alone again

private:
    void ShiftLabel(float shift);

    float _shift = 0;    // of the label, for the icon's sake
    FIELDS_ON(BesideText, Component, gap)
};
