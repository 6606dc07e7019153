// The way of a player through the game, as he goes it: by touches alone.
#include "tests/App/Road.h"

#include <gtest/gtest.h>

TEST(RoadTest, FromTheTitleThroughFightsAndHomeAgain)
{
    Road road;
    road.Start();
    road.Tap("_enterExploreBtn");
    road.WaitFor(UiId::ChapterMapMainUi, 10);
    road.PressBack();
    road.WaitFor(UiId::HomeMainUi, 10);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
