/*
 * Checks how sources play, how their voices are mixed for a listener, and how clips are made from
 * recipes. Where a test only runs frames, these move the playing position on; where it calls
 * Heard(), the mixing does.
 */
#include "Engine/Sound/AudioSource.h"

#include "Engine/Sound/Mixer.h"
#include "Engine/Sound/SoundRecipe.h"
#include "tests/Engine/Scene/SceneTest.h"

#include <array>
#include <cmath>

namespace {
    // A constant level instead of a wave, so that the mix can be foretold at whatever sample it is
    // read.
    AudioClipRef Tone(float seconds, float value = 0.5f)
    {
        return std::make_shared<AudioClip>(AudioClip{"tone", std::vector<float>(size_t(seconds * AudioClip::sampleRate), value)});
    }

    class AudioSourceTest : public SceneTest {
    protected:
        float Heard()
        {
            std::array<float, 4800> out;
            // 4800 values at 48000 a second are 0.1 seconds of sound, by which each call moves the
            // sources on.
            mixer::Mix(out, 48000);
            return out.back();
        }
        const Ref<Object> object = world::Create("Speaker");
        AudioSource& source = object->Add<AudioSource>();
    };

    // No device is open in tests.
    TEST_F(AudioSourceTest, ASilentDeviceLetsTimePass)
    {
        source.Play();
        EXPECT_FALSE(source.IsPlaying()) << "without a clip nothing happens";
        source.SetClip(Tone(1));
        source.SetPitch(2);
        source.Play(0.2f);
        clocks.timeScale = 0;
        EXPECT_TRUE(source.IsPlaying()) << "also before the delay is over";
        // Of these 0.3 seconds the delay takes 0.2; the other 0.1 at double pitch gives position
        // 0.2. Game time stands still meanwhile, so it does not govern the sound.
        Frames(6, 0.05);
        EXPECT_NEAR(source.GetPosition(), 0.2f, 0.001f);
        source.SetMute(true);
        // Muted, the source still plays on: 0.2 + 0.9 is past the end of the clip.
        Frames(9, 0.05);
        EXPECT_FALSE(source.IsPlaying());

        source.SetLoop(true);
        source.SetPitch(1);
        source.SetPosition(0.9f);
        source.Play();
        // 0.9 + 0.2 runs over the end by 0.1, where the loop goes on.
        Frames(4, 0.05);
        EXPECT_TRUE(source.IsPlaying());
        EXPECT_NEAR(source.GetPosition(), 0.1f, 0.001f);
        object->SetActive(false);
        EXPECT_FALSE(source.IsPlaying());
    }

    TEST_F(AudioSourceTest, VoicesAddUpForAListener)
    {
        source.SetClip(Tone(1, 0.2f));
        source.SetVolume(0.5f);
        source.Play();
        EXPECT_EQ(Heard(), 0) << "nobody listens";
        AudioListener& ears = world::Create("Ears")->Add<AudioListener>();
        EXPECT_NEAR(Heard(), std::tanh(0.1f), 1e-5f);
        AudioSource& other = object->Add<AudioSource>();
        // Shorter than the mixed block, so it is still heard in the last sample only because it
        // loops.
        other.SetClip(Tone(0.05f, 0.3f));
        other.SetLoop(true);
        other.Play();
        // The voices are added first, 0.1 + 0.3, and tanh is applied to the sum, which keeps it
        // below 1.
        EXPECT_NEAR(Heard(), std::tanh(0.4f), 1e-5f);
        other.SetMute(true);
        EXPECT_NEAR(Heard(), std::tanh(0.1f), 1e-5f);
        // Four calls of 0.1 seconds, including the one without a listener.
        EXPECT_NEAR(source.GetPosition(), 0.4f, 0.001f) << "the device moves it";
        ears.SetEnabled(false);
        EXPECT_EQ(Heard(), 0);
    }

    TEST(SoundRecipe, TunesLastAsLongAsTheirLongestTrack)
    {
        SoundRecipe tune;
        tune.bpm = 60;
        tune.loop = true;
        tune.tracks.resize(2);
        // At 60 bpm half a beat is 0.5 seconds. The bar takes no time, so eight entries make 4
        // seconds, or 4000 samples.
        tune.tracks[0].notes = "A4 . - C4+E4 | A4 . . .";
        tune.tracks[1].notes = "A3 -";
        const auto samples = tune.Make(1000);
        EXPECT_EQ(samples.size(), 4000u) << "eight half beats";
    }

    TEST(AudioClips, AreMadeFromTheirRecipes)
    {
        for (const char* name : {"Sounds/Bgm/bgm_Battle", "Sounds/Ui/ui_button", "Sounds/Effects/sfx_hit"}) {
            const AudioClipRef clip = audioclips::Load(name);
            ASSERT_TRUE(clip) << name;
            EXPECT_GT(clip->GetLength(), 0.02f);
            float peak = 0;
            for (const float sample : clip->samples)
                peak = std::max(peak, std::abs(sample));
            // Rules out a silent clip; the next check keeps the samples within range.
            EXPECT_GT(peak, 0.05f) << name;
            EXPECT_LE(peak, 1) << name;
        }
        EXPECT_FALSE(audioclips::Load("Sounds/Ui/NoSuchSound"));
    }
}
