#pragma once
#include "Engine/Scene/Object.h"

// An effect that flies: a missile, an arrow. The battle moves it in steps; here it glides from step to step.
class SfxProjectile : public Component {
public:
    void Move(Vec3 from, Vec3 to);    // during one step of the battle

    void OnFrame() override;
    void OnDisabled() override { _isFlying = false; }

private:
    void LetGo();

    bool _orientToPath = true;
    bool _isFlying = false;
    Vec3 _from, _to;
    double _stepTime = 0;    // of the battle's step that moved it last
    FIELDS_ON(SfxProjectile, Component, _orientToPath)
};
