#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

// Lets the camera on its object draw into a rectangle of the interface: between two objects that stand at its corners.
class UIViewport : public Component {
public:
    Ref<Camera> sourceCamera;    // which sees the two objects; the interface's own without one
    Ref<Object> topLeft, bottomRight;

    void OnEnabled() override { Update(); }
    void OnLateFrame() override { Update(); }

private:
    void Update();
    FIELDS_ON(UIViewport, Component, topLeft, bottomRight)
    MAYBE(UIViewport, sourceCamera)
};
