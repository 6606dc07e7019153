#pragma once
#include "Engine/Base/Ref.h"
#include "Engine/Base/Registry.h"

class Object;

// A piece of behaviour on a scene object. Override what you need; what is not overridden costs nothing per frame.
//
// Order: created, enabled, first frame, then every frame: fixed steps, frame, animate, late frame; at the end disabled,
// destroyed. "Created" and "enabled" run inside Object::Add and world::Clone when the object is active, else when it
// first is. Within one kind of callback, components are called in the order in which they were made.
// An exception ends only the callback that it left; it is reported and the frame goes on.
class Component : public Tracked {
public:
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnFirstFrame() {}    // once, before its first fixed step or frame
    virtual void OnFixedStep() {}     // every 0.05 s of game time
    virtual void OnFrame() {}         // every frame, also while time stands still
    virtual void OnAnimate() {}       // after frames, routines and tweens: poses, particles
    virtual void OnLateFrame() {}     // after all that, before drawing
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}
    virtual void OnAppPaused(bool) {}
    virtual void OnAppFocus(bool) {}
    virtual void OnAppQuit() {}

    Object& GetObject() const { return *_object; }
    bool IsEnabled() const { return _enabled; }    // its own switch
    bool IsActiveAndEnabled() const;               // and its object is active in the hierarchy
    void SetEnabled(bool enabled);
    void SetActive(bool isActive);    // its object: shows or hides it with all that is below
    const struct ComponentType& GetType() const { return *_type; }
    std::string_view GetTypeName() const;

private:
    friend struct WorldAccess;
    Object* _object = nullptr;
    const ComponentType* _type = nullptr;
    uint32_t _number = 0;    // grows with every component made
    bool _enabled = true;
    bool _wasCreated = false, _isOn = false, _hadFirstFrame = false, _isDying = false;
    bool _isListed = false, _hasRoutines = false;
    FIELDS(Component, _enabled)
};

// Which per-frame callbacks a class overrides.
enum ComponentCallbacks : uint8_t { UsesFirstFrame = 1, UsesFixedStep = 2, UsesFrame = 4, UsesAnimate = 8, UsesLateFrame = 16 };

struct ComponentType {
    const ClassInfo* info;
    uint8_t callbacks;
    int order;    // lower ones are called earlier; 0 unless the class has a `componentOrder`
    Component* (*make)();
};

template<class T> const ComponentType& ComponentTypeOf()
{
    static const ComponentType type = [] {
        constexpr auto overrides = [](auto method, auto base) { return !std::is_same_v<decltype(method), decltype(base)>; };
        int callbacks = 0;
        callbacks |= overrides(&T::OnFirstFrame, &Component::OnFirstFrame) * UsesFirstFrame;
        callbacks |= overrides(&T::OnFixedStep, &Component::OnFixedStep) * UsesFixedStep;
        callbacks |= overrides(&T::OnFrame, &Component::OnFrame) * UsesFrame;
        callbacks |= overrides(&T::OnAnimate, &Component::OnAnimate) * UsesAnimate;
        callbacks |= overrides(&T::OnLateFrame, &Component::OnLateFrame) * UsesLateFrame;
        int order = 0;
        if constexpr (requires { T::componentOrder; })
            order = T::componentOrder;
        Component* (*make)() = nullptr;
        if constexpr (!std::is_abstract_v<T>)
            make = +[]() -> Component* { return new T(); };
        return ComponentType{&ClassOf<T>(), uint8_t(callbacks), order, make};
    }();
    return type;
}

// Makes a class known by name to layouts, templates and scenes. One line in its .cpp:  COMPONENT(MsgBoxUi)
#define COMPONENT(Type) static const bool isKnown##Type = RegisterComponent(#Type, &ComponentTypeOf<Type>);
bool RegisterComponent(std::string_view name, const ComponentType& (*type)());
const ComponentType* FindComponentType(std::string_view name);    // none when unknown
std::vector<std::string_view> ComponentTypeNames();               // sorted
