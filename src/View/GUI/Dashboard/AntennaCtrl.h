#pragma once
#include "Engine/Scene/Object.h"

class UILabel;

// Up to four bars that tell how fast the server answers.
class AntennaCtrl : public Component {
public:
    void OnFrame() override;

private:
    std::vector<Ref<Object>> _bars;    // the first stays the longest
    Ref<UILabel> labelForDebug;        // the seconds, for developers
    FIELDS_ON(AntennaCtrl, Component, _bars, labelForDebug)
};
