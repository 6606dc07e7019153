#pragma once
#include "View/Model/DollViewController.h"
#include "View/Model/TurnByDrag.h"

// Lies over the picture of a doll: drags turn it, and after a tap it moves now and then.
class DollViewDrag : public Component {
public:
    void ResetRotation() { _turn.Reset(); }

    void OnDragStart() { _turn.isDragging = true; }
    void OnDrag(Vec3 delta) { _turn.want -= delta.x * _rotationScaler; }
    void OnDragEnd() { _turn.isDragging = false; }
    void OnClick();

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void RestartActionTimer();
    void DoLobbyAction();

    Ref<DollViewController> _dollViewController;    // the shared one without one of its own
    float _rotationScaler = 1;                      // degrees for a unit of the drag
    TurnByDrag _turn;
    float _actionTimer = 0, _clickActionWait = 0;    // seconds left, 0: not running
    FIELDS_ON(DollViewDrag, Component, _rotationScaler)
    MAYBE(DollViewDrag, _dollViewController)
    METHODS(DollViewDrag, OnDragStart, OnDrag, OnDragEnd, OnClick)
};
