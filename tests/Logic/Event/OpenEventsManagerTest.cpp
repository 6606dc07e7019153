/*
 * Checks how the opening events unlock their categories day by day and how the player's quests are
 * spread over their pages. The fixture starts a minute before midnight, with a quest list created
 * at that moment. Quests are added to the status before OnPlayerStatus hands it to the manager.
 */
#include "Logic/Event/OpenEventsManager.h"

#include "Entity/PlayerStatus.h"
#include "tests/Framework/ServerTimeTest.h"

namespace {
    class OpenEventsManagerTest : public ServerTimeTest {
    protected:
        OpenEventsManagerTest()
        {
            SetTime(evening);
            status->openQuestListStatus = std::make_shared<OpenQuestListStatus>();
            status->openQuestListStatus->createTime = evening.GetMilliseconds();
        }
        void AddQuest(int id, int state, int done = 0)
        {
            status->openQuestListStatus->quests.push_back(std::make_shared<Quest>(id, state, 10, done));
        }

        const DateTime evening = DateTime::Of(2018, 3, 5, 23, 59);
        std::shared_ptr<PlayerStatus> status = std::make_shared<PlayerStatus>();
        OpenEventsManager events;
    };

    // Dates count, not spans of 24 hours: two minutes after 23:59 the second category is open.
    // RefreshCategoryCnt is true only when the count has changed, and nine days later the count
    // stops at 3, the number of categories.
    TEST_F(OpenEventsManagerTest, AnotherCategoryOpensEachDay)
    {
        events.OnPlayerStatus(status);
        EXPECT_EQ(events.GetCategoriesCount(), 1);
        SetTime(evening + TimeSpan::FromMinutes(2));
        EXPECT_TRUE(events.RefreshCategoryCnt());
        EXPECT_FALSE(events.RefreshCategoryCnt());
        EXPECT_EQ(events.GetCategoriesCount(), 2);
        SetTime(evening + TimeSpan::FromDays(9));
        events.RefreshCategoryCnt();
        EXPECT_EQ(events.GetCategoriesCount(), 3);
    }

    TEST_F(OpenEventsManagerTest, MissionsAreCountedForTheirPages)
    {
        AddQuest(1, QuestState::DONE);
        AddQuest(2, QuestState::GOING);
        AddQuest(3, QuestState::SUSPEND);
        AddQuest(102, QuestState::RESOLVED, 7);    // a treasure box
        events.OnPlayerStatus(status);
        const auto& categories = events.GetEvtCategories();
        ASSERT_EQ(categories.size(), 3);
        EXPECT_EQ(categories[0].contents.size(), 2);
        // A page without a matching quest still exists, but its mission is null.
        EXPECT_EQ(categories[1].contents[0].events[0].mission, nullptr);
        EXPECT_EQ(events.GetFinalRewardPercent(), 5);
        // The 7 is the progress of the treasure box; the other quests were added with 0.
        EXPECT_EQ(events.GetCurrentGauagePoint(), 7);
        EXPECT_TRUE(events.IsRedMarkButton());
        EXPECT_EQ(events.GetFinalRewards().at(1).percent, 60);
    }
}
