/*
 * Mixes voices into one channel of samples for the device. Sources hand over shared voices, which
 * stay in one list until they are removed; those played once live in a second list that drops them
 * when they fall silent. Mix takes each voice through the block sample by sample, moving its time
 * on as it goes, and then bends the sum into range. One mutex guards both lists and the listener
 * flag. It is not recursive, so work run between Lock and Unlock must not call the other functions
 * of the mixer.
 */
#include "Engine/Sound/Mixer.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <utility>

static std::mutex mutex;
static std::vector<VoiceRef> voices;
static std::vector<VoiceRef> passing;    // played once, owned by nobody else
static bool isHeard = false;

void mixer::Lock() { mutex.lock(); }
void mixer::Unlock() { mutex.unlock(); }

void mixer::Add(VoiceRef voice)
{
    const std::scoped_lock lock(mutex);
    voices.push_back(std::move(voice));
}
void mixer::Remove(const VoiceRef& voice)
{
    const std::scoped_lock lock(mutex);
    std::erase(voices, voice);
}
void mixer::PlayOnce(VoiceRef voice)
{
    const std::scoped_lock lock(mutex);
    passing.push_back(std::move(voice));
}
void mixer::SetHeard(bool heard)
{
    const std::scoped_lock lock(mutex);
    isHeard = heard;
}

void Voice::Advance(double seconds)
{
    // Delay is used up before position moves, and pitch scales just the remainder: with a delay of
    // 0.5, 0.75 seconds at pitch 2 move the position by 0.5.
    if (!isPlaying || !clip)
        return;
    const double waited = std::min(delay, seconds);
    delay -= waited;
    position += (seconds - waited) * pitch;
    const double length = clip->GetLength();
    if (position < length)
        return;
    isPlaying = loops && length > 0;
    position = isPlaying ? std::fmod(position, length) : 0;
}

void Voice::CutOff()
{
    // Emptying `last` matters, else AddTo would add the same sample to `rest` again.
    rest += std::exchange(last, 0.0f);
    heardVolume = volume;    // the next sound begins as loud as it is meant to be
}

// With straight lines between the samples of the clip.
static float GetSample(const Voice& voice)
{
    const std::vector<float>& samples = voice.clip->samples;
    const double place = voice.position * AudioClip::sampleRate;
    const size_t i = std::min(size_t(place), samples.size() - 1);
    // After the last sample a loop leans towards the first one, other sounds hold their value.
    const size_t next = i + 1 < samples.size() ? i + 1 : voice.loops ? 0 : i;
    return samples[i] + (samples[next] - samples[i]) * float(place - double(i));
}

static bool IsSilent(const Voice& voice) { return !voice.isPlaying && voice.last == 0 && voice.rest == 0; }

// Adds the voice's next samples.
static void AddTo(std::span<float> out, int sampleRate, Voice& voice)
{
    if (IsSilent(voice))
        return;
    const double seconds = 1.0 / sampleRate;
    const float from = voice.heardVolume, to = isHeard && !voice.isMute ? voice.volume : 0;
    const float fading = std::exp(-1000.0f / float(sampleRate));    // to a third in a millisecond
    for (size_t i = 0; i < out.size(); i++) {
        const bool sounds = voice.isPlaying && voice.delay <= 0;
        // The last sample of the block reaches `to` exactly, so the next block starts without a
        // step.
        const float volume = from + (to - from) * (float(i + 1) / float(out.size()));
        if (!sounds)
            voice.rest += voice.last;
        voice.last = sounds ? GetSample(voice) * volume : 0;
        out[i] += voice.last + voice.rest;
        // Fading alone would take far too long to reach zero, and IsSilent waits for exactly that.
        voice.rest = std::abs(voice.rest) < 1e-5f ? 0 : voice.rest * fading;
        voice.Advance(seconds);
    }
    voice.heardVolume = to;
}

void mixer::Mix(std::span<float> out, int sampleRate)
{
    const std::scoped_lock lock(mutex);
    std::ranges::fill(out, 0.0f);
    for (const auto* list : {&voices, &passing})
        for (const VoiceRef& voice : *list)
            AddTo(out, sampleRate, *voice);
    // A voice that still waits or fades is not silent yet and stays.
    std::erase_if(passing, [](const VoiceRef& voice) { return IsSilent(*voice); });
    for (float& sample : out)
        sample = std::tanh(sample);    // many loud sounds at once stay clean
}
