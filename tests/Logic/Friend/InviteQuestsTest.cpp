/*
 * Checks that two managers, one for Facebook and one for friends in the game, take the player's
 * quests and later changes to them. Both tests start from the same two quests and apply the same
 * change. OnPlayerStatus must come first, as the change only names quests by id or adds new ones.
 */
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Friend/FacebookManager.h"
#include "Logic/Friend/GameFriendsManager.h"

#include <gtest/gtest.h>

namespace {
    Quests MakeQuests()
    {
        // Listed in the wrong order on purpose of the sorting check. Each call makes new quests,
        // so one test cannot alter those of the other.
        return {std::make_shared<Quest>(2, QuestState::GOING, 10, 4), std::make_shared<Quest>(1, QuestState::RESOLVED, 3, 3)};
    }
    // Quest 1 is done, quest 3 is new.
    FacebookInviteFriends_Quest MakeChange()
    {
        FacebookInviteFriends_Quest change;
        change.add = {std::make_shared<Quest>(3, QuestState::GOING, 20, 5)};
        // Only the fields given here are meant to change; the rest of quest 1 stays.
        change.changed = {{.sheetId = 1, .state = IntChange{QuestState::DONE}, .completeTime = LongChange{77}}};
        return change;
    }
    std::vector<int> IdsOf(const Quests& quests)
    {
        std::vector<int> ids;
        for (const auto& quest : quests)
            ids.push_back(quest->sheetId);
        return ids;
    }

    TEST(InviteQuestsTest, AChangeSortsTheSocialNetworksQuests)
    {
        FacebookManager manager;
        PlayerStatus status;
        status.facebookInviteQuestStatus = std::make_shared<FacebookInviteFriendsStatus>();
        status.facebookInviteQuestStatus->quests = MakeQuests();
        manager.OnPlayerStatus(std::make_shared<PlayerStatus>(status));
        // A resolved quest, whose reward waits, stands before one still going.
        EXPECT_EQ(IdsOf(manager.GetQuests()), (std::vector{1, 2}));
        manager.SetQuestStatus(MakeChange());
        // Quest 1 is now done and sinks to the end, while 2 and 3, both going, keep the order of
        // their ids.
        EXPECT_EQ(IdsOf(manager.GetQuests()), (std::vector{2, 3, 1}));
        EXPECT_EQ(manager.GetQuests().back()->completeTime, 77);
    }

    TEST(InviteQuestsTest, TheNewestFriendQuestTellsHowManyCame)
    {
        GameFriendsManager manager;
        PlayerStatus status;
        status.friendQuestListStatus = std::make_shared<QuestListStatus>();
        status.friendQuestListStatus->quests = MakeQuests();
        manager.OnPlayerStatus(std::make_shared<PlayerStatus>(status));
        // Quest 2 has the higher id and a progress of 4, so the 3 of quest 1 is not the answer.
        // Once quest 3 arrives, its 5 counts.
        EXPECT_EQ(manager.GetInviteQuestCount(), 4);
        UnifiedChanged changed;
        changed.friendQuestListStatus = std::make_shared<UnifiedChanged_Quest>(MakeChange());
        manager.OnUnifiedChanged(changed);
        EXPECT_EQ(manager.GetInviteQuestCount(), 5);
        EXPECT_TRUE(manager.GetInviteRewards()[0].clear);
    }
}
