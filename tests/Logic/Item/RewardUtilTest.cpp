/*
 * Sorts five rewards and checks their order by sheetId: souls before gear before material, with
 * 599999 behind 511001 and 199999 behind 110001 within their kinds.
 */
#include "Logic/Item/RewardUtil.h"

#include <gtest/gtest.h>

TEST(RewardUtilTest, WhatTheTablesDoNotKnowStandsBehindItsKind)
{
    RewardUtil::Rewards rewards{Reward(RewardType::Material, 1, 399999), Reward(RewardType::Gear, 1, 199999),
        Reward(RewardType::Gear, 1, 110001), Reward(RewardType::Soul, 1, 599999), Reward(RewardType::Soul, 1, 511001)};
    RewardUtil::SortRewards(rewards);
    std::vector<int> ids;
    for (const Reward& reward : rewards)
        ids.push_back(reward.sheetId);
    EXPECT_EQ(ids, (std::vector{511001, 599999, 110001, 199999, 399999}));
}
