#include "Logic/Guildwar/DiplomacyDefinitions.h"

#include <gtest/gtest.h>

TEST(DiplomacyDefinitionsTest, PointsMeanAnAgreement)
{
    const std::pair<int, int> expected[] = {{-1000, 0}, {-600, 0}, {-599, 1}, {-300, 1}, {-299, 2}, {-99, 3}, {99, 3}, {100, 4},
        {300, 5}, {599, 5}, {600, 6}, {1001, 6}};
    for (const auto& [points, agreement] : expected)
        EXPECT_EQ(agreement, DiplomacyDefinitions::PredictAgreement(points)) << points;
}
