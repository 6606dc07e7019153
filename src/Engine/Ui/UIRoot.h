#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// The top of the interface. Its scale makes the design size fit the screen: one unit is as many pixels as width and height
// allow.
class UIRoot : public Component {
public:
    int manualWidth = 1280, manualHeight = 720;    // units

    void UpdateScale();
    static Ref<UIRoot> First();
    static float GetPixelsPerUnit();    // 1 without a root
    static Vec3 ToPixel(Vec3 units);    // the nearest place at which a pixel begins
    static Vec2 GetDesignSize();        // 1280 x 720 without a root
    static Vec2 GetScreenSize();        // in units; the design size without a camera cut
    // Each frame before the scale is worked out: the design size may still change.
    static inline Event<> onBeforeUpdate;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    FIELDS_ON(UIRoot, Component, manualWidth, manualHeight)
};
