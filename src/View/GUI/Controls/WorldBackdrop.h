#pragma once
#include "Engine/Draw/Camera.h"

// A piece of the world behind a screen: a map, a stage. Its template brings a camera, which covers what the scene shows. Wherever the
// design size ends, the camera sees more, so that places on the interface stay above their places in the world.
//   box @full +WorldBackdrop(world=Models/Maps/Chapter1)
class WorldBackdrop : public Component {
public:
    std::string world;    // a template

    const Ref<Object>& GetWorld() const { return _made; }

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    Ref<Object> _made;
    Ref<Camera> _camera;
    float _fieldOfView = 0;
    FIELDS_ON(WorldBackdrop, Component, world)
};
