#pragma once
#include "Engine/Scene/Object.h"

// Keeps its object where the scene's camera sees a place in the world: a label above a roof.
class OverWorld : public Component {
public:
    Ref<Object> place;
    Vec3 offset;    // from it, in the world

    void OnLateFrame() override;

private:
    FIELDS_ON(OverWorld, Component, offset)
    MAYBE(OverWorld, place)
};
