#pragma once
#include "Engine/Scene/Component.h"

// Lets an effect's clip slow the whole game down or speed it up.
class SfxTimeController : public Component {
public:
    void OnFrame() override;
    void OnDisabled() override;

private:
    float _timeRate = 1;
    static inline SfxTimeController* _last = nullptr;    // whose rate is in force
    FIELDS_ON(SfxTimeController, Component, _timeRate)
};
