#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

#include <functional>

// Moves the camera over the war's map: after a finger, on its own momentum, or to a place. It never leaves the map. Places are those
// of the camera's parent, whose ground lies in x and z.
class GuildwarCameraScroll {
public:
    struct Bounds {
        Vec2 min, max;
    };
    // `onBigScroll`: the camera has moved further than `bigScrollLength` since the last time.
    void Init(Ref<Camera> camera, Vec3 worldPos, Bounds map, float bigScrollLength, std::function<void()> onBigScroll);
    void Update();

    void OnDragStart();
    void OnDrag(Vec2 delta);
    void OnDragEnd() { _state = State::Idle; }    // the momentum is left

    void SetWorldPos(Vec3 position);
    void StartScrollToWorldPos(Vec3 position, std::function<void()> onArrived = {});

private:
    enum class State { Idle, Dragging, AutoScrollToGoalPos };

    void CalcScrollBounds(const Bounds& map);
    Vec2 ToScrollPos(Vec3 worldPos) const;
    void PlaceCamera();

    Ref<Camera> _camera;
    float _camY = 0;
    Bounds _bounds{};
    State _state = State::Idle;
    Vec2 _scrollPos, _scrollMomentum, _autoScrollGoalPos, _lastBigScrollPos;
    Vec2 _dragTotalAmount, _dragTotalAmountSoft, _scrollPosOnDragStart;
    float _bigScrollLength = 0;
    std::function<void()> _onBigScroll, _onArrived;
};
