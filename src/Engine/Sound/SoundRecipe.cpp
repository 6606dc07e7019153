/*
 * Renders a recipe into samples between -1 and 1. Make lays down the single stroke or the layers,
 * then the notes of the tracks, and afterwards applies echo, folding and levelling to the whole
 * buffer. Notes are first cut into steps of half a beat, which AddTrack turns into strokes of the
 * right pitch and length. All strokes are added into one shared buffer that grows as needed, so
 * their order does not matter, but that of the later passes does.
 */
#include "Engine/Sound/SoundRecipe.h"

#include "Engine/Base/Numbers.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <utility>

namespace {
    constexpr float pi = 3.14159265f;

    // From one end to the other in a number of steps, by the same part at each.
    class Glide {
    public:
        // The factor is the steps-th root of end / start: 900 to 600 in 2 steps gives 0.816, so
        // Next returns 900, then 735. If either end is 0 the factor is 1 and the value stays.
        Glide(const float (&ends)[2], size_t steps)
            : _now(ends[0]),
              _factor(ends[0] > 0 && ends[1] > 0 && steps > 0 ? std::pow(double(ends[1]) / ends[0], 1.0 / double(steps)) : 1)
        {
        }
        float Next() { return float(std::exchange(_now, _now * _factor)); }

    private:
        double _now, _factor;
    };

    // Noises must differ, else two of them at once are one that is louder.
    uint32_t SeedOf(const Stroke& stroke, size_t first)
    {
        // The place counts too, so the same stroke sounds different on another step, yet alike in
        // each run.
        uint32_t seed = uint32_t(first) + 1;
        for (float number : {stroke.freq[0], stroke.lowpass[0], stroke.lowpass[1], stroke.env[0], stroke.env[1], stroke.volume})
            seed = seed * 2654435761u + std::bit_cast<uint32_t>(number);
        return seed;
    }

    // One wave from 0 to 1 of its length. Noise steps instead, from a seed that is the same in every run.
    float At(Wave wave, float phase, uint32_t& seed)
    {
        switch (wave) {
        case Wave::sine: return std::sin(phase * 2 * pi);
        case Wave::triangle: return 1 - 4 * std::abs(phase - 0.5f);
        case Wave::square: return phase < 0.5f ? 0.7f : -0.7f;
        case Wave::saw: return 2 * phase - 1;
        case Wave::noise: break;
        }
        // The phase is ignored here, so `freq` does not change a noise. The seed wraps round at 32
        // bits, and read as a signed number it gives values from -1 to just under 1.
        seed = seed * 1664525 + 1013904223;
        return float(int32_t(seed)) / 2147483648.0f;
    }

    // Adds the stroke at a place of the sound. Held ones stay up until their fall begins.
    void Add(std::vector<float>& samples, int rate, const Stroke& stroke, float start, float held)
    {
        const float length = stroke.env[0] + held + stroke.env[1];
        const auto first = size_t((start + stroke.delay) * float(rate)), count = size_t(length * float(rate));
        // This may only grow the buffer, since other strokes can already reach further; new
        // samples begin at zero.
        samples.resize(std::max(samples.size(), first + count));
        float phase = 0, filtered = 0;
        uint32_t seed = SeedOf(stroke, first);
        Glide frequency(stroke.freq, count), lowpass(stroke.lowpass, count);
        for (size_t i = 0; i < count; i++) {
            const float time = float(i) / float(rate);
            const float wobble = stroke.vibrato > 0 ? 1 + stroke.vibrato * std::sin(time * 6 * 2 * pi) : 1;
            phase += frequency.Next() * wobble / float(rate);
            // Keeps the phase below 1, as At expects, and precise in long sounds.
            phase -= std::floor(phase);
            float value = At(stroke.wave, phase, seed);
            // Moves a part of the way towards the new value: 900 Hz at a rate of 48000 gives about
            // 0.12. The cap of 1 keeps it from overshooting.
            if (stroke.lowpass[0] > 0)
                value = filtered += (value - filtered) * std::min(1.0f, 2 * pi * lowpass.Next() / float(rate));
            // Stays at 1 until the fall begins and is squared below: halfway through the fall the
            // stroke has a quarter of its loudness.
            const float left = std::clamp((length - time) / stroke.env[1], 0.0f, 1.0f);
            const float rise = std::min(1.0f, time / stroke.env[0]);
            samples[first + i] += value * stroke.volume * rise * left * left;
        }
    }
}

static std::vector<std::string_view> Split(std::string_view text, char sign)
{
    // The parts point into `text`, which must outlive them. Several signs in a row yield no empty
    // parts.
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        const std::string_view part = text.substr(0, text.find(sign));
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        if (!part.empty())
            parts.push_back(part);
    }
    return parts;
}

// "F#3" in hertz; none for what is no note.
static std::optional<float> FrequencyOf(std::string_view note)
{
    static constexpr int halfTones[] = {9, 11, 0, 2, 4, 5, 7};    // of A to G above C
    if (note.size() < 2 || note[0] < 'A' || note[0] > 'G')
        return std::nullopt;
    const int sharp = note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0;
    const auto octave = ParseInt(note.substr(sharp ? 2 : 1));
    if (!octave)
        return std::nullopt;
    // Counts half tones so that A4 is 9 + 48 = 57. "F#3" is 5 + 1 + 36 = 42, 15 below it, which
    // makes 185 Hz.
    const int key = halfTones[note[0] - 'A'] + sharp + int(*octave) * 12;
    return 440 * std::exp2(float(key - 57) / 12);
}

// One entry for each half beat.
static std::vector<std::string_view> ReadSteps(const Track& track)
{
    std::vector<std::string_view> steps;
    for (const std::string_view note : Split(track.notes, ' ')) {
        // "-8" becomes eight entries of "-", while "|" takes no time at all.
        const auto rests = note.starts_with('-') ? ParseInt(note.substr(1)) : std::nullopt;
        if (note != "|")
            steps.insert(steps.end(), size_t(rests.value_or(1)), rests ? "-" : note);
    }
    return steps;
}

static void AddTrack(std::vector<float>& samples, int rate, const Track& track, const std::vector<std::string_view>& steps,
    float step, size_t stepCount)
{
    for (size_t i = 0; i < stepCount && !steps.empty(); i++) {
        // The remainder starts a short track again, and a "." at its beginning then prolongs the
        // note from before the turn.
        const std::string_view now = steps[i % steps.size()];
        if (now == "." || now == "-")
            continue;
        size_t end = i + 1;
        while (end < stepCount && steps[end % steps.size()] == ".")
            end++;
        Stroke stroke = track;
        // Half of the fall rings into the next step. Two steps of 0.25 s with env 0.005 and 0.2
        // hold for 0.395 s, so the stroke lasts 0.6 s instead of 0.5.
        const float held = std::max(0.0f, step * float(end - i) - stroke.env[0] - stroke.env[1] / 2);
        for (const std::string_view note : Split(now, '+')) {
            // "x" is no note and falls back on the track's own frequency. The second frequency is
            // kept, so if it is set, each note glides there.
            stroke.freq[0] = FrequencyOf(note).value_or(track.freq[0]);
            Add(samples, rate, stroke, step * float(i), track.wave == Wave::noise ? 0 : held);
        }
    }
}

// It comes back until nobody hears it any more.
static void AddEcho(std::vector<float>& samples, size_t delay, float volume)
{
    constexpr float inaudible = 0.003f;
    // Solves volume^n = 0.003 for n: a volume of 0.5 needs 9 returns. The cap of 0.9 limits the
    // tail to 56.
    const auto returns = size_t(std::ceil(std::log(inaudible) / std::log(std::min(volume, 0.9f))));
    samples.resize(samples.size() + returns * delay);
    // Must run forwards: the earlier sample already holds its own echo, which is how the second
    // and later returns come about.
    for (size_t i = delay; i < samples.size(); i++)
        samples[i] += volume * samples[i - delay];
}

static void Fold(std::vector<float>& samples, size_t length)
{
    // With a length of 100, sample 130 is added to sample 30. The check of the length keeps the
    // remainder from dividing by zero.
    for (size_t i = length; i < samples.size() && length > 0; i++)
        samples[i % length] += samples[i];
    samples.resize(length);
    samples.shrink_to_fit();    // music is kept for good
}

std::vector<float> SoundRecipe::Make(int sampleRate) const
{
    std::vector<float> samples;
    if (tracks.empty())
        Add(samples, sampleRate, *this, 0, 0);
    for (const Stroke& layer : layers)
        Add(samples, sampleRate, layer, 0, 0);

    // Seconds in half a beat: 60 / bpm / 2, so 0.25 at 120.
    const float step = 30 / bpm;
    size_t stepCount = 0;
    std::vector<std::vector<std::string_view>> steps;
    for (const Track& track : tracks)
        stepCount = std::max(stepCount, steps.emplace_back(ReadSteps(track)).size());
    for (size_t i = 0; i < tracks.size(); i++)
        AddTrack(samples, sampleRate, tracks[i], steps[i], step, stepCount);

    // Echo comes before folding, so that its tail also goes round into the start of a loop.
    if (echo > 0)
        AddEcho(samples, size_t(0.3f * float(sampleRate)), echo);
    if (loop)
        Fold(samples, size_t(step * float(stepCount) * float(sampleRate)));
    // Beginning at 1 means that loud sounds are turned down but quiet ones are not turned up.
    float peak = 1;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    for (float& sample : samples)
        sample /= peak;
    return samples;
}
