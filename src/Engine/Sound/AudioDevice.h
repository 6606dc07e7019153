#pragma once

// The loudspeaker. Until it is opened, or when there is none, everything plays silently.
namespace audiodevice {
    bool Open();
    void Close();
    bool IsOpen();
    void SetPaused(bool isPaused);    // all sounds wait
}
