/*
 * Checks the easing curves at their ends, then single values in between, and the small helpers for
 * angles and ratios. A curve takes start, end and a value from 0 to 1.
 */
#include "Framework/Math/ExtendMath.h"

#include <gtest/gtest.h>

using namespace ExtendMath;

TEST(ExtendMath, EasingStartsAndEndsWhereItShould)
{
    const EaseFunction all[] = {EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseInQuart,
        EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine,
        EaseInCirc, EaseOutCirc, EaseInOutCirc, EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack, EaseOutBack,
        EaseInOutBack, EaseInElastic, EaseOutElastic, EaseInOutElastic};
    for (const EaseFunction ease : all) {
        EXPECT_NEAR(ease(10, 20, 0), 10, 1e-4f) << &ease - all;
        EXPECT_NEAR(ease(10, 20, 1), 20, 1e-4f) << &ease - all;
    }
}

TEST(ExtendMath, CurvesHaveTheirOwnShape)
{
    constexpr float pi = 3.1415927f;
    // The results are written out as formulas where a plain number would hide their origin.
    // EaseOutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375, and EaseInExpo at 0.5 is 2 to the power of
    // -5.
    const std::tuple<EaseFunction, float, float> cases[] = {
        {EaseOutQuad, 0.25f, 0.4375f},
        {EaseInOutCubic, 0.75f, 0.9375f},
        {EaseInExpo, 0.5f, 1 / 32.0f},
        {EaseOutBounce, 0.5f, 7.5625f * (0.5f - 1.5f / 2.75f) * (0.5f - 1.5f / 2.75f) + 0.75f},
        {EaseOutBack, 0.5f, 0.25f * (2.70158f * -0.5f + 1.70158f) + 1},
        {EaseOutElastic, 0.25f, std::exp2(-2.5f) * std::sin(0.175f * 2 * pi / 0.3f) + 1},
        {EaseInOutElastic, 0.25f, -0.5f * std::exp2(-5.0f) * std::sin(-0.575f * 2 * pi / 0.3f)},
    };
    for (const auto& [ease, value, result] : cases)
        EXPECT_NEAR(ease(0, 1, value), result, 1e-5f);
    // The end must be hit exactly here, not just nearly.
    EXPECT_EQ(EaseInElastic(0, 1, 1), 1);
    EXPECT_EQ(punch(1, 1), 0);
    // Angles take the short way: from 350 to 10 it is 20 degrees forward, so halfway is 360 and
    // not 180.
    EXPECT_EQ(clerp(350, 10, 0.5f), 360);
}

TEST(ExtendMath, RatiosOfEmptyRangesAreZero)
{
    EXPECT_EQ(GetRatio(5, 0, 10), 0.5f);
    // An empty range gives 0 instead of a division by zero.
    EXPECT_EQ(GetRatio(5, 10, 10), 0);
    EXPECT_EQ(GetRatio(5, 0, 0), 0);
    EXPECT_EQ(PercentClamp(50, 200), 100);
}
