// What a player does on the map of the guild war, by touches alone.
#include "Net/Entity/Guildwar.h"
#include "Ports/IGuildwarManager.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

class GuildwarRoadTest : public testing::Test {
protected:
    GuildwarRoadTest()
    {
        road.Start();
        road.Wait(1);    // the realm has come in
        EnterGuildwar();
        road.WaitFor(UiId::GuildwarMainUi, 10);
    }
    ~GuildwarRoadTest() override { EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front(); }

    static IGuildwarManager& War() { return IGuildwarManager::Get(); }
    Road road;
};

TEST_F(GuildwarRoadTest, ThePlayerSpeaksForHisGuildAndTakesWhatTheNationsGive)
{
    const auto& nation = War().GetGuildwarStatus()->deplomacies.at(0);
    const int liking = nation.friendlyPnts.at(size_t(War().GetMyTeamIdx())), points = War().GetPlayerData()->friendlyPnt;
    road.Tap("_diplomacyBt");
    road.WaitFor(UiId::GwarDiplomacyMainUi, 5);
    road.Tap("changeBt");
    road.Tap("changeBt");
    EXPECT_EQ(points, War().GetPlayerData()->friendlyPnt) << "before Apply the server knows nothing";
    road.Tap("Apply");
    EXPECT_EQ(liking + 2, nation.friendlyPnts.at(size_t(War().GetMyTeamIdx())));
    EXPECT_EQ(points - 2, War().GetPlayerData()->friendlyPnt);

    ASSERT_TRUE(War().IsExistResolvedDiplomacyQuest());
    road.Tap("TakeAll");
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_FALSE(War().IsExistResolvedDiplomacyQuest());
}
