/*
 * Plays sounds through audio sources on one object: one for music, one for voice and a pool for
 * everything else. An id leads to its row, the row to a file path, and the path to a clip that is
 * put on a source. Music changes by fading the old piece out before the new one starts, while
 * pooled sounds are addressed by handles that go stale when their unit is stopped or reused. The
 * device's settings set volumes and switches at creation and again whenever they are applied.
 */
#include "View/Sound/SoundManager.h"

#include "DB/SoundDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Option/DeviceConfig.h"
#include "View/GUI/Controls/UiSound.h"
#include "View/Util/QvUtilView.h"

#include <cstring>
#include <utility>

COMPONENT(SoundManager)

AT_START([] {
    // Lets the controls make sounds without knowing this class. Until the main frame and the
    // manager exist, such sounds are dropped.
    uisound::play = [](std::string_view soundId) {
        if (MainFrameLink::mainFrame)
            if (const Ref<SoundManager> sounds = SoundManager::Instance())
                sounds->PlaySoundId(soundId);
    };
})

Ref<Object> SoundManager::GetSingletonParent()
{
    return MainFrameLink::mainFrame ? Ref<Object>(MainFrameLink::mainFrame->GetObject()) : nullptr;
}

void SoundManager::OnCreated()
{
    MonoSingleton::OnCreated();
    _bgmAudio = GetObject().Add<AudioSource>();
    _voiceAudio = GetObject().Add<AudioSource>();
    for (int i = 0; i < waveAudioPoolSize; i++)
        _waveAudioPool.push_back({GetObject().Add<AudioSource>()});
    // Needs the sources made above, since the setters write to them.
    ApplyDeviceOption();
    DeviceConfig::onApply.Add<&SoundManager::ApplyDeviceOption>(this);
    TimeSystem::onPaused.Add<&SoundManager::OnTimePaused>(this);
}

void SoundManager::OnDestroyed()
{
    // The fade's functions use this object, so it must not outlive it.
    tweens::Kill(_bgmFade);
    MonoSingleton::OnDestroyed();
}

void SoundManager::ApplyDeviceOption()
{
    const DeviceConfig& config = DeviceConfig::instance();
    // Volumes come before switches, so music that a switch brings back starts at the new volume.
    // Voices follow the effects' settings.
    SetBgmVolume(config.bgmVolume);
    SetVoiceVolume(config.fxVolume);
    SetSfxVolume(config.fxVolume);
    SetBgmEnabled(!config.bgmSoundOff);
    SetVoiceEnabled(!config.fxSoundOff);
    SetSfxEnabled(!config.fxSoundOff);
}

bool SoundManager::CheckListener() const
{
    const Ref<AudioListener> listener = QvUtil::CheckAudioListener();
    return listener && listener->IsActiveAndEnabled();
}

// ---- Files ----

static std::string GetClipName(const SoundDef& def) { return def.fileName.substr(0, def.fileName.rfind('.')); }

// Empty for a sound that only tests have.
static std::string GetFilePath(const SoundDef& def)
{
    // Indexed by category. Category 0 and numbers outside the table have no path.
    static constexpr std::string_view folders[] = {"", "Bgm/", "Effects/", "Ui/", "Voice/", "Ambient/"};
    if (def.category <= 0 || def.category >= int(std::size(folders)))
        return {};
    // A row of category 2 with the file "hit.ogg" gives "Sounds/Effects/hit".
    return std::string("Sounds/").append(folders[def.category]) + GetClipName(def);
}

static bool Is(const SoundDef& def, SoundCategory category) { return def.category == int(category); }

// ---- Music ----

void SoundManager::PlayBgm(std::string_view soundId)
{
    // Remembered even while music is off, so that SetBgmEnabled can start it later.
    _playingBgmSoundId = soundId;
    if (!_bgmEnabled)
        return;
    const SoundDef& def = SoundDB::Get().GetDefByIdString(soundId);
    if (!Is(def, SoundCategory::Bgm))
        return;
    // While another clip waits, the present one is already on its way out and does not count as
    // playing.
    const AudioClipRef playing = _bgmAudio->IsPlaying() && !_newBgmClip ? _bgmAudio->GetClip() : nullptr;
    // Only the part after the last slash is compared, ignoring case. Without a slash, rfind gives
    // npos, and adding 1 wraps to 0, which takes the whole name.
    if (!playing || strcasecmp(playing->name.substr(playing->name.rfind('/') + 1).c_str(), GetClipName(def).c_str()) != 0)
        return PlayBgm(audioclips::Load(GetFilePath(def)));
    // The same piece may be fading out after StopBgm. Turning it up again replaces that fade,
    // together with the stop at its end.
    if (_bgmShare != 1)
        FadeBgm(1);
}

void SoundManager::PlayBgm(AudioClipRef clip)
{
    if (!CheckListener())
        return;
    if (!_bgmAudio->IsPlaying())
        return StartNewBgmWithFadeIn(std::move(clip));
    // A newer request replaces the one that waits: if B waits for A to fade and C is asked for,
    // only C follows.
    _newBgmClip = std::move(clip);
    FadeBgm(0, [this] {
        // Emptied as it starts, so that PlayBgm sees the new piece as the one playing.
        if (_newBgmClip)
            StartNewBgmWithFadeIn(std::exchange(_newBgmClip, nullptr));
    });
}

void SoundManager::StartNewBgmWithFadeIn(AudioClipRef clip)
{
    _bgmAudio->SetClip(std::move(clip));
    // Silent before Play, or the piece would begin with a burst at the old share.
    SetBgmShare(0);
    _bgmAudio->SetLoop(true);
    _bgmAudio->Play();
    FadeBgm(1);
}

void SoundManager::FadeBgm(float share, std::function<void()> onComplete)
{
    // One fade at a time, or two would write the share against each other. The new one starts from
    // the present share, so a fade turned round at 0.6 rises from there without a jump. Unscaled
    // time keeps it moving while the game's time stands still.
    tweens::Kill(_bgmFade);
    _bgmFade = tweens::Number(_bgmAudio, _bgmShare, share, [this](float now) { SetBgmShare(now); },
        {.duration = bgmFadeTime, .isUnscaled = true, .onComplete = std::move(onComplete)});
}

void SoundManager::SetBgmShare(float share)
{
    _bgmShare = share;
    // A volume of 0.4 at share 0.5 is heard at 0.2.
    _bgmAudio->SetVolume(_bgmVolume * share);
}

void SoundManager::StopBgm(bool withFadeOut)
{
    // Forgotten, so switching music on later does not bring it back. SetBgmEnabled puts the name
    // back itself.
    _playingBgmSoundId.clear();
    _newBgmClip = nullptr;
    if (withFadeOut)
        return FadeBgm(0, [this] { _bgmAudio->Stop(); });
    // A fade left running would still carry out what waits at its end.
    tweens::Kill(_bgmFade);
    _bgmAudio->Stop();
}

// ---- Voices ----

void SoundManager::PlayVoice(std::string_view soundId, float volume, float pitch)
{
    // Tested before the clip is loaded. The overload below tests again, as it can be called
    // directly.
    if (!_voiceEnabled)
        return;
    const SoundDef& def = SoundDB::Get().GetDefByIdString(soundId);
    if (Is(def, SoundCategory::Voice))
        PlayVoice(audioclips::Load(GetFilePath(def)), volume, pitch);
}

void SoundManager::PlayVoice(AudioClipRef clip, float volume, float pitch)
{
    if (!_voiceEnabled || !CheckListener())
        return;
    // There is one source, so a new voice takes the place of the one that speaks.
    _voiceAudio->SetClip(std::move(clip));
    _voiceAudio->SetVolume(_voiceVolume * volume);
    _voiceAudio->SetPitch(pitch);
    _voiceAudio->SetLoop(false);
    _voiceAudio->Play();
}

// ---- Everything else ----

int SoundManager::PlaySoundId(std::string_view soundId, SoundLoopType loopType, float volume, float pitch, float delayTime)
{
    if (soundId.empty() || !_sfxEnabled)
        return noSound;
    const SoundDef* def = SoundDB::Get().FindDefByIdString(soundId);
    // By id, only effects and interface sounds play here. PlaySoundDef takes a row of any category
    // that has a folder.
    if (!def || !(Is(*def, SoundCategory::Effect) || Is(*def, SoundCategory::Ui)))
        return noSound;
    return PlaySoundDef(*def, loopType, volume, pitch, delayTime);
}

int SoundManager::PlaySoundDef(const SoundDef& sndDef, SoundLoopType loopType, float volume, float pitch, float delayTime)
{
    const std::string path = GetFilePath(sndDef);
    if (!_sfxEnabled || path.empty())
        return noSound;
    // The first sound of a new frame empties the set of those already started.
    if (std::exchange(_startedFrame, clocks.frame) != clocks.frame)
        _startedInFrame.clear();
    // The delay is part of the key in hundredths of a second, so 0.25 adds 25 and the same sound
    // may be started again with another delay. Unsigned sums let a negative delay wrap without
    // overflow.
    if (!_startedInFrame.insert(int(uint32_t(sndDef.id) + uint32_t(int(delayTime * 100)))).second)
        return noSound;
    const bool isLoop = loopType == SoundLoopType::Undefined ? sndDef.loop == 1 : loopType == SoundLoopType::Loop;
    // A row's volume is in percent: 80 becomes 0.8.
    return PlaySoundClip(audioclips::Load(path), isLoop, volume == 0 ? float(sndDef.volume) * 0.01f : volume, pitch, delayTime);
}

int SoundManager::PlaySoundClip(AudioClipRef clip, bool isLoop, float volume, float pitch, float delayTime)
{
    if (!_sfxEnabled || !CheckListener())
        return noSound;
    AudioUnit& unit = GetFreeAudioUnit();
    // A fresh number for each start, so whoever still holds the unit's former handle can no longer
    // reach it.
    unit.handle = _nextHandle++;
    // Kept apart from the product set below, so that SetSfxVolume can work it out anew.
    unit.userVolume = volume;
    unit.startTime = float(clocks.game);
    unit.delayed = delayTime > 0;
    AudioSource& audio = *unit.audio;
    audio.SetMute(false);    // a pause may have left it mute
    audio.SetClip(std::move(clip));
    audio.SetLoop(isLoop);
    audio.SetVolume(_sfxVolume * volume);
    audio.SetPitch(pitch);
    // One number serves both ways: -0.5 starts at once, half a second into the clip, and 0.5 waits
    // half a second and starts at its beginning.
    audio.SetPosition(std::max(0.0f, -delayTime));
    audio.Play(std::max(0.0f, delayTime));
    return unit.handle;
}

SoundManager::AudioUnit& SoundManager::GetFreeAudioUnit()
{
    const auto free = std::ranges::find_if(_waveAudioPool, [](const AudioUnit& unit) { return !unit.audio->IsPlaying(); });
    if (free != _waveAudioPool.end())
        return *free;
    // With all units busy, the sound that started first is cut off for the new one.
    const auto oldest = std::ranges::min_element(_waveAudioPool, {}, &AudioUnit::startTime);
    QvDebug::Warning(
        LogCat::Sound, Format("All Wave Audio Sources Are Busy!! audio[{0}] will be used.", oldest - _waveAudioPool.begin()));
    return *oldest;
}

SoundManager::AudioUnit* SoundManager::FindPlaying(int handle)
{
    const auto unit = std::ranges::find(_waveAudioPool, handle, &AudioUnit::handle);
    // Unused units carry noSound too, so searching for it would find one of them. A sound that has
    // ended gives null, which lets callers pass old handles.
    return handle != noSound && unit != _waveAudioPool.end() && unit->audio->IsPlaying() ? &*unit : nullptr;
}

void SoundManager::StopSound(int handle)
{
    if (AudioUnit* unit = FindPlaying(handle)) {
        unit->audio->Stop();
        unit->handle = noSound;
    }
}

void SoundManager::SetPitch(int handle, float pitch)
{
    if (const AudioUnit* unit = FindPlaying(handle))
        unit->audio->SetPitch(pitch);
}

void SoundManager::StopAllSounds(bool sfx, bool voice, bool bgm)
{
    if (sfx)
        for (const AudioUnit& unit : _waveAudioPool)
            unit.audio->Stop();
    if (voice)
        StopVoice();
    if (bgm)
        StopBgm();
}

// ---- Volumes, switches, pause ----

void SoundManager::SetBgmVolume(float volume)
{
    _bgmVolume = volume;
    // Goes through the share, so a change in the middle of a fade does not break it: at share 0.5,
    // going from 0.4 to 0.8 moves the source from 0.2 to 0.4.
    SetBgmShare(_bgmShare);
}

void SoundManager::SetVoiceVolume(float volume)
{
    if (std::exchange(_voiceVolume, volume) != volume)
        _voiceAudio->SetVolume(volume);
}

void SoundManager::SetSfxVolume(float volume)
{
    if (std::exchange(_sfxVolume, volume) == volume)
        return;
    // Each sound keeps its own part: 0.5 for all and 0.8 for this one give 0.4.
    for (const AudioUnit& unit : _waveAudioPool)
        unit.audio->SetVolume(volume * unit.userVolume);
}

void SoundManager::SetBgmEnabled(bool isOn)
{
    if (std::exchange(_bgmEnabled, isOn) == isOn)
        return;
    // A copy, because StopBgm clears the member and PlayBgm assigns to it from the view it is
    // given.
    const std::string soundId = _playingBgmSoundId;
    if (!isOn) {
        StopBgm();
        _playingBgmSoundId = soundId;
    } else if (!soundId.empty()) {
        PlayBgm(soundId);
    }
}

void SoundManager::SetSfxEnabled(bool isOn)
{
    // Acts only on the change from on to off. Switching on again does not bring back what was
    // stopped.
    if (std::exchange(_sfxEnabled, isOn) != isOn && !isOn)
        StopAllSounds(true, false, false);
}

void SoundManager::SetVoiceEnabled(bool isOn)
{
    if (std::exchange(_voiceEnabled, isOn) != isOn && !isOn)
        StopVoice();
}

// Short sounds ring out, those that go round are not heard, and those that have not begun never will.
void SoundManager::OnTimePaused(bool isPaused)
{
    // A repeated signal changes nothing.
    if (std::exchange(_timePaused, isPaused) == isPaused)
        return;
    for (AudioUnit& unit : _waveAudioPool) {
        if (unit.handle == noSound)
            continue;
        if (isPaused && unit.delayed) {
            unit.audio->Stop();
            unit.handle = noSound;
        } else if (unit.audio->GetLoop()) {
            // Muted rather than stopped, so a loop keeps its handle and is heard again when time
            // goes on.
            unit.audio->SetMute(isPaused);
        }
    }
}
