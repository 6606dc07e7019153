#pragma once
#include "View/Effect/Sfx.h"

// Takes its object to a goal on a bent way, each time around another side. The clip says how far it is: "SfxCurveTweenPos.lerpT".
class SfxCurveTweenPos : public Component {
public:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float _lerpT = 0;
    float _tweakSize = 0;                // how far it bends
    int _resourceSlotForGoalPos = -1;    // the slot that holds the goal; -1: the one here
    Vec3 _fromPos, _toPos, _tweak;
    FIELDS_ON(SfxCurveTweenPos, Component, _lerpT, _tweakSize, _resourceSlotForGoalPos, _toPos)
};
