/*
 * Poses and plays two clips on one object and reads the result from its x position. Both clips
 * move x evenly from 0 to 10 within one second, so x is ten times the clip's time.
 */
#include "Framework/Scene/AnimUtil.h"

#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class AnimUtilTest : public SceneTest {
    protected:
        AnimUtilTest()
        {
            for (const char* name : {"open", "close"}) {
                auto clip = std::make_shared<Clip>();
                clip->name = name;
                clip->length = 1;
                clip->curves.push_back({"pos.x", Curve::Linear(0, 0, 1, 10)});
                anim.AddClip(clip);
            }
            // Otherwise a clip could start by itself and the checks for not playing would mean
            // nothing.
            anim.playAutomatically = false;
        }
        float GetX() const { return object->GetLocalPosition().x; }

        Ref<Object> object = world::Create("Door");
        Animation& anim = object->Add<Animation>();
    };

    TEST_F(AnimUtilTest, PosesWithoutPlaying)
    {
        AnimUtil::SetPositionToEnd(anim);
        EXPECT_EQ(GetX(), 10);
        EXPECT_FALSE(anim.IsPlaying());
        AnimUtil::SetPositionToBegin(anim, false);
        EXPECT_EQ(GetX(), 0);
        EXPECT_FALSE(anim.IsPlaying());
        AnimUtil::SetPosition(anim, 0.5f);
        EXPECT_EQ(GetX(), 5);
    }

    TEST_F(AnimUtilTest, PlaysForwardAndBack)
    {
        AnimUtil::PlayAnimForward(anim, 2);
        // A quarter of a second at speed 2 is half the clip, so x is 5.
        Frames(1, 0.25);
        EXPECT_FLOAT_EQ(GetX(), 5);
        AnimUtil::SetPositionToBegin(anim, false);
        // Going back to the beginning with false leaves the running clip running.
        EXPECT_TRUE(anim.IsPlaying());
        AnimUtil::PlayAnimBackward(anim, "close");
        Frames(1, 0.25);
        // Backward play starts at the end: 1 - 0.25 = 0.75, so x is 7.5. Another full second
        // passes the beginning, where the clip stops at 0.
        EXPECT_FLOAT_EQ(GetX(), 7.5f);
        Frames(4, 0.25);
        EXPECT_EQ(GetX(), 0);
        EXPECT_FALSE(anim.IsPlaying());
    }

    TEST_F(AnimUtilTest, UnknownClipsAreNowhere)
    {
        EXPECT_TRUE(AnimUtil::HasClip(anim, "open"));
        EXPECT_EQ(AnimUtil::GetLength(anim, "wave"), 0);
        AnimUtil::PlayAnimForward(anim, "wave");
        EXPECT_FALSE(anim.IsPlaying());
    }
}
