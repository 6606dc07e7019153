#pragma once
#include "Engine/Base/Delegate.h"

// The frame, in this order: clocks, input, first frames, fixed steps, frames, routines, tweens, clips and particles, late
// frames, layout of the interface, drawing, end-of-frame routines, destruction, scene switches.
// A headless driver gives it any frame times, so that every rule can be tested without a window.
namespace loop {
    void RunFrame(double seconds);    // the real time since the last frame

    // What the shell hooks in. Each is called once a frame.
    inline Event<> onInput, onAnimate, onLayout, onDraw;

    // Life of the application.
    void SetPaused(bool paused);
    void SetFocus(bool focused);
    void Quit();    // after the present frame
    bool IsQuitting();
    // Quit callbacks, then everything is disabled and destroyed. Afterwards all is as at the start of the process: a phone
    // may keep the process and start the application in it again.
    void Shutdown();
    inline Event<> onShutdown;    // the last step. Who keeps something while the application runs drops it here

    // Every exception that leaves a callback ends here.
    inline Event<const std::exception&, std::string_view /* where */> onException;
    void Report(const std::exception& failure, std::string_view where);
    // Runs the function; what it throws is reported and the caller goes on.
    template<class F> void Guard(std::string_view where, F&& function)
    {
        try {
            function();
        } catch (const std::exception& failure) {
            Report(failure, where);
        }
    }
}
