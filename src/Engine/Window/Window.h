#pragma once
#include "Engine/Draw/Picture.h"

#include <string>

// The window of the client, or a place to draw without any display. Feeds touches, keys and typed texts to the interface
// and tells the loop of pauses, focus and the wish to quit.
namespace window {
    struct Options {
        int width = 1280, height = 720;
        bool isHeadless = false;
        std::string title = "Embervale";
    };
    bool Open(const Options& options);    // false, with a log line, when there is no display or driver
    void Close();
    void SetIcon(Picture icon);
    void ReadInput();
    void ShowFrame();
    void SetVerticalSync(int count);    // a frame waits for so many of the display's; 0: for none
    void KeepScreenOn(bool isOn);       // no screen saver
    bool CanVibrate();                  // most phones
    void Vibrate();                     // once and shortly
}
