#pragma once
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Component.h"

class Canvas;

// Lets the bright parts of what the camera on its object sees shine out over their surroundings.
class Bloom : public Component {
public:
    float threshold = 0.8f;    // how bright a part must be, from 0 to 1
    float strength = 0.8f;

    // Adds the light of the picture that stands on the canvas to it, within the part that the camera drew.
    void Draw(const TextureRef& picture, Canvas& canvas, const Rect& part) const;

private:
    FIELDS_ON(Bloom, Component, threshold, strength)
};
