#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Sound/AudioClip.h"

struct Voice;

// Plays one sound at a time, in real time whatever the game's time does. Silent when it is switched off.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    AudioClipRef GetClip() const;
    void SetClip(AudioClipRef clip);    // stops what plays
    float GetVolume() const;
    void SetVolume(float volume);
    float GetPitch() const;
    void SetPitch(float pitch);    // 2: twice as fast and an octave higher
    bool GetLoop() const;
    void SetLoop(bool loops);
    bool GetMute() const;
    void SetMute(bool isMute);    // a mute sound goes on unheard
    float GetPosition() const;    // seconds
    void SetPosition(float seconds);

    void Play(float delay = 0);    // nothing happens without a clip
    void Stop();
    bool IsPlaying() const;                                // from the call of Play on, also while it waits for its delay
    void PlayOnce(AudioClipRef clip, float volume = 1);    // over what plays at present

    void OnAnimate() override;
    void OnDisabled() override;

private:
    template<class T> T Read(T Voice::*member) const;
    template<class T> void Write(T Voice::*member, T value);
    std::shared_ptr<Voice> _voice;
    FIELDS_ON(AudioSource, Component)
};

// Whose ears hear the sources. Without an enabled one there is silence.
class AudioListener : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAppPaused(bool isPaused) override;    // nothing sounds over other applications
};
