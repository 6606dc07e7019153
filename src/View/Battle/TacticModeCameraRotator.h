#pragma once
#include "Engine/Base/Vec.h"

// Turns the camera around the battlefield while the player plans: a finger that moves across the whole screen turns it half
// round. It looks at the same point from the same distance, and never from too high or too low.
class TacticModeCameraRotator {
public:
    void Init();    // from where the camera is now
    void SetDisabled() { _disabled = true; }

    void DragStart();
    void DragUpdate(bool forcely);    // forcely: also without a finger, to bring the camera within its limits
    void DragEnd() { _dragging = false; }
    bool IsDragging() const { return _dragging; }

    // The turn from the camera to its centre, or back.
    static Vec3 ReverseEuler(Vec3 euler) { return {-euler.x, euler.y - 180, euler.z}; }
    // From the turn at the start of a drag, by the way of the finger in screen widths.
    static Vec3 CalcFinalShaftRot(Vec3 startShaftRot, Vec2 fingerWay, float minPitch, float maxPitch);

private:
    bool CanTurn() const;
    void CalcDragStartValues();

    Vec3 _centerPos, _startShaftRot;    // the shaft: degrees, from the centre to the camera
    float _camDistance = 0;
    Vec2 _startMousePos, _currMousePos;    // in screen widths
    bool _dragging = false, _disabled = false;
};
