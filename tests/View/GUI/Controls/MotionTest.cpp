/*
 * Builds small scenes, moves time on in steps of a chosen size and checks what tweens, number
 * counters and sprite animations show after each stretch. Prepare leaves its component on an
 * inactive object, so activating that object is the moment at which the component starts. Settings
 * makes the disabled tweens that such components are pointed to. Frames without a step size
 * advances 0.05 s, as the sliding test shows with four frames for 0.2 s, and the expected frame
 * counts rest on that.
 */
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/NumberTween.h"
#include "View/GUI/Controls/UICustomSpriteAnimation.h"
#include "View/GUI/Controls/UISpriteAnimator.h"
#include "View/GUI/Controls/UITweenMoveAndScaleOnPopup.h"
#include "View/GUI/Controls/UITweenScaleOnPopup.h"
#include "View/GUI/Controls/UITweenStartOnce.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    // What moves or changes by itself on screens.
    class MotionTest : public SceneTest {
    protected:
        // An object that gets its settings before it wakes, as from a layout.
        template<class T> static T& Prepare(const std::vector<std::pair<std::string_view, Tracked*>>& references = {})
        {
            const Ref<Object> object = world::Create("Object");
            object->SetActive(false);
            T& component = object->Add<T>();
            // A name given here must belong to a Ref field of T: the memory is written as a
            // Ref<Tracked> through a void pointer, and nothing checks the declared type.
            for (const auto& [field, target] : references)
                *static_cast<Ref<Tracked>*>(ClassOf<T>().Find(field)->In(&component)) = target;
            return component;
        }
        template<class T> static T& Settings(float duration)
        {
            T& tween = world::Create("Settings")->Add<T>();
            tween.duration = duration;
            // Disabled, so that it serves as a set of values and does not scale its own object
            // meanwhile.
            tween.SetEnabled(false);
            return tween;
        }
        static float ScaleOf(Component& component) { return component.GetObject().GetLocalScale().x; }
    };

    TEST_F(MotionTest, APopupGrowsInGameTimeAndTellsWhenItIsDone)
    {
        TweenScale& settings = Settings<TweenScale>(0.5f);
        settings.from = {};
        auto& popup = Prepare<UITweenScaleOnPopup>({{"_sharedTweenScale", &settings}});
        int finished = 0;
        popup.onFinished.Add([&] { finished++; });
        // With no time passing, the check after activation sees the very start of the tween, scale
        // 0.
        clocks.gameDelta = 0;
        popup.GetObject().SetActive(true);
        EXPECT_EQ(ScaleOf(popup), 0);
        // Two steps of 0.125 s are 0.25 s, half of the 0.5 s duration, hence the scale of 0.5.
        Frames(2, 0.125);
        EXPECT_FLOAT_EQ(ScaleOf(popup), 0.5f);
        // Another 0.375 s would finish the tween if it ran in real time; at time scale 0 the scale
        // must stay where it was.
        clocks.timeScale = 0;
        Frames(3, 0.125);
        EXPECT_FLOAT_EQ(ScaleOf(popup), 0.5f);
        clocks.timeScale = 1;
        // Runs to 0.75 s of game time, past the end, to show that the scale stops at 1 and the
        // listener hears of it once.
        Frames(4, 0.125);
        EXPECT_FLOAT_EQ(ScaleOf(popup), 1);
        EXPECT_EQ(finished, 1);
    }

    TEST_F(MotionTest, AClickIsToldBeforeOrAfterThePulse)
    {
        for (const bool isAfter : {false, true}) {
            auto& button = Prepare<UITweenScaleOnClick>({{"_sharedTweenScale", &Settings<TweenScale>(0.2f)}});
            SetField(*ClassOf<UITweenScaleOnClick>().Find("_notifyAfterFinished"), &button, isAfter);
            int clicks = 0;
            // Counts only while the static current names this button, so a call made without
            // setting it would fail the test as well.
            button.onClick.Add([&] { clicks += UITweenScaleOnClick::current.Get() == &button; });
            button.GetObject().SetActive(true);
            button.GetObject().Send("OnClick");
            // Told before the pulse, the click has already counted here; told after it, nothing
            // has counted yet.
            EXPECT_EQ(clicks, !isAfter);
            Frames(2);
            // The pulse lasts 0.2 s and is 0.1 s old here. Three more frames make 0.25 s since the
            // first click but only 0.15 s since this one, so a pulse that was not restarted would
            // already have reported. In the other mode this second click during the pulse adds no
            // further call.
            button.GetObject().Send("OnClick");    // begins anew
            Frames(3);
            EXPECT_EQ(clicks, !isAfter);
            Frames(2);
            EXPECT_EQ(clicks, 1);
            EXPECT_FALSE(UITweenScaleOnClick::current);
        }
    }

    TEST_F(MotionTest, APopupSlidesBeforeItGrows)
    {
        auto& way = Settings<TweenTransform>(0.2f);
        way.from = world::Create("From");
        way.to = world::Create("To");
        way.to->SetLocalPosition({100, 0});
        auto& size = Settings<TweenScale>(0.1f);
        size.from = {};
        const Ref<Object> moved = world::Create("Moved"), scaled = world::Create("Scaled");
        auto& popup = Prepare<UITweenMoveAndScaleOnPopup>({{"_sharedTweenTransfrom", &way}, {"_sharedTweenScale", &size},
            {"_tweenTransfromTarget", moved.Get()}, {"_tweenScaleTarget", scaled.Get()}});
        popup.GetObject().SetActive(true);
        std::vector<std::pair<int, float>> seen;
        // The move of 0.2 s takes four frames of 25 units each, and only then the growth of 0.1 s
        // takes two frames of 0.5. The scaled object must stay at 0 during the move.
        for (int i = 0; i < 6; i++) {
            Frames(1);
            seen.emplace_back(int(std::lround(moved->GetLocalPosition().x)), scaled->GetLocalScale().x);
        }
        EXPECT_EQ(seen, (std::vector<std::pair<int, float>>{{25, 0}, {50, 0}, {75, 0}, {100, 0}, {100, 0.5f}, {100, 1}}));
        // Playing the move again must also put the scaled object back to 0, which it had left at
        // 1; after four frames the move is just over and the growth has not begun.
        popup.PlayTransfromTween();
        Frames(4);
        EXPECT_EQ(scaled->GetLocalScale().x, 0);
    }

    TEST_F(MotionTest, TweensStartAnewWheneverTheirObjectShows)
    {
        auto& tween = Settings<TweenScale>(0.1f);
        tween.from = {};
        auto& starter = Prepare<UITweenStartOnce>();
        auto& tweeners = *static_cast<std::vector<Ref<UITweener>>*>(ClassOf<UITweenStartOnce>().Find("_tweeners")->In(&starter));
        // The empty entry stands for a slot left free in the list; the starter has to pass over it
        // and still start the tween behind it.
        tweeners = {nullptr, &tween};
        const Ref<Object> screen = world::Create("Screen"), object = starter.GetObject();
        object->SetParent(screen.Get());
        // The second pass is the real test: the tween stands at 1 from the first one and must drop
        // to 0 as soon as the object is activated.
        for (int i = 0; i < 2; i++) {
            object->SetActive(true);
            EXPECT_EQ(ScaleOf(tween), 0);
            Frames(3);
            EXPECT_EQ(ScaleOf(tween), 1);
            // Hiding the parent makes the starter switch off its own object, so showing the parent
            // again does not bring it back. This is also what lets the next pass activate it anew.
            screen->SetActive(false);
            screen->SetActive(true);
            EXPECT_FALSE(object->IsActive());
        }
    }

    TEST_F(MotionTest, ANumberCountsToItsTargetInTheTimeThatItsDistanceAllows)
    {
        struct Case {
            float from, to, speed;
            int frames;
        };
        // Duration is distance by speed, held to one second: 0 to 3 at speed 5 takes 0.6 s or 12
        // frames, while 0 to 100 would take 20 s and is done in 20 frames. No distance or no speed
        // finishes in one frame, and counting down from 250 to 100 goes with a negative speed.
        for (const auto& [from, to, speed, frames] :
            {Case{0, 100, 5, 20}, {0, 3, 5, 12}, {3, 3, 5, 1}, {0, 10, 0, 1}, {250, 100, -150, 20}}) {
            std::vector<float> seen;
            int completed = 0;
            // The 7 travels along as a parameter and comes back in the completion event, so a sum
            // of 7 means exactly one completion and 14 would mean two.
            const std::shared_ptr<NumberTween> tween = NumberTween::Start(from, to, speed, 1, {Value(7)});
            // The listeners are set after Start, which works because the first event comes with a
            // later frame, even when there is no distance to count.
            tween->onUpdate = [&](const NumberTween::Event& event) { seen.push_back(event.number); };
            tween->onComplete = [&](const NumberTween::Event& event) { completed += int(event.parms[0].AsInt()); };
            Frames(frames - 1);
            EXPECT_EQ(completed, 0) << from << " to " << to;
            Frames(2);    // sums of frame times fall a little short
            EXPECT_EQ(completed, 7) << from << " to " << to;
            EXPECT_NEAR(float(seen.size()), float(frames), 1);
            EXPECT_EQ(seen.back(), to);
            EXPECT_TRUE(std::ranges::is_sorted(seen) || from > to);
        }
    }

    TEST_F(MotionTest, ANumberStopsWithWhatItCountedFor)
    {
        NumberTween tween;
        int completed = 0, updates = 0;
        const Ref<Object> label = world::Create("Label");
        // Counting comes before the label is touched, so the update that meets the destroyed label
        // is still counted. That is the one extra update expected below, after which the tween
        // must stop without a completion or a reported error.
        tween.onUpdate = [&](const NumberTween::Event&) {
            updates++;
            label->SetActive(true);
        };
        tween.onComplete = [&](const NumberTween::Event&) { completed++; };
        tween.StartTween(10);
        Frames(5);
        tween.StartTween(20);    // the first one sends no completion
        Frames(30);
        EXPECT_EQ(completed, 1);
        tween.StartTween(0);
        Frames(5);
        world::DestroyNow(label);
        const int before = updates;
        Frames(30);
        EXPECT_EQ(updates, before + 1);
        EXPECT_EQ(completed, 1);
        EXPECT_TRUE(errors.empty());
    }

    TEST_F(MotionTest, ANumberEndsWithWhoeverKeepsIt)
    {
        std::shared_ptr<NumberTween> tween = NumberTween::Start(0, 100);
        int updates = 0, completed = 0;
        // The third update drops the only owner from within the tween's own callback. The tween
        // has to get through that call and then send neither updates nor a completion.
        tween->onUpdate = [&](const NumberTween::Event&) {
            if (++updates == 3)
                tween = nullptr;
        };
        tween->onComplete = [&](const NumberTween::Event&) { completed++; };
        Frames(30);
        EXPECT_EQ(updates, 3);
        EXPECT_EQ(completed, 0);
        EXPECT_TRUE(errors.empty());
    }

    TEST_F(MotionTest, SpritesChangeByName)
    {
        UISprite& sprite = world::Create("Sprite")->Add<UISprite>();
        auto& animator = sprite.GetObject().Add<UISpriteAnimator>();
        const auto atlas = std::make_shared<Atlas>();
        // Sorted as text, icon_10 would come before icon_2; the animator is expected to show
        // icon_2 first. The name btn lacks the prefix and does not appear.
        for (const char* name : {"icon_2", "btn", "icon_10"})
            atlas->Add(SpriteData{name});
        sprite.SetAtlas(atlas);
        animator.SetNamePrefix("icon_");
        Frames(1, 0.5);    // one step a frame of the screen at most
        EXPECT_EQ(sprite.GetSpriteName(), "icon_2");
        Frames(1, 0.04);
        EXPECT_EQ(sprite.GetSpriteName(), "icon_10");
        animator.SetEnabled(false);

        auto& animation = Prepare<UICustomSpriteAnimation>();
        UISprite& shown = animation.GetObject().Add<UISprite>();
        animation.customAniNames = {"A", "A", "A", "B", "B", "C"};
        // Without the loop the last name has to stay: the final frames go on showing C.
        SetField(*ClassOf<UICustomSpriteAnimation>().Find("mLoop"), &animation, false);
        animation.GetObject().SetActive(true);
        clocks.timeScale = 0;    // in real time
        std::string seen;
        for (int i = 0; i < 8; i++) {
            // Stopping holds the B reached in the third frame. Playing goes on from there, to the
            // second B and then C; a restart would show A again.
            if (i == 3)
                animation.CustomAniStop();
            if (i == 4)
                animation.CustomAniPlay();
            Frames(1, 0.034);
            seen += shown.GetSpriteName();
        }
        EXPECT_EQ(seen, "AABBBCCC");
        clocks.timeScale = 1;
    }
}
