#pragma once
#include "Engine/Ui/Layout/LayoutAttributes.h"

#include <functional>

class Object;
struct EnumInfo;

// What the game adds to the loader when it starts.
struct LayoutHooks {
    const EnumInfo* depths = nullptr;    // names for "depth=MsgBoxUi"
    // An element that stands at an edge of a layout that fills the screen: it must stay there on every screen.
    std::function<void(Object&, const LayoutDock&)> onDocked;
};
inline LayoutHooks layoutHooks;
