// The guild war between its rounds, and what the player looks after during one.
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/Option/GuildOption.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/IPartyManager.h"
#include "View/GUI/Season/GWarHomeMainUiCtrl.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

// Gives every test a player who is already at home. The destructor looks at the errors for all of
// them. It can still do so because the member road is destroyed only after its body has run.
class SeasonRoadTest : public testing::Test {
protected:
    SeasonRoadTest()
    {
        road.Start();
        road.Wait(1);    // the realm has come in
    }
    ~SeasonRoadTest() override { EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front(); }

    static IGuildwarManager& War() { return IGuildwarManager::Get(); }
    void OpenHome()
    {
        GWarHomeMainUiCtrl::Open();
        road.WaitFor(UiId::GuildWarLeagueMainUi, 10);
    }
    Road road;
};

TEST_F(SeasonRoadTest, OnlyWhoHasDefendersGoesToWar)
{
    OpenHome();
    // Without defenders the touch must change nothing. The second of waiting gives a wrong change
    // time to show.
    road.Tap("_BattleBtn");
    road.Wait(1);
    EXPECT_TRUE(road.IsOpen(UiId::GuildWarLeagueMainUi));

    Party party;
    // One hero in the first place is enough to be let in.
    party.charNos[0] = ICharacterManager::Get().GetCharacterList().at(0)->charNo;
    IPartyManager::Get().AddParty(CharacterPartyType::GWarDefense, party);
    road.Tap("_BattleBtn");
    road.WaitFor(UiId::GuildwarMainUi, 10);
    // The first presses may only close greetings, so he tries up to five times and stops as soon
    // as the war screen is gone.
    for (int i = 0; i < 5 && road.IsOpen(UiId::GuildwarMainUi); i++) {    // greetings go first
        road.Wait(1);
        road.PressBack();
    }
    road.WaitFor(UiId::GuildWarLeagueMainUi, 10);    // not the realm: he may want to go again
}

TEST_F(SeasonRoadTest, AHigherTierIsToldToWhoHasSeenALowerOne)
{
    OpenHome();
    road.Wait(1);
    EXPECT_FALSE(road.IsOpen(UiId::TierUpPopUpUi)) << "his first visit";
    for (int i = 0; i < 5 && road.IsOpen(UiId::GuildWarLeagueMainUi); i++)
        road.PressBack();
    // With the remembered tier one lower, the unchanged real tier looks like a rise on the next
    // visit.
    GuildOption::Get().guildTier--;
    OpenHome();
    road.WaitFor(UiId::TierUpPopUpUi, 5);
}

TEST_F(SeasonRoadTest, AllRewardsOfTheMissionsAreTakenAtOnce)
{
    // The mission is marked as fulfilled by hand, so there is a reward without a war being played.
    IGuildwarSeasonManager::Get().GetGwarMissonQuests().at(0)->state = QuestState::RESOLVED;
    OpenHome();
    road.Tap("GuildwarSeasonRewardMainUi");
    ASSERT_TRUE(IGuildwarSeasonManager::Get().HasResolvedQuest());
    road.Tap("getRewardsButton");
    road.WaitFor(UiId::RewardPopupUi, 5);
    EXPECT_FALSE(IGuildwarSeasonManager::Get().HasResolvedQuest());
}

TEST_F(SeasonRoadTest, HeLearnsTechnologiesAndSendsHeroesToRestlessSpots)
{
    EnterGuildwar();
    road.WaitFor(UiId::GuildwarMainUi, 10);
    road.Tap("_techBt");
    road.WaitFor(UiId::GwarTechMainUi, 5);
    // Kept from before, to show that learning costs points and that they are taken only with the
    // answer.
    const float research = War().GetMyResourcePnt(GwarResType::TechPnt).pnt;
    road.Tap("_techLearnBt");
    // -1 stands for not learned, and 0 is the first level.
    EXPECT_EQ(-1, War().GetTechLv(1)) << "he is asked before";
    road.Tap("Ok");
    EXPECT_EQ(0, War().GetTechLv(1));
    EXPECT_LT(War().GetMyResourcePnt(GwarResType::TechPnt).pnt, research);
    road.PressBack();

    // The process ends and begins again on the same folder, so the technology can only come from
    // what was saved.
    road.Restart();
    road.Wait(3);
    road.GoHome();    // from what greets him
    EnterGuildwar();
    road.WaitFor(UiId::GuildwarMainUi, 10);
    EXPECT_EQ(0, War().GetTechLv(1)) << "the war goes on";

    // Counts anew at each call over all spots, so the same function serves before, between and
    // after the two buttons.
    const auto countHeroes = [] {
        int count = 0;
        for (const auto& spot : War().gameStatus()->spotStats)
            count += spot->GetHeroCountOnSpot();
        return count;
    };
    road.Tap("_statusBt");
    road.WaitFor(UiId::GwarStatusMainUi, 5);
    EXPECT_EQ(0, countHeroes());
    road.Tap("_HeroPlacementBt");
    road.Tap("_okBt");    // for stability
    EXPECT_GT(countHeroes(), 0);
    road.Tap("_HeroResetBt");
    EXPECT_EQ(0, countHeroes());
}
