#pragma once
#include "Engine/Draw/SceneLight.h"
#include "Engine/Scene/Component.h"

// The look of a scene or battlefield, written in its text: tint of all surfaces, sun and fog. The newest active one
// holds.
//   "SceneLook": {"tint": "f7ecd8", "sun": [-0.6, 0.62, -0.5], "fog": "e6eef2", "fogRange": [50, 96]}
class SceneLook : public Component {
public:
    Color tint;
    Vec3 sun{-0.55f, 0.6f, -0.58f};
    std::optional<Color> fog;
    Vec2 fogRange{30, 120};

    static void ApplyNewest();    // after something else has changed the light

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply() const;

    FIELDS_ON(SceneLook, Component, tint, sun, fogRange)
    MAYBE(SceneLook, fog)
};
