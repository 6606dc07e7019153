/*
 * Builds paths from a few points and checks the drawn curve, the measured length and the editing
 * of points. DrawPath turns the points into a preview, which then answers for places between 0 and
 * 1 along the path. A point can also be tied to an object in Transforms, and then reading and
 * writing the point goes through that object.
 */
#include "View/Path/Path.h"

#include "Framework/Log/LogService.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class PathTest : public SceneTest {
    protected:
        Ref<RF::Path> path = world::Create("Path")->Add<RF::Path>();
    };

    TEST_F(PathTest, ACurveGoesThroughItsPoints)
    {
        path->Points = {{0, 0, 0}, {2, 1, 0}, {4, 0, 0}};
        path->CheckTransformsIntegrity();
        path->DrawPath();
        const RF::RfPathPreview& preview = *path->GetPathPreview();
        EXPECT_EQ(preview.drawPs.size(), 26u);
        EXPECT_EQ(preview.drawPs.front(), (Vec3{0, 0, 0}));
        EXPECT_EQ(preview.drawPs.back(), (Vec3{4, 0, 0}));
        int index;
        EXPECT_EQ(preview.GetPoint(0.5f, &index), (Vec3{2, 1, 0}));
        EXPECT_EQ(index, 1);
        // Each straight piece measures the root of 2² + 1², and a curve through the same points
        // must be longer than both together.
        EXPECT_GT(preview.pathLength, 2 * std::sqrt(5.0f));
        // The shift is added to the place asked for, so 0 now gives the end of the path.
        path->SetIncremental(1);
        EXPECT_EQ(preview.GetPoint(0), (Vec3{4, 0, 0}));
    }

    TEST_F(PathTest, APointAloneIsNoPath)
    {
        path->Points = {{1, 0, 0}};
        EXPECT_THROW(path->DrawPath(), std::runtime_error);
    }

    TEST_F(PathTest, AClosedPathComesBack)
    {
        path->Points = {{0, 0, 0}, {2, 0, 0}, {2, 2, 0}};
        path->IsClosed = true;
        path->CheckTransformsIntegrity();
        path->DrawPath();
        EXPECT_EQ(path->GetPathPreview()->drawPs.back(), (Vec3{0, 0, 0}));
    }

    TEST_F(PathTest, LinesAreMeasuredAlongTheirLength)
    {
        // The pieces measure 1 and 3. Half of 4 lies at x = 2, while the middle point lies at x =
        // 1, so the pieces don't count as equal shares.
        path->Points = {{0, 0, 0}, {1, 0, 0}, {4, 0, 0}};
        path->PathType = RF::PathType::Linear;
        path->CheckTransformsIntegrity();
        path->DrawPath();
        EXPECT_EQ(path->GetPathPreview()->pathLength, 4);
        EXPECT_NEAR(path->GetPathPreview()->GetPoint(0.5f).x, 2, 1e-5f);
        EXPECT_TRUE(path->GetPathPreview()->drawPs.empty());
    }

    TEST_F(PathTest, PointsFollowTheirObjects)
    {
        path->Points = {{0, 0, 0}, {2, 0, 0}};
        // Index 0 adds a point half a unit before the start, index 2 then falls between 0 and 2
        // and gives their middle, and index 4 adds one half a unit past the end.
        path->AddPoint(0);
        path->AddPoint(2);
        path->AddPoint(4);
        EXPECT_EQ(path->GetPoints(), (std::vector<Vec3>{{-0.5f, -0.5f, 0}, {0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {2.5f, 0.5f, 0}}));
        const Ref<Object> anchor = world::Create("Tower");
        path->Transforms[0] = anchor;
        anchor->SetPosition({7, 0, 0});
        EXPECT_EQ(path->GetPoint(0), (Vec3{7, 0, 0}));
        path->SetPoint(0, {8, 0, 0});
        EXPECT_EQ(anchor->GetPosition(), (Vec3{8, 0, 0}));
        path->Transforms.resize(1);    // content gives none for the others
        // Index 3 has a point but no entry in Transforms, so only the point may be removed.
        path->RemovePoint(3);
        EXPECT_EQ(path->GetPoints(), (std::vector<Vec3>{{8, 0, 0}, {0, 0, 0}, {1, 0, 0}, {2.5f, 0.5f, 0}}));
    }

    struct KeptLog : ILogger {
        std::vector<std::string> lines;
        void Log(const LogLine& line) override { lines.emplace_back(line.text); }
    };

    TEST_F(PathTest, TwoPointsAlwaysStay)
    {
        const auto log = std::make_shared<KeptLog>();
        LogService::AddLogger(log);
        LogService::enableLog = true;
        // The index is checked before the count: 5 is reported as invalid, while 0 is valid and
        // fails on the minimum of two.
        path->RemovePoint(5);
        path->RemovePoint(0);
        LogService::enableLog = false;
        LogService::RemoveLogger(log);
        EXPECT_EQ(path->Points.size(), 2u);
        EXPECT_EQ(
            log->lines, (std::vector<std::string>{"Invalid deleteIndex", "Can't delete path point, min 2 points required."}));
    }
}
