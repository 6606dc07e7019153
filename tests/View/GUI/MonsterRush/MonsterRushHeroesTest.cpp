/*
 * Tests how groups of heroes are matched to a changed party, and which place a supporter gets. The
 * first id of a group is the hero it follows.
 */
#include "View/GUI/MonsterRush/MonsterRushHeroes.h"

#include <gtest/gtest.h>

TEST(MonsterRushHeroesTest, GroupsFollowTheirHeroThroughTheParty)
{
    const std::vector<MonsterRushHeroes> groups{
        {.Slot = 0, .Ids = {1, 11, 12, 13, 14}}, {.Slot = 1, .Ids = {2, 21}}, {.Slot = 2}, {.Slot = 3, .Ids = {4, 41}}};

    // The first two change places, a new hero comes, and the fourth leaves.
    const std::vector<MonsterRushHeroes> wanted{
        {.Slot = 0, .Ids = {2, 21}}, {.Slot = 1, .Ids = {1, 11, 12, 13, 14}}, {.Slot = 2, .Ids = {3}}, {.Slot = 3}};
    // Slot 0 now has hero 2 and gets {2, 21}; 3 is in no group and begins one alone; 0 leaves slot
    // 3 empty.
    EXPECT_EQ(wanted, FollowParty(groups, {2, 1, 3, 0}));
}

TEST(MonsterRushHeroesTest, SupportersTakeTheFirstFreePlace)
{
    MonsterRushHeroes group{.Slot = 0, .Ids = {1, 11, 12, 0, 0}};
    group.Add(13, MonsterRushType::SupportGroup);
    EXPECT_EQ(13, group.Ids[3]);
    // A free first place is taken before the one at index 4.
    group.Ids[0] = 0;
    group.Add(14, MonsterRushType::SupportGroup);
    EXPECT_EQ(14, group.Ids[0]);
}
