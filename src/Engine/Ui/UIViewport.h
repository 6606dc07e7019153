#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

// Lets the camera on its object draw into a rectangle of the interface: between two objects that stand at its corners. Or the
// whole screen is its scene, and whoever moves the camera brings the main thing into the middle of the rectangle.
class UIViewport : public Component {
public:
    Ref<Camera> sourceCamera;    // which sees the two objects; the interface's own without one
    Ref<Object> topLeft, bottomRight;
    bool fillsScreen = false;
    float GetMiddle() const
    {
        return _middle;
    }    // of the rectangle when the screen is filled: -1 at its left edge, 1 at the right

    void OnEnabled() override { Update(); }
    void OnLateFrame() override { Update(); }

private:
    void Update();

    float _middle = 0;
    FIELDS_ON(UIViewport, Component, topLeft, bottomRight, fillsScreen)
    MAYBE(UIViewport, sourceCamera)
};
