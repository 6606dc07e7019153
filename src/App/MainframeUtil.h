#pragma once
#include "Engine/Base/Ref.h"

class Object;
class UIPanel;
class UIRoot;

// Builds what stands from the first scene to the end of the process:
//
//   MainFrame                      the main frame, time, the flow of scenes, the ears
//     ClearCamera                  black, below everything
//     UI Root                      the interface, 1280x720 units
//       DisabledUisRoot            screens that are kept for later
//       UiCamera
//       UiSlot, UiSfxSlot, SystemUiSlot
//     SFX Root                     effects in the 3D world
//     NetManager, ClockManager, …  the facilities, each on an object of its own
//
// Screens and effects are named here, not included: what a build does not have is left out.
namespace MainframeUtil {
    bool CreateMainFrameTree(bool skillTestSceneMode);    // false when there is one already
    // The interface root above `trans`, else the one on that layer.
    Ref<UIRoot> GetUIRoot(Ref<Object> trans, int layer);
    // Puts the whole tree that `trans` belongs to below the interface, and answers the panel that draws it.
    Ref<UIPanel> CreateUI(Ref<Object> trans, int layer);
    void SettingDevOption(bool enable);    // the developer's button over every screen
}
