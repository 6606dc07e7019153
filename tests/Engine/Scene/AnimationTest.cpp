/*
 * Plays clips written as JSON on a small scene and checks the values they set and the events they
 * call. Add reads a clip and gives it to the animation, Frames moves time on in fixed steps, and
 * the listener writes down each event it hears. Curves are lists of time and value in turn, named
 * by a path to a child, a component and a member. Later tests cover fading, looping, playing
 * backward and handlers that throw, stop the animation or destroy its object.
 */
#include "Engine/Scene/Animation.h"

#include "tests/Engine/Scene/SceneTest.h"

namespace {
    // Hears the events of the clips below.
    class Listener : public Component {
    public:
        std::string heard;
        float glow = 1;
        std::function<void()> onStop;

        void Note(const std::string& text) { heard += text; }
        void Stop()
        {
            heard += "!";
            // Comes last, because the handler may destroy this very listener.
            onStop();
        }
        void Fail() { throw std::runtime_error("broken"); }
        FIELDS(Listener, glow)
        METHODS(Listener, Note, Stop, Fail)
    };

    class AnimationTest : public SceneTest {
    protected:
        void Add(std::string_view text) { animation.AddClip(ReadClip({"clip", text, 1})); }
        // Empties the record too, so each check sees only what was heard since the one before.
        std::string Heard() { return std::exchange(listener.heard, {}); }

        // Members are made in this order, and the label and both components need the object first.
        const Ref<Object> object = world::Create("Effect");
        const Ref<Object> label = world::Create("label", object.Get());
        Listener& listener = object->Add<Listener>();
        Animation& animation = object->Add<Animation>();
    };

    TEST_F(AnimationTest, MovesMembersAndCallsEachEventOnce)
    {
        // The events are out of order here but have to be called by time.
        Add(R"({"length": 1, "curves": {"label/pos.y": [0, 0, 1, 10], "Listener.glow": [0.5, 1, 1, 0], "label/active": [0, 1, 0.9, 0],
            "label/Listener.enabled": [0, 1, 0.5, 1, 0.51, 0]},
            "events": [[1, "Note", "c"], [0, "Note", "a"], [0.5, "Note", "b"]]})");
        label->Add<Listener>();
        EXPECT_TRUE(animation.Play());
        EXPECT_EQ(Heard(), "") << "the first events come with the next update";
        Frames(11, 0.05);
        EXPECT_EQ(Heard(), "ab");
        // Eleven steps of 0.05 make 0.55, so a line from 0 to 10 stands at 5.5.
        EXPECT_NEAR(label->GetLocalPosition().y, 5.5f, 0.01);
        Frames(4, 0.05);
        EXPECT_NEAR(listener.glow, 0.5f, 0.01);
        // Now at 1.05, past the end: the last event still has to be called and the curves have to
        // stop at their last values.
        Frames(6, 0.05);
        EXPECT_EQ(Heard(), "c");
        EXPECT_FALSE(label->Get<Listener>()->IsEnabled());
        EXPECT_FALSE(animation.IsPlaying());
        EXPECT_FLOAT_EQ(label->GetLocalPosition().y, 10);
        EXPECT_FALSE(label->IsActive());
        animation.Play();
        Frames(1);
        EXPECT_EQ(Heard(), "a") << "it begins again";
    }

    TEST_F(AnimationTest, FadesFromOneMotionIntoTheNext)
    {
        for (const auto& [name, text] : {std::pair{"low", R"({"length": 1, "curves": {"label/pos.y": [0, 0]}})"},
                 std::pair{"high", R"({"length": 1, "curves": {"label/pos.y": [0, 100]}})"}})
            animation.AddClip(ReadClip({name, text, 1}));
        const auto height = [this] { return label->GetLocalPosition().y; };
        animation.Play("low");
        Frames(2, 0.05);
        EXPECT_TRUE(animation.CrossFade("high", 0.5f));
        animation.CrossFadeQueued("low", 0.2f);
        Frames(5, 0.05);
        // 0.25 of the 0.5 seconds of fading are over, which is halfway between 0 and 100.
        EXPECT_NEAR(height(), 50, 1);
        Frames(10, 0.05);
        EXPECT_FLOAT_EQ(height(), 100);
        // Brings "high" from 0.75 to 1.1, past its length of 1; the five frames after that finish
        // the fade of 0.2.
        Frames(7, 0.05);    // the queued one has begun
        EXPECT_LT(height(), 80);
        Frames(5, 0.05);
        EXPECT_FLOAT_EQ(height(), 0);
    }

    TEST_F(AnimationTest, RepeatsInBothWays)
    {
        Add(R"({"length": 0.2, "wrap": "loop", "events": [[0, "Note", "a"], [0.1, "Note", "b"]]})");
        animation.Play();
        Frames(11, 0.05);
        // In 0.55 seconds "a" falls at 0, 0.2 and 0.4, and "b" at 0.1, 0.3 and 0.5.
        EXPECT_EQ(Heard(), "ababab");
        // Has the same name as the clip before and takes its place.
        Add(R"({"length": 0.2, "wrap": "pingPong", "curves": {"pos.x": [0, 0, 0.2, 2]}, "events": [[0.05, "Note", "a"], [0.15, "Note", "b"]]})");
        animation.Stop();
        animation.Play();
        Frames(3, 0.1);
        // At 0.3 the clip is on its way back: "b" was passed at 0.15 and again at 0.25. Up to 0.5
        // follow "a" at 0.35 and, forward again, at 0.45.
        EXPECT_EQ(Heard(), "abb");
        EXPECT_NEAR(object->GetLocalPosition().x, 1, 0.01);
        Frames(2, 0.1);
        EXPECT_EQ(Heard(), "aa") << "once on each way";
    }

    TEST_F(AnimationTest, PlaysBackwardFromTheEnd)
    {
        Add(R"({"length": 0.2, "curves": {"pos.x": [0, 0, 0.2, 2]}, "events": [[0, "Note", "a"], [0.1, "Note", "b"], [0.2, "Note", "c"]]})");
        // Set before Play, which then begins at the end, 0.2; two steps of 0.05 lead back to 0.1,
        // where x is 1.
        animation.GetCurrent()->speed = -1;
        animation.Play();
        Frames(2, 0.05);
        EXPECT_NEAR(object->GetLocalPosition().x, 1, 0.01);
        Frames(3, 0.05);
        EXPECT_EQ(Heard(), "cba");
        EXPECT_FALSE(animation.IsPlaying());
    }

    TEST_F(AnimationTest, GoesOnWhileTimeStandsStillWhenSomebodyMovesIt)
    {
        Add(R"({"length": 1, "events": [[0.5, "Note", "a"]]})");
        animation.Play();
        clocks.timeScale = 0;
        Frames(3);
        EXPECT_EQ(animation.GetCurrent()->time, 0);
        // Time moved by hand past the end: the next frame has to call the event that was jumped
        // over and finish the clip, though the clock stands still.
        animation.GetCurrent()->time = 2;
        Frames(1);
        EXPECT_EQ(Heard(), "a");
        EXPECT_FALSE(animation.IsPlaying());
    }

    TEST_F(AnimationTest, ADeactivatedOneIsFrozenNotStopped)
    {
        Add(R"({"length": 1})");
        animation.Play();
        Frames(2);
        object->SetActive(false);
        // Far longer than the clip, which would have ended if its time went on; it has to stay at
        // the 0.1 of the first two frames.
        Frames(40);
        EXPECT_TRUE(animation.IsPlaying());
        object->SetActive(true);
        EXPECT_TRUE(animation.IsPlaying());
        EXPECT_NEAR(animation.GetCurrent()->time, 0.1f, 0.001f);
    }

    TEST_F(AnimationTest, HandlersMayFailStopOrDestroy)
    {
        // All are due at time 0 and run in the order written. The throwing and the unknown one are
        // logged and passed over, but after Stop nothing more may be called.
        Add(R"({"length": 1, "events": [[0, "Fail"], [0, "Nobody"], [0, "Stop"], [0, "Note", "never"]]})");
        listener.onStop = [&] { animation.Stop(); };
        animation.Play();
        Frames(1);
        EXPECT_EQ(Heard(), "!");
        EXPECT_EQ(TakeErrors(), (std::vector<std::string>{"broken", "Effect: the clip clip calls something unknown: Nobody"}));
        // The object goes while its own animation is calling events. From then on listener and
        // animation refer to nothing, so only the object's handle and the errors may be looked at.
        listener.onStop = [&] { world::DestroyNow(object); };
        animation.Play();
        Frames(1);
        EXPECT_FALSE(object);
        EXPECT_EQ(TakeErrors().size(), 2u);    // the same again
    }
}
