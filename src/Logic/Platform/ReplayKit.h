#pragma once
#include <string>

// Films of the screen, by the iPhone's own recorder. Other devices have none: nothing is ever recorded there.
namespace ReplayKit {
    bool recordingAvailable();    // a film waits to be seen
    bool availableReplayKit();
    std::string lastError();
    bool isRecording();
    void StartRecording(bool enableMicrophone);
    void StopRecording();
    void Preview();
    void Discard();
}
