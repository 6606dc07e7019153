#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A sound in memory: one channel, 32,000 samples a second.
struct AudioClip {
    static constexpr int sampleRate = 32000;
    std::string name;
    std::vector<float> samples;    // -1 to 1

    float GetLength() const { return float(samples.size()) / sampleRate; }
};
using AudioClipRef = std::shared_ptr<const AudioClip>;

namespace audioclips {
    void Prepare();    // begins to make the music, so that nobody waits for it
    // "Sounds/Effects/sfx_hit": made from the recipe of that name in any text under content/Sounds, at the first call.
    // Letters may be large or small. None when there is no such recipe.
    AudioClipRef Load(std::string_view path);
    std::vector<AudioClipRef> GetAll();    // that were loaded
}
