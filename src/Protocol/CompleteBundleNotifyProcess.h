#pragma once
#include <functional>

// Tells the game server, once, that new bundles are on this device. A notice that did not get there waits for the next start.
namespace CompleteBundleNotifyProcess {
    void ReserveSend();                                // a download begins
    void CheckAndSend(std::function<void()> onEnd);    // a server that refuses the notice ends the game instead
}
