#pragma once
#include "Engine/Ui/UIScrollView.h"

// Passes drags and wheel turns on its object to a scroll view: entries and buttons in a list.
class UIDragRelay : public Component {
public:
    Ref<UIScrollView> view;    // without one, the nearest above

    // For what code puts into a scroll view; layouts do it by themselves.
    static void AddToAll(Object& touched);

    void OnPress(bool isDown);
    void OnDrag();
    void OnScroll(float amount);

private:
    UIScrollView* FindView() const;
    FIELDS_ON(UIDragRelay, Component)
    MAYBE(UIDragRelay, view)
    METHODS(UIDragRelay, OnPress, OnDrag, OnScroll)
};
