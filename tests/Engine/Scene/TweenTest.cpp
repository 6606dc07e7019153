/*
 * Checks tweens that pass numbers to a callback or move members found by name. The callback note
 * collects the reported values, so a test can count and compare them after running frames of known
 * length.
 */
#include "Engine/Scene/Tween.h"

#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class Lamp : public Component {
    public:
        Color color{0, 0, 0, 1};
        int changes = 0;
        float GetLevel() const { return _level; }
        // Counts its calls, to show that a tween of "level" goes through this method instead of
        // writing the field.
        void SetLevel(float level)
        {
            _level = level;
            changes++;
        }

    private:
        float _level = 2;
        FIELDS(Lamp, color, _level)
        METHODS(Lamp, GetLevel, SetLevel)
    };

    class TweenTest : public SceneTest {
    protected:
        const Ref<Object> object = world::Create("Lamp");
        Lamp& lamp = object->Add<Lamp>();
        std::vector<float> values;
        const std::function<void(float)> note = [this](float value) { values.push_back(value); };
    };

    TEST_F(TweenTest, ReportsFromTheNextFrameToTheExactEnd)
    {
        int completed = 0;
        // The first frame uses up the delay and reports 1; the next four report 1.5, 2, 2.5 and 3.
        // The last three of the eight frames report nothing.
        tweens::Number({}, 1, 3, note, {.duration = 0.2f, .delay = 0.05f, .onComplete = [&] { completed++; }});
        EXPECT_TRUE(values.empty());
        Frames(8, 0.05);
        ASSERT_EQ(values.size(), 5u);
        EXPECT_FLOAT_EQ(values[1], 1.5f);
        EXPECT_EQ(values.back(), 3);
        EXPECT_EQ(completed, 1);
    }

    TEST_F(TweenTest, MovesNamedMembersFromWhereTheyAre)
    {
        // From 350 to 10 degrees it is 20 the short way, so halfway the object looks along z. The
        // long way would have it look backwards.
        object->SetLocalRotation(Quat::Euler({0, 350, 0}));
        tweens::Member(object, "position", Vec3{2, 0, 0}, {.duration = 0.1f});
        tweens::Member(object, "rotation", Vec3{0, 10, 0}, {.duration = 0.1f});
        tweens::Member(&lamp, "level", 4, {.duration = 0.1f});
        tweens::Member(&lamp, "color.r", 1, {.duration = 0.1f});
        // Still in its delay during the first frame, so it must not disturb the red that the tween
        // above has brought to 0.5.
        tweens::Member(&lamp, "color", Color{0, 1, 0, 1}, {.duration = 0.1f, .delay = 1});
        Frames(1, 0.05);
        EXPECT_NEAR(object->GetLocalPosition().x, 1, 1e-5f);
        EXPECT_GT(object->GetForward().z, 0.999f) << "the short way round";
        EXPECT_EQ(lamp.GetLevel(), 3);
        EXPECT_EQ(lamp.changes, 1) << "through its method";
        EXPECT_EQ(lamp.color.r, 0.5f);
        // A relative goal is an offset from the present place, and with no duration the next frame
        // reaches it.
        tweens::Member(object, "pos", Vec3{0, 1, 0}, {.duration = 0, .isRelative = true});
        Frames(1, 0.05);
        EXPECT_NEAR(object->GetLocalPosition().y, 1, 1e-5f);
        // An unknown name throws in the call itself, not in a later frame.
        EXPECT_THROW(tweens::Member(&lamp, "weight", 1), std::logic_error);
    }

    TEST_F(TweenTest, CanBeKilledCompletedPausedAndRestarted)
    {
        int completed = 0;
        const auto count = [&] { completed++; };
        const auto killed = tweens::Number({}, 0, 1, note, {.duration = 1, .onComplete = count});
        // Killing reports no value and does not complete: the checks below find only the 5 and one
        // completion, both from the second tween.
        tweens::Kill(killed);
        EXPECT_FALSE(tweens::IsRunning(killed));
        tweens::Number({}, 0, 5, note, {.duration = 1, .id = "menu", .onComplete = count});
        EXPECT_TRUE(tweens::IsRunning("menu"));
        // Jumps to the end value and completes within the call, without a frame.
        tweens::CompleteAll("menu");
        EXPECT_EQ(values, std::vector<float>{5});
        EXPECT_EQ(completed, 1);
        EXPECT_FALSE(tweens::IsRunning("menu"));

        const auto id = tweens::Number({}, 0, 10, note, {.duration = 1});
        Frames(2);
        tweens::SetPaused(id, true);
        Frames(5);
        tweens::SetPaused(id, false);
        // Back at its beginning, the tween reaches 0.5 after one frame of 0.05. Had it merely gone
        // on after the pause, it would be at 1.5.
        tweens::Restart(id);
        values.clear();
        Frames(1);
        ASSERT_EQ(values.size(), 1u);
        EXPECT_NEAR(values[0], 0.5f, 1e-5f);
    }

    TEST_F(TweenTest, EndSilentlyWithTheirTarget)
    {
        const auto id = tweens::Number(object, 0, 1, note, {.duration = 1, .onComplete = [] { FAIL(); }});
        world::DestroyNow(object);
        EXPECT_FALSE(tweens::IsRunning(id));
        // These 1.5 seconds go past the duration, so a tween that had survived would report values
        // and run into FAIL().
        Frames(30);
        EXPECT_TRUE(values.empty());
    }

    TEST_F(TweenTest, FollowTheirClock)
    {
        clocks.timeScale = 0;
        tweens::Number({}, 0, 1, note, {.duration = 0.05f});
        Frames(3);
        // With the game stopped the tween stays alive and reports its start value in each frame.
        EXPECT_EQ(values, (std::vector<float>{0, 0, 0}));
        tweens::SetDefaultUnscaled(true);
        values.clear();
        tweens::KillAll("");
        // Game time still stands, so this tween can reach its end only by unscaled time.
        tweens::Number(object, 0, 1, note, {.duration = 0.05f});
        Frames(1);
        EXPECT_EQ(values, (std::vector<float>{0, 1}));
    }

    TEST(Eased, CurvesBeginAndEndInPlace)
    {
        // Goes through the enum's own list of members, so a curve added there is checked here too.
        for (const auto& [name, value] : EnumOf(Ease{}).members) {
            EXPECT_NEAR(Eased(Ease(value), 0), 0, 0.001f) << name;
            EXPECT_NEAR(Eased(Ease(value), 1), 1, 0.001f) << name;
        }
        EXPECT_FLOAT_EQ(Eased(Ease::QuadIn, 0.5f), 0.25f);
        EXPECT_FLOAT_EQ(Eased(Ease::QuadOut, 0.5f), 0.75f);
        // In the first half this is 4 * t^3, and 4 * 0.015625 = 0.0625.
        EXPECT_FLOAT_EQ(Eased(Ease::CubicInOut, 0.25f), 0.0625f);
        // This curve overshoots before it settles, so users must bear values above 1.
        EXPECT_GT(Eased(Ease::BackOut, 0.7f), 1);
        EXPECT_FLOAT_EQ(Eased(Ease::BounceOut, 1 / 2.75f), 1);
    }
}
