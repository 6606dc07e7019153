#pragma once
#include "Engine/Draw/Texture.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Layers.h"

ENUM(ClearMode, uint8_t, Color, Depth, None)

// Looks along +z of its object and draws the layers of its mask into a part of the screen or into a texture.
class Camera : public Component {
public:
    float depth = 0;    // lower ones draw first
    ClearMode clearMode = ClearMode::Depth;
    Color background{0, 0, 0, 1};
    uint32_t layerMask = ~0u;
    bool isOrthographic = false;
    float orthographicSize = 1;    // half the height
    float fieldOfView = 60;        // vertical, in degrees
    float nearPlane = 0.1f, farPlane = 500;
    Rect viewport{0, 0, 1, 1};    // of the target, from the bottom-left
    TextureRef target;

    Mat4 GetWorldToCamera() const;
    Mat4 GetProjection() const;
    Rect GetPixelRect() const;               // the part of its target that it draws on, cut off at the edges
    float GetAspect() const;                 // of that part
    Vec3 WorldToScreen(Vec3 world) const;    // pixels from the bottom-left; z is the distance ahead
    Vec3 ScreenToWorld(Vec3 screen) const;
    struct Ray {
        Vec3 origin, direction;
    };
    Ray ScreenToRay(Vec2 screen) const;

    static Ref<Camera> Main();                       // the first enabled one tagged "MainCamera"
    static const std::vector<Ref<Camera>>& All();    // active and enabled, by depth

    void OnEnabled() override;
    void OnDisabled() override;

private:
    FIELDS_ON(Camera, Component, depth, clearMode, background, layerMask, isOrthographic, orthographicSize, fieldOfView,
        nearPlane, farPlane, viewport)
};
