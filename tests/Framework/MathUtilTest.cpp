/*
 * Pins the number conventions of the math helpers with small hand-checked inputs. Headings are
 * radians on the ground plane, 0 along +z and growing toward +x, while the angle differences work
 * in degrees. The cases are independent: each calls free functions or builds a frustum on the
 * spot, and nothing is shared between them.
 */
#include "Framework/Math/MathUtil.h"

#include <gtest/gtest.h>

using namespace MathUtil;

TEST(MathUtil, HeadingsCountFromForwardToTheRight)
{
    EXPECT_EQ(GetHeadingFromXZ(0, 1), 0);
    EXPECT_EQ(GetHeadingFromXZ(1, 0), HALF_PI);
    // A zero vector has no direction but still yields a number, so callers who care must test the
    // length themselves.
    EXPECT_EQ(GetHeadingFromXZ(0, 0), -HALF_PI);
    // Straight back is -PI, while a bit to the right of it is near +PI: the sign jumps there.
    EXPECT_EQ(GetHeadingFromXZ(0, -1), -PI);
    EXPECT_NEAR(GetHeadingFromXZ(1, -1), 3 * PI / 4, 0.005f);
}

TEST(MathUtil, AnglesTakeTheShorterWay)
{
    EXPECT_EQ(GetAngleDiffInDegree(350, 10), 20);
    EXPECT_EQ(GetAngleDiffInDegree(10, 350), -20);
    // Exactly half a turn is a tie and comes out positive.
    EXPECT_EQ(GetAngleDiffInDegree(0, 180), 180);
    EXPECT_EQ(NormalizeHeadingInDegree(-90), 270);
    EXPECT_EQ(NormalizeHeadingInDegree(720), 0);
}

TEST(MathUtil, HeadingVectorsComeFromTheTable)
{
    EXPECT_EQ(GetHeadingVector(TWO_PI), headingToVectorTable[0]);
    // Just below zero wraps to the last entry, so the index stays inside the table.
    EXPECT_EQ(GetHeadingVector(-0.0001f), headingToVectorTable[1023]);
    EXPECT_NEAR(GetHeadingVector(HALF_PI).x, 1, 1e-6f);
}

TEST(MathUtil, SignedAnglesAndTurns)
{
    EXPECT_NEAR(GetSignedAngle(Vec3{0, 0, 1}, Vec3{1, 0, 0}), 90, 1e-3f);
    EXPECT_NEAR(GetSignedAngle(Vec3{1, 0, 0}, Vec3{0, 0, 1}), -90, 1e-3f);
    // This turns the other way than headings grow: +z goes to -x. Height is passed through.
    const Vec3 turned = RotateVectorXZ({0, 2, 1}, HALF_PI);
    EXPECT_NEAR(turned.x, -1, 1e-6f);
    EXPECT_EQ(turned.y, 2);
}

TEST(MathUtil, RaysAndSegmentsMeetCircles)
{
    float dist;
    EXPECT_TRUE(IntersectRayWithSphere({{0, 0, -5}, {0, 0, 1}}, {}, 1, dist));
    EXPECT_FLOAT_EQ(dist, 4);
    EXPECT_FALSE(IntersectRayWithSphere({{1, 0, -5}, {0, 0, 1}}, {}, 1, dist));    // touches only
    // Touching counts as a hit here, unlike for the ray above.
    EXPECT_TRUE(IntersectLineCircle({0, 1}, 1, {-5, 0}, {5, 0}));
    EXPECT_FALSE(IntersectLineCircle({0, 0}, 1, {0, 0}, {0, 0}));
}

TEST(MathUtil, FrustumsTellWhatACameraSees)
{
    const Frustum3D view({}, {0, 0, 1}, {1, 0, 0}, {0, 1, 0}, 1, 100, 90, 1);
    // With 90 degrees the half width at depth 10 is 10. The centre is 0.5 outside, about 0.35 from
    // the slanted side, so radius 1 still reaches in.
    EXPECT_TRUE(view.HitTest({10.5f, 0, 10}, 1, true, false));
    // The last flag asks for the whole sphere: the centre is inside, but only about 0.7 from the
    // side.
    EXPECT_FALSE(view.HitTest({9, 0, 10}, 1, true, true));
    // The nearest point is at 101, beyond the far plane at 100. The next check switches the depth
    // test off.
    EXPECT_FALSE(view.HitTest({0, 0, 102}, 1, true, false));
    EXPECT_TRUE(view.HitTest({0, 0, 102}, 1, false, false));
    EXPECT_NEAR(view.CalcZoomOutAmountForPullshot({12, 0, 10}, 1), 2 + 2.5641f, 1e-4f);
    const Frustum2D ground({}, {0, -1, 1}, 0, 100, 90);
    // Height 50 and the tilt of the view direction do not matter on the ground.
    EXPECT_TRUE(ground.HitTest({10.5f, 50, 10}, 1, 1));
    EXPECT_FALSE(ground.HitTest({12, 0, 10}, 1, 1));
}

TEST(MathUtil, MatricesGiveTheirPartsBack)
{
    const Mat4 matrix = Mat4::Place({1, 2, 3}, Quat::Euler({0, 90, 0}), {2, 2, 2});
    EXPECT_EQ(ExtractTranslationFromMatrix(matrix), (Vec3{1, 2, 3}));
    // The scale of 2 has to be divided out first, or x would be 2.
    EXPECT_NEAR((ExtractRotationFromMatrix(matrix) * Vec3{0, 0, 1}).x, 1, 1e-5f);
    EXPECT_NEAR(ExtractScaleFromMatrix(matrix).y, 2, 1e-5f);
}
