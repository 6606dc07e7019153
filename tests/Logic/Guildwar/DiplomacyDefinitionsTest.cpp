/*
 * Pins where friendliness points pass from one agreement to the next, and what setting a point
 * reports to its two callbacks.
 */
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Logic/Guildwar/DiplomacyHelper.h"

#include <gtest/gtest.h>

TEST(DiplomacyDefinitionsTest, PointsMeanAnAgreement)
{
    // Neighbouring pairs mark the bounds: -300 still gives 1 and -299 gives 2, 99 gives 3 and 100
    // gives 4.
    const std::pair<int, int> expected[] = {{-1000, 0}, {-600, 0}, {-599, 1}, {-300, 1}, {-299, 2}, {-99, 3}, {99, 3}, {100, 4},
        {300, 5}, {599, 5}, {600, 6}, {1001, 6}};
    for (const auto& [points, agreement] : expected)
        EXPECT_EQ(agreement, DiplomacyDefinitions::PredictAgreement(points)) << points;
}

TEST(DiplomacyDefinitionsTest, PointsAlsoChangeTheNextAgreement)
{
    using namespace DiplomacyDefinitions::Helper;
    std::string diary;
    SetFriendlinessPoint(
        2, -40, GetNameOfCompetitor(1), [&](int index, int point) { diary += std::to_string(index) + std::to_string(point); },
        [&](const std::string& name) { diary += " " + name; });
    // The number is reported before both names.
    EXPECT_EQ("2-40 FriendlinessPointOfCompetitor_1 PredictAgreementStateStrOfCompetitor_1", diary);
}
