/*
 * Checks the engine's sine, cosine and inverse functions against the standard library, and its
 * rotations and matrices against values worked out by hand. Rotations are mainly judged by where
 * they send a vector, since different angles can mean the same turn. Points are compared by the
 * length of their difference, so one tolerance covers the three components.
 */
#include "Engine/Base/Vec.h"
#include "Engine/Base/Trig.h"

#include <gtest/gtest.h>

namespace {
    void ExpectNear(Vec3 got, Vec3 wanted, float within = 1e-4f)
    {
        EXPECT_LT((got - wanted).Length(), within) << got.x << " " << got.y << " " << got.z;
    }

    TEST(Trig, AgreesWithTheLibrary)
    {
        double worst = 0;
        const auto compare = [&](double got, double wanted) { worst = std::max(worst, std::abs(got - wanted)); };
        // About three full turns each way, so angles far outside one turn are covered, while angle
        // / 20 stays within -1 to 1, where the arcsine is defined.
        for (double angle = -20; angle < 20; angle += 0.037) {
            compare(trig::Sin(angle), std::sin(angle));
            compare(trig::Cos(angle), std::cos(angle));
            compare(trig::Atan2(std::sin(angle) * 3, std::cos(angle) * 3), std::atan2(std::sin(angle) * 3, std::cos(angle) * 3));
            compare(trig::Asin(angle / 20), std::asin(angle / 20));
        }
        EXPECT_LT(worst, 1e-15);
        EXPECT_EQ(trig::Atan2(0, 0), 0);
        // std::asin would give NaN here; this one has to stop at the end of its range.
        EXPECT_EQ(trig::Asin(2), trig::pi / 2);
    }

    TEST(Quat, TurnsAsTheWorldExpects)
    {
        ExpectNear(Quat::Euler({0, 90, 0}) * Vec3{0, 0, 1}, {1, 0, 0});                 // headings grow toward +x
        ExpectNear(Quat::Euler({60, 0, 0}) * Vec3{0, 0, 1}, {0, -0.8660254f, 0.5f});    // a turn about x looks down
        ExpectNear(Quat::Euler({90, 0, 90}) * Vec3{1, 0, 0}, {0, 0, 1});                // z first, then x, then y
        ExpectNear(Quat::LookRotation({-3, 0, -3}) * Vec3{0, 0, 1}, {-0.7071068f, 0, -0.7071068f});
        ExpectNear(Quat::LookRotation({0, 1, 0}) * Vec3{0, 0, 1}, {0, 1, 0});
        ExpectNear(Quat::FromTo({1, 0, 0}, {-2, 0, 0}) * Vec3{1, 0, 0}, {-1, 0, 0});
        // The short way from 350 to 30 is 40 degrees across 0, so half of it ends at 10, not at
        // 190.
        ExpectNear(Slerp(Quat::Euler({0, 350, 0}), Quat::Euler({0, 30, 0}), 0.5f).ToEuler(), {0, 10, 0}, 0.01f);
    }

    TEST(Quat, AnglesReadBackSetTheSameTurn)
    {
        // At 90 degrees about x the other two angles can't be told apart, so the turned axes are
        // compared, not the angles.
        for (const Vec3 angles : {Vec3{10, 20, 30}, {89, 200, 0}, {90, 45, 0}, {-90, 45, 10}, {0, 0, 180}, {300, 359, 359}}) {
            const Quat turn = Quat::Euler(angles), again = Quat::Euler(turn.ToEuler());
            for (const Vec3 axis : {Vec3{1, 0, 0}, {0, 1, 0}, {0, 0, 1}})
                ExpectNear(again * axis, turn * axis, 0.01f);
        }
    }

    TEST(Mat4, InverseUndoesPlacesAndViews)
    {
        const Mat4 matrices[] = {Mat4::Place({1, 2, 3}, Quat::Euler({10, 200, 30}), {2, 0.5f, 3}),
            Mat4::Perspective(60, 1.5f, 0.1f, 100), Mat4::Orthographic(1, 1.7f, -1, 10)};
        for (const Mat4& matrix : matrices)
            ExpectNear(matrix.Inverse().Project(matrix.Project({0.3f, -0.4f, 5})), {0.3f, -0.4f, 5}, 0.001f);
        // Depth runs from -1 at the near plane, here 0.1, to 1 at the far plane, here 100.
        ExpectNear(matrices[1].Project({0, 0, 0.1f}), {0, 0, -1});
        ExpectNear(matrices[1].Project({0, 0, 100}), {0, 0, 1});
    }
}
