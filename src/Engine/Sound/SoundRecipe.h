#pragma once
#include "Engine/Base/Registry.h"

// How a sound is made, as it stands in a text under content/Sounds. Either one stroke, with layers if it has more parts,
// or a tune of several tracks.
//
//   "UI_Button": {"wave": "triangle", "freq": [900, 600], "env": [0.002, 0.08], "volume": 0.5}
//   "bgm_Battle": {"bpm": 132, "tracks": [{"wave": "square", "notes": "D3 . D3 F3 | G3 . F3+A3 -"}]}

ENUM(Wave, uint8_t, sine, triangle, square, saw, noise)

struct Stroke {
    Wave wave = Wave::sine;
    float freq[2] = {440, 0};         // hertz at the beginning and at the end; 0: stays
    float lowpass[2] = {0, 0};        // the same for what passes the filter; 0: everything
    float env[2] = {0.005f, 0.2f};    // seconds to rise and to fall
    float volume = 0.5f;
    float delay = 0;      // seconds
    float vibrato = 0;    // parts of the frequency, six times a second
    FIELDS(Stroke, wave, freq, lowpass, env, volume, delay, vibrato)
};

// Notes are steps of half a beat: "C4", "F#3", chords as "C4+E4+G4", "x" for noise; "." lets the last one ring on, "-" is
// silence, "-8" eight steps of it, "|" only helps the eye. Short tracks start again until the longest one ends.
struct Track : Stroke {
    std::string notes;
    FIELDS_ON(Track, Stroke, notes)
};

struct SoundRecipe : Stroke {
    std::vector<Stroke> layers;
    float bpm = 120;
    std::vector<Track> tracks;
    bool loop = false;    // what still rings at the end goes on at the start
    float echo = 0;       // how loud the sound comes back after 0.3 s
    FIELDS_ON(SoundRecipe, Stroke, layers, bpm, tracks, loop, echo)

    std::vector<float> Make(int sampleRate) const;
};
