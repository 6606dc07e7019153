/*
 * Holds small types for scenes: a viewing pose kept as plain numbers, components with little or no
 * data, an event that carries its kind, and an interface with one yes-or-no question.
 */
#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// Marks and records that scenes carry for others, without behaviour of their own.

// From where somebody looks at a scene.
struct SceneViewPose {
    float x = 0, y = 0, z = 0;
    // Together these are the quaternion of no rotation; with rw at 0 it would be no valid
    // rotation.
    float rx = 0, ry = 0, rz = 0, rw = 1;
    float size = 0;
    FIELDS(SceneViewPose, x, y, z, rx, ry, rz, rw, size)

    Vec3 GetPosition() const { return {x, y, z}; }
    void SetPosition(Vec3 position) { x = position.x, y = position.y, z = position.z; }
    Quat GetRotation() const { return {rx, ry, rz, rw}; }
    void SetRotation(const Quat& rotation) { rx = rotation.x, ry = rotation.y, rz = rotation.z, rw = rotation.w; }
};

class PrefabTag : public Component {
public:
    std::string guid;
    FIELDS_ON(PrefabTag, Component, guid)
};

class GameSettings : public Component {
    FIELDS_ON(GameSettings, Component)
};

class ActionCameraManager : public Component {
    FIELDS_ON(ActionCameraManager, Component)
};

enum class GuiEventType { EscapeKey = 1 };
struct GuiEvent {
    GuiEventType type;
};
struct EscapeKeyEvent : GuiEvent {
    EscapeKeyEvent() : GuiEvent{GuiEventType::EscapeKey} {}
};

class Constraint {
public:
    // Virtual, so that deleting through a pointer to Constraint runs the derived destructor too.
    virtual ~Constraint() = default;
    virtual bool IsAccess() const = 0;
};
