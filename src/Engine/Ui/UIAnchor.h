#pragma once
#include "Engine/Ui/UIElement.h"

ENUM(AnchorUpdate, uint8_t, OnEnable, OnRequest, EveryFrame)

// One edge that follows an edge of another object: a share of its size from its left or bottom, plus units. Without a
// target the edge stays where it is.
struct UIAnchorEdge {
    Ref<Object> target;
    float relative = 0, absolute = 0;
    FIELDS(UIAnchorEdge, target, relative, absolute)
};

// Keeps the edges of the widget or panel beside it at the edges of other objects: a frame around a text that grows, a
// mark at the end of a name.
class UIAnchor : public Component {
public:
    UIAnchorEdge left, right, bottom, top;
    AnchorUpdate update = AnchorUpdate::EveryFrame;

    void Follow(Ref<Object> target, float horizontalSpace = 0, float verticalSpace = 0);    // all four edges
    void Update();
    void ResetAndUpdateAnchors() { Update(); }    // by message from screens
    static void UpdateAll();                      // those of every frame

    void OnEnabled() override;
    void OnDisabled() override;

private:
    FIELDS_ON(UIAnchor, Component, left, right, bottom, top, update)
    METHODS(UIAnchor, ResetAndUpdateAnchors)
};
