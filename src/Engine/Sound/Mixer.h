#pragma once
#include "Engine/Sound/AudioClip.h"

#include <span>

// One sound that plays or could. The device's thread reads it, so it is only touched through the mixer.
struct Voice {
    AudioClipRef clip;
    double position = 0;    // seconds
    double delay = 0;       // until it begins
    float volume = 1, pitch = 1;
    bool isPlaying = false, loops = false, isMute = false;

    void Advance(double seconds);    // the same way on, heard or not
    void CutOff();                   // before it stops or jumps: what was heard last fades within milliseconds

    // The mixer's own
    float heardVolume = 0;    // it moves to the wanted one without steps
    float last = 0;           // sample that was heard last
    float rest = 0;           // what still fades of a sound that was cut off
};
using VoiceRef = std::shared_ptr<Voice>;

// Adds up all voices. Without a device nobody mixes; then the sources let time pass for their voices themselves.
namespace mixer {
    void Add(VoiceRef voice);
    void Remove(const VoiceRef& voice);
    void PlayOnce(VoiceRef voice);                     // forgotten at its end
    void SetHeard(bool isHeard);                       // whether anybody listens
    void Mix(std::span<float> out, int sampleRate);    // one channel; called by the device

    // Runs the work while the device waits.
    void Lock();
    void Unlock();
    template<class F> auto Locked(F&& work)
    {
        struct Guard {
            Guard() { Lock(); }
            ~Guard() { Unlock(); }
        } guard;
        return work();
    }
}
