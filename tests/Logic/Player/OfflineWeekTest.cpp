/*
 * Takes a player without a server through simulated days and checks resets, quest progress,
 * rewards and attendance. The fixture sets the clock, prepares the offline player and then lets
 * NetLogic answer commands locally, so the effect of a NetSend can be checked on the next line.
 * Progress comes from OfflineQuests, which compares the player's status from one tick to the next.
 * Nothing ticks by itself: tests move the clock with SetTime and call the managers by hand.
 */
#include "DB/DailyMissionDB.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Event/AttentionDataManager.h"
#include "Logic/Event/HotTimeEventManager.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Player/PlayerManager.h"
#include "Logic/Player/TerritoryQuestsManager.h"
#include "Logic/Quest/AchievementManager.h"
#include "Logic/Quest/MissionManager.h"
#include "Logic/Quest/OfflineQuests.h"
#include "Protocol/HomeCommands.h"
#include "Protocol/QuestCommands.h"
#include "Protocol/ShopCommands.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    // A player without a server, and a clock that the test sets. No frame runs, so it stands still in between.
    class OfflineWeekTest : public SceneTest {
    protected:
        OfflineWeekTest()
        {
            ClockManager::hasGameLogic = [] { return true; };
            DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
            clock = world::Create("Clock")->Add<ClockManager>();
            SetTime(monday);
            player.InitForOffline();
            NetLogic::DoProcessOfflinePlayer();
        }
        ~OfflineWeekTest() override
        {
            // Both hooks are static and would otherwise stay in force for later tests.
            ClockManager::hasGameLogic = nullptr;
            DateUtil::getServerZones = nullptr;
        }

        void SetTime(DateTime utc)
        {
            FrontInfo::SetOnlineForUnitTest();    // only then it takes a time
            clock->SetServerTime(utc.GetMilliseconds());
            clock->UpdateClock();
            // Online mode lasts just long enough to set the clock. The tests need the player
            // offline again, so that commands are answered locally.
            FrontInfo::ClearOnlineMode();
        }

        // Noon is hour 0 of the week below, so the first change of day at 5 o'clock comes at hour
        // 17 and the last one of that week at hour 161.
        const DateTime monday = DateTime::Of(2018, 3, 5, 12);
        Ref<ClockManager> clock;
        PlayerManager player;
        MissionManager missions;
        AttentionDataManager attendance;
        HotTimeEventManager hotTimes;
    };

    TEST_F(OfflineWeekTest, EverythingBeginsAnewOnceADay)
    {
        const auto hotTime = std::make_shared<HotTimeEvent>(HotTimeEvent{.hotTimeEventUid = 1});
        hotTime->beginTime = (monday + TimeSpan::FromDays(2)).GetMilliseconds();
        hotTime->endTime = (monday + TimeSpan::FromDays(3)).GetMilliseconds();
        player.GetPlayerData().hotTimeListStatus = {hotTime};
        hotTimes.OnPlayerStatus(std::make_shared<PlayerStatus>(player.GetPlayerData()));

        int missionResets = 0, weeklyReset = 0, arenaResets = 0, ticks = 0, hotTimeChanges = 0;
        const auto counter = IHotTimeEventManager::onChanged.Add([&] { hotTimeChanges++; });
        const auto weekly = missions.GetQuests().at(5);
        // The quest is picked by its place in the list, so its id is checked before the test
        // relies on it.
        ASSERT_EQ(weekly->sheetId, 203000);
        // A mark of progress. The hour at which it is back to 0 is the hour of the weekly reset.
        weekly->goals[0].done = 1;
        for (int hour = 0; hour < 7 * 24; hour++) {
            SetTime(monday + TimeSpan::FromHours(hour));
            hotTimes.OnEverySeconds();
            // Checked every hour, but hasReset should be true once a day; adding the bool counts
            // those hours.
            ContentResetUtil::CheckDailyMissionReset([&](bool hasReset) { missionResets += hasReset; });
            ContentResetUtil::CheckArenaReset([&](bool hasReset) { arenaResets += hasReset; });
            // Keeps the first hour at which the mark is gone, since weeklyReset is no longer 0
            // afterwards.
            if (weeklyReset == 0 && weekly->goals[0].done == 0)
                weeklyReset = hour;
            if (attendance.IsDailyPoint()) {
                ticks++;
                // Collects the attendance point, so that IsDailyPoint is false until the next day.
                // Without this it would be counted again every hour.
                NetSend(NetAttentionCheck());
            }
        }
        IHotTimeEventManager::onChanged.Remove(counter);
        // The changes of day fall on hours 17, 41, 65, 89, 113, 137 and 161, which makes seven.
        EXPECT_EQ(missionResets, 7);
        EXPECT_EQ(arenaResets, 7);
        EXPECT_EQ(weeklyReset, 7 * 24 - 7);    // 5 o'clock on the next Monday
        EXPECT_EQ(ticks, 1 + 7);               // the first one at once
        EXPECT_EQ(attendance.GetAttentionCount(), 1 + 7);
        // The event begins at hour 48 and ends at hour 72, and listeners hear of both and of
        // nothing in between.
        EXPECT_EQ(hotTimeChanges, 2);
        EXPECT_FALSE(missions.IsExistRewardable(1));
        // The loop ended at hour 167, 11:00 on Monday, when nothing could be collected. At 15:00 a
        // mission bound to a time of day is ready without the player doing anything.
        SetTime(monday + TimeSpan::FromDays(7) + TimeSpan::FromHours(3));    // lunch
        EXPECT_TRUE(missions.IsExistRewardable(1));
    }

    TEST_F(OfflineWeekTest, WhatThePlayerDoesCountsForHisQuests)
    {
        const auto stageMission = missions.GetQuests().at(5);
        const int before = stageMission->goals[0].done;
        OfflineQuests counter;
        // The first tick takes stock of what the player has done so far; later ticks add just the
        // difference.
        counter.OnEverySeconds();
        auto& stages = player.GetPlayerData().stageListStatus->stages;
        stages.push_back(std::make_shared<Stage>(Stage{.sheetId = 10101, .clearCount = 2}));
        counter.OnEverySeconds();
        // Nothing has changed since the tick before, so this one must not count the two clears
        // again.
        counter.OnEverySeconds();
        EXPECT_EQ(stageMission->goals[0].done, before + 2);
        // From 2 to 50 clears is a jump of 48 in one tick. The mission is resolved, and done ends
        // at cnt instead of running past it.
        stages[0]->clearCount = 50;
        counter.OnEverySeconds();
        EXPECT_EQ(stageMission->state, QuestState::RESOLVED);
        EXPECT_EQ(stageMission->goals[0].done, stageMission->goals[0].cnt);
    }

    TEST_F(OfflineWeekTest, WhatHeDoesAfterADayHasBegunCountsForIt)
    {
        OfflineQuests counter;
        // Takes stock on Monday, so that the clear below is seen as new on Tuesday.
        counter.OnEverySeconds();
        SetTime(monday + TimeSpan::FromDays(1));    // he plays on, and looks at no missions
        player.GetPlayerData().stageListStatus->stages.push_back(
            std::make_shared<Stage>(Stage{.sheetId = 10101, .clearCount = 1}));
        // The tick comes before anything has asked for the daily reset. The clear has to land in
        // the new day's mission, and the reset check that follows must not wipe it.
        counter.OnEverySeconds();
        ContentResetUtil::CheckDailyMissionReset([](bool) {});
        // A local list, because the iterator that find returns must not outlive the list it points
        // into.
        const Quests quests = missions.GetQuests();
        const auto daily = std::ranges::find(quests, 201000, &Quest::sheetId);
        ASSERT_NE(daily, quests.end());
        EXPECT_EQ((*daily)->goals[0].done, 1);
    }

    TEST_F(OfflineWeekTest, AReceiptBringsAllThatWasPaidFor)
    {
        constexpr int starterBox = 2401;
        // The book is shared, so events left by another test are removed before Renew runs.
        OfflineBook::Get().events = {};
        OfflineEvents::Renew(player.GetPlayerData());
        const int gems = player.GetPlayerData().ruby, gold = player.GetPlayerData().gold;
        NetSend(NetCheckPurchase(starterBox, {}, {}, {}, 0));
        // The box holds more than one kind of goods, so both amounts must rise from a single
        // receipt.
        EXPECT_GT(player.GetPlayerData().ruby, gems);
        EXPECT_GT(player.GetPlayerData().gold, gold);
    }

    TEST_F(OfflineWeekTest, MissionsPayOnceAndFillTheBoxes)
    {
        const auto stateOf = [&](int id) {
            for (const auto& quest : missions.GetQuests())
                if (quest->sheetId == id)
                    return quest->state;
            // No quest has this id; -1 makes the comparison fail instead of passing unnoticed.
            return -1;
        };
        for (const auto& quest : missions.GetQuests())
            EXPECT_TRUE(DailyMissionDB::Get().GetDef(quest->sheetId).beginTimeOfDay() != -1 || quest->goals[0].done == 0)
                << quest->sheetId << " is begun before the player did anything";
        // GetQuests hands out shared quests, so this changes the manager's own mission, which is
        // 202010.
        missions.GetQuests().at(3)->state = QuestState::RESOLVED;
        const int gems = player.GetPlayerData().ruby;
        NetSend(NetMissionReward({202010}, true, false));
        // 202010 is already DONE and 201010 is still GOING, so neither pays. The gems therefore
        // rise by 10 in total, not by 20.
        NetSend(NetMissionReward({202010, 201010}, true, false));    // taken already, and not done yet
        EXPECT_EQ(player.GetPlayerData().ruby, gems + 10);
        EXPECT_EQ(stateOf(202010), QuestState::DONE);
        EXPECT_EQ(stateOf(201010), QuestState::GOING);
        // One collected mission is enough to fill the first box, while the second still waits for
        // more.
        EXPECT_EQ(stateOf(299801), QuestState::RESOLVED);
        EXPECT_EQ(stateOf(299802), QuestState::GOING);
    }

    TEST_F(OfflineWeekTest, PointsBeyondABoxCountForTheNext)
    {
        AchievementManager achievements;
        achievements.OnPlayerStatus(std::make_shared<PlayerStatus>(player.GetPlayerData()));
        // Makes four achievements ready to collect without playing for them.
        for (const auto& quest : achievements.GetQuests())
            if (quest->sheetId == 100300 || quest->sheetId == 100400 || quest->sheetId == 100500 || quest->sheetId == 100600)
                quest->state = QuestState::RESOLVED;
        const auto expectBox = [&](int id, int state, int done) {
            // The box now being filled is the last quest in the list, and a new one takes that
            // place once it has been collected.
            const auto box = achievements.GetQuests().back();
            EXPECT_EQ(box->sheetId, id);
            EXPECT_EQ(box->state, state);
            EXPECT_EQ(box->goals[0].done, done);
        };
        NetSend(NetAchievementReward({100300, 100400}, false));
        expectBox(199000, QuestState::GOING, 70);
        NetSend(NetAchievementReward({100500, 100600}, false));
        // The first two achievements brought 70 points and the next two raise that to 150, which
        // fills the box. The points beyond its goal are not cut off.
        expectBox(199000, QuestState::RESOLVED, 150);
        NetSend(NetAchievementReward({199000}, true));
        // The next box starts with the 150 points gathered so far instead of 0, and needs more
        // than that.
        expectBox(199001, QuestState::GOING, 150);
    }

    TEST_F(OfflineWeekTest, OneQuestOfTheHomeFollowsTheOther)
    {
        TerritoryQuestsManager home;
        home.OnPlayerStatus(std::make_shared<PlayerStatus>(player.GetPlayerData()));
        OfflineQuests counter;
        // Takes stock first, so that the clear made below counts as new progress.
        counter.OnEverySeconds();
        const auto first = home.GetTopQuest();
        ASSERT_TRUE(first);
        NetSend(NetBuildingQuestCompleter({first->sheetId}));    // too early
        // The quest is neither accepted nor resolved, so the command changes nothing and the same
        // object stays on top.
        EXPECT_EQ(home.GetTopQuest(), first);

        // The order matters for the story told here: the quest is accepted, the stage is cleared,
        // and the tick then resolves it.
        NetSend(NetBuildingQuestAcceptor(first->sheetId));
        player.GetPlayerData().stageListStatus->stages.push_back(
            std::make_shared<Stage>(Stage{.sheetId = 10101, .clearCount = 1}));
        counter.OnEverySeconds();
        EXPECT_EQ(first->state, QuestState::RESOLVED);
        const int gems = player.GetPlayerData().ruby;
        NetSend(NetBuildingQuestCompleter({first->sheetId}));
        EXPECT_GT(player.GetPlayerData().ruby, gems);
        EXPECT_EQ(home.GetCompletedQuestIds(), std::vector{first->sheetId});
        ASSERT_TRUE(home.GetTopQuest());
        EXPECT_GT(home.GetTopQuest()->sheetId, first->sheetId);
        // The next quest appears by itself but is not accepted by itself; it waits as NEW.
        EXPECT_EQ(home.GetTopQuest()->state, QuestState::NEW);
    }
}
