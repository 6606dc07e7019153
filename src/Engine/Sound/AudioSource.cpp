/*
 * Plays clips through a Voice that the component shares with the mixer from its constructor to its
 * destructor. Access to that voice goes through mixer::Locked, because mixing runs on another
 * thread. PlayOnce gives each sound a voice of its own, so such sounds can overlap and Stop does
 * not reach them.
 */
#include "Engine/Sound/AudioSource.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Sound/AudioDevice.h"
#include "Engine/Sound/Mixer.h"

#include <algorithm>

COMPONENT(AudioSource)
COMPONENT(AudioListener)

AudioSource::AudioSource() : _voice(std::make_shared<Voice>()) { mixer::Add(_voice); }
AudioSource::~AudioSource() { mixer::Remove(_voice); }

template<class T> T AudioSource::Read(T Voice::*member) const
{
    // Returns a copy taken under the lock; for the clip this also keeps it alive.
    return mixer::Locked([&] { return (*_voice).*member; });
}
template<class T> void AudioSource::Write(T Voice::*member, T value)
{
    mixer::Locked([&] { (*_voice).*member = std::move(value); });
}

AudioClipRef AudioSource::GetClip() const { return Read(&Voice::clip); }
float AudioSource::GetVolume() const { return Read(&Voice::volume); }
void AudioSource::SetVolume(float volume) { Write(&Voice::volume, volume); }
float AudioSource::GetPitch() const { return Read(&Voice::pitch); }
void AudioSource::SetPitch(float pitch) { Write(&Voice::pitch, std::max(pitch, 0.0f)); }
bool AudioSource::GetLoop() const { return Read(&Voice::loops); }
void AudioSource::SetLoop(bool loops) { Write(&Voice::loops, loops); }
bool AudioSource::GetMute() const { return Read(&Voice::isMute); }
void AudioSource::SetMute(bool isMute) { Write(&Voice::isMute, isMute); }
float AudioSource::GetPosition() const { return float(Read(&Voice::position)); }
void AudioSource::SetPosition(float seconds) { Write(&Voice::position, std::max(double(seconds), 0.0)); }
bool AudioSource::IsPlaying() const { return Read(&Voice::isPlaying); }

void AudioSource::SetClip(AudioClipRef clip)
{
    // Rewinds as well, so the new clip starts from its beginning and waits for Play.
    Stop();
    Write(&Voice::clip, std::move(clip));
}

void AudioSource::Play(float delay)
{
    // One lock around all the steps, so the mixer never sees half of them.
    mixer::Locked([&] {
        _voice->CutOff();
        // Only a playing source is rewound: SetPosition(3) on a stopped one followed by Play
        // starts at 3 seconds.
        if (_voice->isPlaying)
            _voice->position = 0;
        _voice->isPlaying = _voice->clip && !_voice->clip->samples.empty() && IsActiveAndEnabled();
        _voice->delay = delay;
    });
}

void AudioSource::Stop()
{
    mixer::Locked([&] {
        _voice->CutOff();
        _voice->isPlaying = false;
        _voice->position = 0;
    });
}

void AudioSource::PlayOnce(AudioClipRef clip, float volume)
{
    if (!clip || clip->samples.empty() || !audiodevice::IsOpen() || !IsActiveAndEnabled())
        return;
    auto voice = std::make_shared<Voice>();
    voice->clip = std::move(clip);
    // Fixed at the start: source volume 0.5 and volume 0.8 give 0.4, and a later SetVolume does
    // not change it.
    voice->volume = GetVolume() * volume;
    voice->pitch = GetPitch();
    voice->heardVolume = voice->volume;
    voice->isPlaying = true;
    mixer::PlayOnce(std::move(voice));
}

// A silent device lets time pass all the same.
void AudioSource::OnAnimate()
{
    if (!audiodevice::IsOpen())
        mixer::Locked([&] { _voice->Advance(clocks.unscaledDelta); });
}
void AudioSource::OnDisabled() { Stop(); }

static int listenerCount = 0;
// With two listeners enabled, disabling one leaves a count of 1 and the sound stays on.
void AudioListener::OnEnabled() { mixer::SetHeard(++listenerCount > 0); }
void AudioListener::OnDisabled() { mixer::SetHeard(--listenerCount > 0); }
void AudioListener::OnAppPaused(bool isPaused) { audiodevice::SetPaused(isPaused); }
