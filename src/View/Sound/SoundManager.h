#pragma once
#include "Engine/Scene/Tween.h"
#include "Engine/Sound/AudioSource.h"
#include "Framework/Scene/MonoSingleton.h"

#include <unordered_set>

struct SoundDef;

ENUM(SoundCategory, int, Test, Bgm, Effect, Ui, Voice, Ambient)
enum class SoundLoopType { Undefined /* as the sound's row says */, NoLoop, Loop };

// Plays all sounds of the game: one piece of music that fades into the next, one voice, and 40 others at once.
//
//   SoundManager::Get().PlayBgm("bgm_home");
//   const int handle = SoundManager::Get().PlaySoundId("sfx_hit");      -1: nothing plays
//
// Volumes and switches are those of the device's settings.
class SoundManager : public MonoSingleton<SoundManager> {
public:
    static constexpr int noSound = -1;

    // ---- Music. It goes on from scene to scene; the same piece again changes nothing. ----

    void PlayBgm(std::string_view soundId);
    void PlayBgm(AudioClipRef clip);
    void StopBgm(bool withFadeOut = false);

    // ---- One voice at a time ----

    void PlayVoice(std::string_view soundId, float volume = 1, float pitch = 1);
    void PlayVoice(AudioClipRef clip, float volume = 1, float pitch = 1);
    void StopVoice() { _voiceAudio->Stop(); }

    // ---- Everything else. Volume 0: the sound's own. A delay below 0 starts within the sound. The same sound twice in one
    //      frame is heard once. ----

    int PlaySoundId(
        std::string_view soundId, SoundLoopType loopType = {}, float volume = 0, float pitch = 1, float delayTime = 0);
    int PlaySoundDef(const SoundDef& sndDef, SoundLoopType loopType = {}, float volume = 0, float pitch = 1, float delayTime = 0);
    int PlaySoundClip(AudioClipRef clip, bool isLoop = false, float volume = 1, float pitch = 1, float delayTime = 0);
    void StopSound(int handle);
    void SetPitch(int handle, float pitch);
    void StopAllSounds(bool sfx = true, bool voice = true, bool bgm = true);

    // ---- Volumes, 0 to 1, and switches ----

    float GetBgmVolume() const { return _bgmVolume; }
    void SetBgmVolume(float volume);
    float GetVoiceVolume() const { return _voiceVolume; }
    void SetVoiceVolume(float volume);
    float GetSfxVolume() const { return _sfxVolume; }
    void SetSfxVolume(float volume);
    void SetBgmEnabled(bool isOn);    // the music that should play comes back
    void SetSfxEnabled(bool isOn);
    void SetVoiceEnabled(bool isOn);

    Ref<Object> GetSingletonParent() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    struct AudioUnit {
        Ref<AudioSource> audio;
        int handle = noSound;
        float startTime = 0;
        bool delayed = false;
        float userVolume = 1;
    };
    static constexpr int waveAudioPoolSize = 40;
    static constexpr float bgmFadeTime = 1;

    void ApplyDeviceOption();
    void OnTimePaused(bool isPaused);
    bool CheckListener() const;
    void FadeBgm(float share, std::function<void()> onComplete = {});
    void SetBgmShare(float share);
    void StartNewBgmWithFadeIn(AudioClipRef clip);
    AudioUnit& GetFreeAudioUnit();
    AudioUnit* FindPlaying(int handle);

    float _bgmVolume = 0.4f, _voiceVolume = 1, _sfxVolume = 1;
    bool _bgmEnabled = true, _sfxEnabled = true, _voiceEnabled = true;
    Ref<AudioSource> _bgmAudio, _voiceAudio;
    std::vector<AudioUnit> _waveAudioPool;
    int _nextHandle = 1;
    tweens::Id _bgmFade = 0;
    float _bgmShare = 1;         // of the music's volume, while it fades
    AudioClipRef _newBgmClip;    // waits for the end of the one before
    std::string _playingBgmSoundId;
    std::unordered_set<int> _startedInFrame;
    uint32_t _startedFrame = 0;
    bool _timePaused = false;
    FIELDS_ON(SoundManager, Component)
};
