/*
 * Plays sounds and music through SoundManager and looks at the audio sources below it to see what
 * is heard. The fixture sets up a main frame with a listener before it asks for the manager.
 * Sounds are known by growing numbers, while music has a source of its own on the manager's
 * object.
 */
#include "View/Sound/SoundManager.h"

#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Time/TimeSystem.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class SoundManagerTest : public SceneTest {
    protected:
        SoundManagerTest()
        {
            frame->Add<AudioListener>();
            MainFrameLink::mainFrame = frame->Get<AudioListener>();
            // A minute of silence, long enough not to end by itself during a test.
            clip = std::make_shared<AudioClip>(AudioClip{"long", std::vector<float>(AudioClip::sampleRate * 60)});
            sounds = SoundManager::Instance();
        }
        // The link is global and would otherwise point to a listener that goes with the scene.
        ~SoundManagerTest() override { MainFrameLink::mainFrame = nullptr; }

        Ref<Object> frame = world::Create("MainFrame");
        AudioClipRef clip;
        Ref<SoundManager> sounds;
    };

    TEST_F(SoundManagerTest, TheSameSoundTwiceInAFrameIsHeardOnce)
    {
        const int first = sounds->PlaySoundId("sfx_popup");
        EXPECT_GT(first, 0);
        EXPECT_EQ(sounds->PlaySoundId("sfx_popup"), SoundManager::noSound);
        // A sound with a delay isn't taken for a repetition, even in the same frame.
        EXPECT_GT(sounds->PlaySoundId("sfx_popup", {}, 0, 1, 0.1f), first);
        Frames(1);
        EXPECT_GT(sounds->PlaySoundId("sfx_popup"), first);
    }

    TEST_F(SoundManagerTest, TheOldestGivesWayWhenAllAreBusy)
    {
        const int oldest = sounds->PlaySoundClip(clip, true);
        Frames(1);
        // With the first one this makes 41 sounds for 40 places, so the oldest loses its source to
        // a newer one. Its number must not stop that newer sound.
        for (int i = 0; i < 40; i++)
            sounds->PlaySoundClip(clip, true);
        sounds->StopSound(oldest);    // names nothing any more
        int playing = 0;
        for (const Ref<AudioSource>& source : sounds->GetObject().FindAllDown<AudioSource>())
            playing += source->IsPlaying();
        EXPECT_EQ(playing, 40);
    }

    TEST_F(SoundManagerTest, WhatGoesRoundIsMuteInAPause)
    {
        const auto count = [&](auto test) {
            int found = 0;
            for (const Ref<AudioSource>& source : sounds->GetObject().FindAllDown<AudioSource>())
                found += test(*source);
            return found;
        };
        sounds->PlaySoundClip(clip, true);
        sounds->PlaySoundClip(clip);
        sounds->PlaySoundClip(clip, false, 1, 1, 0.5f);
        TimeSystem::onPaused(true);
        EXPECT_EQ(count([](const AudioSource& source) { return source.GetMute(); }), 1);
        // The looping sound plays on while mute and the plain one is still heard. The third waits
        // for its half second and doesn't count yet.
        EXPECT_EQ(count([](const AudioSource& source) { return source.IsPlaying(); }), 2);
        TimeSystem::onPaused(false);
        EXPECT_EQ(count([](const AudioSource& source) { return source.GetMute(); }), 0);
    }

    TEST_F(SoundManagerTest, MusicFadesIntoTheNextAndComesBackAfterSilence)
    {
        const Ref<AudioSource> music = sounds->GetObject().Get<AudioSource>();
        sounds->PlayBgm("bgm_Title");
        Frames(25);
        const AudioClipRef home = music->GetClip();
        ASSERT_TRUE(home);
        EXPECT_FLOAT_EQ(music->GetVolume(), sounds->GetBgmVolume());
        sounds->PlayBgm("bgm_Battle");
        Frames(10);
        // The old music fades out first, so its clip is still in place after ten frames.
        EXPECT_EQ(music->GetClip(), home);
        Frames(40);
        EXPECT_NE(music->GetClip(), home);
        // Switching music off stops the source but keeps the choice, so switching it on needs no
        // new PlayBgm.
        sounds->SetBgmEnabled(false);
        EXPECT_FALSE(music->IsPlaying());
        sounds->SetBgmEnabled(true);
        EXPECT_TRUE(music->IsPlaying());
        sounds->StopBgm(true);
        Frames(25);
        EXPECT_FALSE(music->IsPlaying());
    }
}
