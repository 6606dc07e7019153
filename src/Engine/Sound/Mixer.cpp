#include "Engine/Sound/Mixer.h"

#include <algorithm>
#include <cmath>
#include <mutex>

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

// Adds the voice's next samples, with straight lines between those of the clip.
static void AddTo(std::span<float> out, int sampleRate, Voice& voice)
{
    const double seconds = 1.0 / sampleRate;
    for (float& sample : out) {
        if (!voice.isPlaying)
            return;
        if (voice.delay <= 0 && isHeard && !voice.isMute) {
            const std::vector<float>& samples = voice.clip->samples;
            const double place = voice.position * AudioClip::sampleRate;
            const size_t i = std::min(size_t(place), samples.size() - 1),
                         next = i + 1 < samples.size() ? i + 1
                : voice.loops                          ? 0
                                                       : i;
            const float part = float(place - double(i));
            sample += (samples[i] + (samples[next] - samples[i]) * part) * voice.volume;
        }
        voice.Advance(seconds);
    }
}

void mixer::Mix(std::span<float> out, int sampleRate)
{
    const std::scoped_lock lock(mutex);
    std::ranges::fill(out, 0.0f);
    for (const auto* list : {&voices, &passing})
        for (const VoiceRef& voice : *list)
            AddTo(out, sampleRate, *voice);
    std::erase_if(passing, [](const VoiceRef& voice) { return !voice->isPlaying; });
    for (float& sample : out)
        sample = std::tanh(sample);    // many loud sounds at once stay clean
}
