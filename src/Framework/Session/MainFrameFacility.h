#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Registry.h"

class Component;

// The parts of the main frame that must stand before the game can begin.
ENUM(MainFrameFacilityFlags, int, GuiMgr = 1, ClockMgr = 2, NetManager = 4, AssetBundleLoadModule = 16, ResolutionMgr = 32,
    SfxPoolManager = 256, SfxManager = 512, _NumOfType = 513, AllFlags = 311)
FLAGS(MainFrameFacilityFlags)

// What the lower layers know of the main frame, which stands above them all.
namespace MainFrameLink {
    inline Ref<Component> mainFrame;                           // set by the main frame itself; none before and after it
    inline Event<MainFrameFacilityFlags> onFacilityCreated;    // every facility raises this when it is created
}
