/*
 * Searches ways over a grid of nodes, or over a mesh where there is no grid, and checks the ends,
 * length and state of the result. Find fills in a path, hands it to the service and has it
 * processed at once, so the tests see a finished path. Further tests cover node positions,
 * requesters that drop older requests and the reuse of released paths. The requester works with
 * the global service, not with the one in the fixture.
 */
#include "Engine/Path/PathService.h"

#include <gtest/gtest.h>

namespace {
    class GridPathTest : public testing::Test {
    protected:
        GridPathTest() { Lay(40, 40); }

        void Lay(int width, int depth, Vec3 center = {})
        {
            // The first call comes from the constructor and passes null here.
            service.RemoveGraph(graph);
            graph = &service.AddGridGraph();
            graph->width = width;
            graph->depth = depth;
            graph->nodeSize = 0.3f;
            graph->center = center;
            // Nodes are made from the settings above, so a change to them takes another Scan.
            graph->Scan();
        }
        GridPathRef Find(Vec3 start, Vec3 end, std::vector<GridPath::Blocker> blockers = {})
        {
            auto path = GridPath::Take<GridPath>();
            path->start = start;
            path->end = end;
            path->blockers = std::move(blockers);
            // A low cap, so that a test can run into it; a partial way is then allowed instead of
            // a failure.
            path->maxSearchedNodes = 200;
            path->allowsPartial = true;
            service.Request(path);
            service.ProcessNow();
            return path;
        }
        static float Length(const GridPath& path)
        {
            float length = 0;
            for (size_t i = 1; i < path.waypoints.size(); i++)
                length += (path.waypoints[i] - path.waypoints[i - 1]).Length();
            return length;
        }

        PathService service;
        GridGraph* graph = nullptr;
    };

    TEST_F(GridPathTest, RunsFromTheExactStartToTheExactEnd)
    {
        const auto path = Find({-4.01f, 0, 0.07f}, {4.03f, 0, 0.02f});
        EXPECT_EQ(path->GetState(), GridPath::State::Complete);
        EXPECT_EQ(path->waypoints.front(), (Vec3{-4.01f, 0, 0.07f}));
        EXPECT_EQ(path->waypoints.back(), (Vec3{4.03f, 0, 0.02f}));
        // 4.01 + 4.03 is the straight distance, so the way may hardly bend on its nodes.
        EXPECT_NEAR(Length(*path), 8.04f, 0.1f);
    }

    TEST_F(GridPathTest, WithoutAGridWaysLeadOverTheMesh)
    {
        service.RemoveGraph(graph);
        EXPECT_TRUE(Find({0, 0, 0}, {8, 0, 0})->HasFailed());
        // The rectangles meet along z = 2 from x = -2 to 2. The straight line would cross there at
        // x = 2.5, so the way bends at the corner (2, 2) and has three points.
        service.mesh.AddRectangle({0, 0, 0}, 4, 4);
        service.mesh.AddRectangle({0, 0, 4}, 10, 4);    // around a corner
        const auto path = Find({1, 0, 0}, {4, 0, 4});
        ASSERT_EQ(path->GetState(), GridPath::State::Complete);
        EXPECT_EQ(path->waypoints.size(), 3u);
        EXPECT_EQ(path->waypoints.back(), (Vec3{4, 0, 4}));
    }

    TEST_F(GridPathTest, GoesAroundBlockers)
    {
        // The last number is the reach squared, which spares a root when distances are compared.
        // The tightest way round is about 4.7 long, so the limit of 6 leaves room for steps along
        // the grid.
        const GridPath::Blocker blocker{0, 0, 1.2f * 1.2f};
        const auto path = Find({-2, 0, 0}, {2, 0, 0}, {blocker});
        ASSERT_EQ(path->GetState(), GridPath::State::Complete);
        for (const Vec3 point : path->waypoints)
            EXPECT_GE(point.SqrLength(), blocker.sqReach);
        EXPECT_LT(Length(*path), 6);
    }

    TEST_F(GridPathTest, TakesAPartialWayAtTheCapWhenTheGoalIsBlocked)
    {
        const auto path = Find({-4, 0, 0}, {0, 0, 0}, {{0, 0, 1}});
        EXPECT_EQ(path->GetState(), GridPath::State::Partial);
        // The node that goes over the cap of 200 is counted before the search stops.
        EXPECT_EQ(path->GetSearchedNodes(), 201);
        EXPECT_NEAR(path->waypoints.back().Length(), 1, 0.3f) << "right beside the goal's reach";
    }

    TEST_F(GridPathTest, FailsWhenAllThatCanBeReachedWasSearched)
    {
        // Only 100 nodes, fewer than the cap of 200, so the search runs out of nodes instead of
        // being cut short, and then even allowsPartial gives no way.
        Lay(10, 10);
        EXPECT_TRUE(Find({-1.4f, 0, 0}, {1, 0, 0}, {{1, 0, 0.5f}})->HasFailed());
        EXPECT_TRUE(Find({-1.4f, 0, 0}, {-1.4f, 0, 0}, {{0, 0, 100}})->waypoints.size() == 1)
            << "within one node nothing is entered";
    }

    TEST_F(GridPathTest, KnowsItsNodes)
    {
        // With odd counts a node lies exactly on the centre. 35 nodes of 0.3 reach 5.25 to each
        // side, so x = 110 is outside.
        Lay(35, 23, {100, 2, 50});
        ASSERT_NE(service.FindNearest({100, 0, 50}), nullptr);
        EXPECT_EQ(service.FindNearest({100, 0, 50})->GetPosition(), (Vec3{100, 2, 50}));
        EXPECT_EQ(service.FindNearest({110, 0, 50}), nullptr) << "off the grid";
        graph->rotation = {0, 90, 0};
        graph->Scan();
        // Nodes keep whole thousandths. From the middle there are 11 nodes along the depth and 17
        // along the width, 300 apart; the quarter turn sends depth to +x and width to -z.
        EXPECT_EQ(graph->GetNodes().back().x, 100'000 + 11 * 300) << "the depth runs along +x now";
        EXPECT_EQ(graph->GetNodes().back().z, 50'000 - 17 * 300);
    }

    TEST_F(GridPathTest, RequestersHearOfTheirLastRequestOnly)
    {
        int heard = 0;
        PathRequester requester;
        requester.onPathComplete.Add([&](const GridPathRef& path) {
            heard++;
            EXPECT_EQ(path->end.x, 2);
        });
        const auto first = GridPath::Take<GridPath>(), second = GridPath::Take<GridPath>();
        second->end = {2, 0, 0};
        requester.Start(first);
        requester.Start(second);
        PathService::Get().ProcessNow();
        EXPECT_EQ(heard, 1);
        // The newer request replaces the older one, which ends as failed and without a call to the
        // handler.
        EXPECT_TRUE(first->HasFailed());
        {
            // The requester is gone before its request is processed, which ProcessNow has to
            // survive.
            PathRequester gone;
            gone.Start(first);
        }
        PathService::Get().ProcessNow();
    }

    // A path with a field of its own has to clear it in Reset and call the base as well, or the
    // next user of the same object finds old values.
    struct OwnedPath : GridPath {
        int owner = 0;
        void Reset() override
        {
            GridPath::Reset();
            owner = 0;
        }
    };
    TEST_F(GridPathTest, ReleasedPathsAreUsedAgain)
    {
        auto path = GridPath::Take<OwnedPath>();
        path->owner = 7;
        // Kept only to compare addresses; the path may not be used through it once released.
        const OwnedPath* const place = path.get();
        path.reset();
        path = GridPath::Take<OwnedPath>();
        EXPECT_EQ(path.get(), place);
        EXPECT_EQ(path->owner, 0);
    }
}
