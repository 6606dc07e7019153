#pragma once
#include "View/Effect/Sfx.h"

// Takes its object to a goal on a bent way, each time around another side. The clip says how far it is: "SfxCurveTweenPos.lerpT".
class SfxCurveTweenPos : public Component {
public:
    void OnEnabled() override { _hasBegun = false; }
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Begin();

    float _lerpT = 0;
    float _tweakSize = 0;                // how far it bends
    int _resourceSlotForGoalPos = -1;    // the slot that holds the goal; -1: the one here
    Vec3 _toPos;

    bool _hasBegun = false;
    Vec3 _home, _fromPos, _goal, _tweak;    // in the effect; in the world
    FIELDS_ON(SfxCurveTweenPos, Component, _lerpT, _tweakSize, _resourceSlotForGoalPos, _toPos)
};
