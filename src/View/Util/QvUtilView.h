#pragma once
#include "Engine/Ui/UIPanel.h"

#include <string>

class AudioListener;

// What helpers of the scene can't do without the interface and the drawing.
namespace QvUtil {
    bool HasCollider(Ref<Object> go);
    bool IsChildOfAPKCoreUi(const Object& trans);    // part of a screen that comes with the program, not by download
    Ref<AudioListener> CheckAudioListener();         // the main frame's
    void EnableAllChildTweeners(Ref<Object> go);     // also on inactive objects
    // From the panel upward the first whose place in the drawing order is given; without one the topmost.
    Ref<UIPanel> FindRenderQueueStartingParentPanel(Ref<UIPanel> panel);
    void ShowWebview(const std::string& url);    // in the system's browser; web addresses only
    std::string SaveScreenshot();                // where it is; empty when nothing was drawn
    // What the process holds and held, and what the machine has; and the heap's unused part.
    std::string GetSystemInfo(bool bShowSubMemory = false);
    // How much memory the loaded ones of "Texture" or "AudioClip" take; with details one by one, the largest last.
    std::string ProfileResource(std::string_view type, bool bDetail = false);
}
