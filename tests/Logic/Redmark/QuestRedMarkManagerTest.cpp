/*
 * Lights marks for quest lists that hold a resolved quest, and checks how a group button combines
 * its members, whether they change before or after the button is registered.
 */
#include "Logic/Redmark/QuestRedMarkManager.h"

#include <gtest/gtest.h>

TEST(QuestRedMarkManager, TheGroupIsLitWhileAnyOfItsMembersIs)
{
    struct Button : IRedmarkable {
        void SetRedmark(RedMarkIndex, bool state) override { isMarked = state; }
        void RefreshRedmark() override {}
        bool isMarked = false;
    } button;
    const Quests waiting{std::make_shared<Quest>(1, QuestState::RESOLVED, 1, 1)}, none;

    using enum RedMarkIndex;
    QuestRedMarkManager marks;
    marks.UpdateRedmark(quest_lostTower, waiting, false, 0, 0);
    marks.AddRedMarkListener(questGroup, button);
    EXPECT_FALSE(button.isMarked);
    marks.UpdateRedmark(quest_daily, waiting, false, 0, 0);
    marks.UpdateRedmark(quest_achievement, waiting, false, 0, 0);
    // Daily goes out, but achievement still waits, so the group must not follow the last update
    // alone.
    marks.UpdateRedmark(quest_daily, none, false, 0, 0);
    EXPECT_TRUE(button.isMarked);
    marks.UpdateRedmark(quest_achievement, none, false, 0, 0);
    EXPECT_FALSE(button.isMarked);
    EXPECT_TRUE(marks.HasRedMark(quest_lostTower));
}
