#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Object.h"

#include <array>

// What widgets and panels share: a rectangle, and an opacity that fades everything below.
class UIElement : public Component {
public:
    float GetAlpha() const { return _alpha; }
    virtual void SetAlpha(float alpha);
    float GetFinalAlpha() const;    // with those of all elements above it

    virtual std::array<Vec3, 4> GetLocalCorners() const = 0;    // bottom-left, top-left, top-right, bottom-right
    std::array<Vec3, 4> GetWorldCorners() const;
    // Left and bottom edge in the units of the object's parent.
    virtual void SetRect(float left, float bottom, float width, float height) = 0;
    void UpdateAnchors();    // follows at once what its UIAnchor follows

    static uint32_t GetFadeCount() { return _fadeCount; }    // grows whenever any opacity changes

protected:
    float _alpha = 1;

private:
    static inline uint32_t _fadeCount = 1;
    FIELDS_ON(UIElement, Component, _alpha)
    METHODS(UIElement, GetAlpha, SetAlpha)
};

// The component as an element of that class, or none. Cheaper than a dynamic cast for all the others.
template<class T> T* ElementAs(Component* component)
{
    return component->GetType().info->Is(ClassOf<UIElement>()) ? dynamic_cast<T*>(component) : nullptr;
}
