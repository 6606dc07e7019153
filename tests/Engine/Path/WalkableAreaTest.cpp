/*
 * Builds walkable areas from rectangles given by centre and size, and checks nearest points, outer
 * edges and ways through them. Pieces that overlap or touch count as one area, so edges between
 * them are neither borders nor obstacles.
 */
#include "Engine/Path/WalkableArea.h"

#include <gtest/gtest.h>

namespace {
    // Two rooms, 10 by 10, side by side with a gap of 4, and a corridor of 2 between their northern ends.
    struct WalkableAreaTest : testing::Test {
        WalkableArea area;
        WalkableAreaTest()
        {
            area.AddRectangle({0, 0, 0}, 10, 10);
            area.AddRectangle({14, 0, 0}, 10, 10);
            // Reaches from x = 4 to 10 and so overlaps each room by 1, which joins them.
            corridor = area.AddRectangle({7, 0, 4}, 6, 2);
        }
        int corridor;
    };

    void ExpectNear(Vec3 got, Vec3 wanted)
    {
        EXPECT_LT((got - wanted).Length(), 0.001f) << got.x << " " << got.y << " " << got.z;
    }

    TEST_F(WalkableAreaTest, FindsTheNearestWalkablePoint)
    {
        ExpectNear(*area.FindNearest({1, 3, 2}, 0), {1, 0, 2});
        // The point is 2 away from both rooms, within 2.5 but not within 1.5; of the two, the
        // first room's edge is expected.
        ExpectNear(*area.FindNearest({7, 0, 0}, 2.5f), {5, 0, 0});
        EXPECT_FALSE(area.FindNearest({7, 0, 0}, 1.5f));
        EXPECT_FALSE(WalkableArea().FindNearest({}, 100));
    }

    TEST_F(WalkableAreaTest, TheClosestEdgeIsAnOuterOne)
    {
        ExpectNear(*area.FindClosestEdge({4.5f, 0, 4}), {4.5f, 0, 5});    // not the room's own edge inside the corridor
        ExpectNear(*area.FindClosestEdge({4, 0, 0}), {5, 0, 0});
        WalkableArea touching;
        touching.AddRectangle({0, 0, 0}, 4, 20);
        touching.AddRectangle({4, 0, 0}, 4, 20);
        // The seam at x = 2 is only 0.1 away but leads into the other piece; the nearest real
        // border is at x = -2.
        ExpectNear(*touching.FindClosestEdge({1.9f, 0, 0}), {-2, 0, 0});
    }

    TEST_F(WalkableAreaTest, WaysTurnOnlyAtCorners)
    {
        const auto straight = area.FindPath({-4, 0, -4}, {4, 0, 4});
        ASSERT_EQ(straight.size(), 2u);

        const auto way = area.FindPath({0, 0, -4}, {14, 0, -4});
        ASSERT_EQ(way.size(), 4u);
        ExpectNear(way[0], {0, 0, -4});
        // The way bends where the corridor's lower edge, z = 3, meets the walls at x = 5 and x =
        // 9.
        ExpectNear(way[1], {5, 0, 3});
        ExpectNear(way[2], {9, 0, 3});
        ExpectNear(way[3], {14, 0, -4});

        area.RemovePiece(corridor);
        EXPECT_TRUE(area.FindPath({0, 0, -4}, {14, 0, -4}).empty());
    }
}
