#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

// On a camera of an effect: while it is on, it is the main one. The one that was main before is off until the last such camera
// has gone.
class SfxCameraNode : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override { Update(); }
    void OnFrame() override { Update(); }    // clips may switch the camera
    void OnDisabled() override;

private:
    void Update();
    void AddToStack();
    void RemoveFromStack();

    static inline std::vector<Ref<Camera>> _cameraStack;    // the last one is the main one
    static inline Ref<Camera> _orgCamera;
    Ref<Camera> _camera;
    bool _isOnStack = false;
    FIELDS_ON(SfxCameraNode, Component)
};

// Marks a camera that shows a scene behind or inside a screen.
class SceneViewCamera : public Component {
    FIELDS_ON(SceneViewCamera, Component)
};
