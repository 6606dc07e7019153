#include "Entity/PlayerStatus.h"
#include "Entity/Quest.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPlayerManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

// What a player does every day: he ticks the book that greets him, and takes the rewards of his missions.
TEST(RoadTest, EveryDayBeginsWithRewards)
{
    Road road;
    const auto getGold = [] { return IPlayerManager::Get().GetPlayerData().gold; };
    road.Start();
    road.Wait(3);
    road.Restart();    // the first time he was busy with a tutorial
    road.WaitFor(UiId::DailyAttentionBookUi, 10);
    const auto atFirst = getGold();
    road.Press({205, 524});    // the first day
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_EQ(getGold() - atFirst, 1000);
    road.Tap("_okbt");
    road.Tap("Close");

    IMissionManager::Get().GetQuests().at(0)->state = QuestState::RESOLVED;
    road.Tap("Quest");
    road.WaitFor(UiId::QuestMainUi, 10);
    const auto before = getGold();
    road.Tap("getRewardsButton");
    road.WaitFor(UiId::RewardPopupUi, 5);
    const auto taken = getGold();
    EXPECT_GT(taken, before);
    road.Tap("_okbt");
    road.Wait(2);
    EXPECT_FALSE(road.IsOpen(UiId::RewardPopupUi));    // once
    EXPECT_EQ(getGold(), taken);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
