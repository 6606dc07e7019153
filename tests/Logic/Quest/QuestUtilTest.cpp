/*
 * Covers the helpers that merge changes into a quest list, sort and filter it, fill in quest texts
 * and reckon prices. Quests are built by hand as id, state, wanted count and done count, with no
 * game around them.
 */
#include "Logic/Quest/QuestUtil.h"

#include "DB/BuildingQuestDB.h"

#include <gtest/gtest.h>

static Quests Make(std::initializer_list<Quest> quests)
{
    Quests made;
    for (const Quest& quest : quests)
        made.push_back(std::make_shared<Quest>(quest));
    return made;
}
static std::vector<int> Ids(const Quests& quests)
{
    std::vector<int> ids;
    for (const auto& quest : quests)
        ids.push_back(quest->sheetId);
    return ids;
}

TEST(QuestUtilTest, AReplyChangesTheQuestsThatAreThere)
{
    Quests quests = Make({{1, QuestState::GOING, 5, 0}, {2, QuestState::GOING, 5, 0}});
    // An added quest whose id is known does not overwrite the one that is there, and removing an
    // unknown id does nothing. As neither touches the list, the result is false.
    EXPECT_FALSE(
        QuestUtil::ModifyQuestList(quests, {.add = Make({{1, QuestState::DONE, 9, 9}}), .remove = Make({{7, 0, 0, 0}})}));
    EXPECT_FALSE(QuestUtil::ModifyQuestList(quests, {.changed = {{.sheetId = 7}}}));
    EXPECT_TRUE(QuestUtil::ModifyQuestList(quests, {.changed = {{.sheetId = 1}}}));    // known, though nothing changes
    EXPECT_EQ(quests[0]->state, QuestState::GOING);

    const QuestChange change{
        .sheetId = 2, .state = IntChange{QuestState::RESOLVED}, .dones = {{0, 3}, {1, 6}}, .cnts = {{0, 6}, {1, 9}}};
    EXPECT_TRUE(QuestUtil::ModifyQuestList(
        quests, {.add = Make({{3, QuestState::NEW, 1, 0}}), .remove = Make({{1, 0, 0, 0}}), .changed = {change}}));
    EXPECT_EQ(Ids(quests), (std::vector{2, 3}));
    EXPECT_EQ(quests[0]->state, QuestState::RESOLVED);
    EXPECT_EQ(quests[0]->goals[0].done, 6);
    EXPECT_EQ(quests[0]->goals[0].cnt, 6);

    // A quest without goals has nowhere to put the counts, but it is still found, so the result
    // stays true.
    quests[0]->goals.clear();
    EXPECT_TRUE(QuestUtil::ModifyQuestList(quests, {.changed = {change}}));
}

TEST(QuestUtilTest, RewardsThatWaitComeFirst)
{
    const Quests all = Make({{7, QuestState::DONE, 1, 1}, {5, QuestState::GOING, 2, 1}, {3, QuestState::GOING, 2, 2},
        {4, QuestState::NEW, 2, 0}, {9, QuestState::RESOLVED, 1, 1}, {8, QuestState::SUSPEND, 1, 0}});
    Quests quests = all;
    QuestUtil::Sort(quests);
    EXPECT_EQ(Ids(quests), (std::vector{9, 3, 5, 4, 8, 7}));
    quests = QuestUtil::FilterOutSuspendQuests(all);
    // Makes three groups: resolved, going, then the rest. The flag turns the order of ids within
    // each, so false gives 9, then 5 and 3, then 7 and 4, while true gives 9, then 3 and 5, then 4
    // and 7.
    QuestUtil::SortBy_MissionDone_SheedID(quests, false);
    EXPECT_EQ(Ids(quests), (std::vector{9, 5, 3, 7, 4}));
    QuestUtil::SortBy_MissionDone_SheedID(quests, true);
    EXPECT_EQ(Ids(quests), (std::vector{9, 3, 5, 4, 7}));
    // Here a reached count decides: 3 and 9 have theirs, 4 and 5 do not, and 7 is already taken.
    QuestUtil::SortBy_MissionDone_And_SeqNo(quests);
    EXPECT_EQ(Ids(quests), (std::vector{3, 9, 4, 5, 7}));
}

TEST(QuestUtilTest, TextsNameWhatTheGoalAsksFor)
{
    Quest quest(1, QuestState::GOING, 12, 3);
    EXPECT_EQ(QuestUtil::FormatQuestTextWithGoalArgs("【a】 of 【a】", quest), "12 of 12");
    quest.goals.clear();
    EXPECT_EQ(QuestUtil::FormatQuestTextWithGoalArgs("Win 【a】", quest), "Win 【a】");
}

TEST(QuestUtilTest, EachWholeStepTakesOffItsShareOfThePrice)
{
    BuildingQuestDef def;
    def.resolveCash = std::vector{100, 4};
    // The price of 100 falls in 4 steps of 25. With 5 of 10 done, 5 * 4 / 10 = 2 steps are whole
    // and 50 remains; 9 of 10 makes 3.6, so 3 steps count and 25 remains.
    for (const auto& [done, cost] : {std::pair(0, 100), {2, 100}, {5, 50}, {9, 25}})
        EXPECT_EQ(QuestUtil::GetResolveCost(def, {.cnt = 10, .done = done}), cost) << done;
}

TEST(QuestUtilTest, AMissionOfANewerServerCountsForNothing)
{
    EXPECT_FALSE(QuestUtil::ContainsResolvedQuests(Make({{999777, QuestState::RESOLVED, 1, 1}}), true, 0, 0));
}
