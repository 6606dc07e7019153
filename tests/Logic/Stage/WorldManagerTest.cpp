/*
 * Feeds hand-made player states into a WorldManager and reads back what it derives from them: how
 * far the story is open, stages that were never played, and the red mark of the weekly dungeons.
 * State goes in through OnPlayerStatus, and the mark is read after OnEverySeconds. The last test
 * fills in the reply to a sweep by hand and lets HandleResult merge its lists of rewards.
 */
#include "Logic/Stage/WorldManager.h"

#include "Entity/PlayerStatus.h"
#include "Protocol/BattleCommands.h"
#include "tests/Framework/ServerTimeTest.h"

namespace {
    class Worlds : public SceneTest {
    protected:
        // A new status has to replace the old stages, as one test calls this repeatedly: after
        // 10301 was cleared, the next case expects 10101 again.
        void Clear(std::vector<int> stageIds)
        {
            const auto status = std::make_shared<PlayerStatus>();
            status->stageListStatus = std::make_shared<StageListStatus>();
            for (int id : stageIds)
                status->stageListStatus->stages.push_back(std::make_shared<Stage>(Stage{.sheetId = id, .clearCount = 1}));
            worlds.OnPlayerStatus(status);
        }
        WorldManager worlds;
    };

    TEST_F(Worlds, TheFrontierFollowsTheEasyStagesOfTheStory)
    {
        // The order within cleared does not matter. Stages go up by 100 and the tenth opens the
        // next chapter: 11001 leads to 20101. Chapters count from 0, so that gives chapter 1.
        // Behind 61001 nothing more opens, so it stays the one to enter.
        const struct {
            std::vector<int> cleared;
            int maxCleared, maxEnterable, maxChapter;
        } cases[] = {
            {{}, -1, 10101, -1},
            {{10101, 10301, 10201}, 10301, 10401, 0},
            {{10101, 10202, 10303}, 10101, 10201, 0},            // harder ones do not count
            {{11001, 11101}, 11001, 20101, 1},                   // nor does the chapter's boss
            {{11001, 20101, 70101, 500101}, 20101, 20201, 1},    // nor what lies behind the last chapter
            {{61001}, 61001, 61001, 5},
        };
        for (const auto& [cleared, maxCleared, maxEnterable, maxChapter] : cases) {
            Clear(cleared);
            EXPECT_EQ(int(worlds.GetMaxClearedStageId()), maxCleared);
            EXPECT_EQ(int(worlds.GetMaxEnterableStageId()), maxEnterable);
            EXPECT_EQ(worlds.GetMaxClearedChapter(), maxChapter);
            EXPECT_EQ(int(worlds.GetMaxEnterableStageId_W99()), 99010101);
        }
    }

    TEST_F(Worlds, AStageThatWasNeverPlayedReadsAsEmptyAndStaysSo)
    {
        Clear({10101});
        // Asking must not add the stage to the list, so the count below is still 1.
        EXPECT_EQ(worlds.GetStage(10201)->clearCount, 0);
        EXPECT_EQ(worlds.GetStage(10201)->sheetId, 10201);
        EXPECT_EQ(worlds.FindAllStages([](const Stage&) { return true; }).size(), 1u);
    }

    TEST_F(ServerTimeTest, DungeonsPointToThemselvesAgainOnTheNextDay)
    {
        constexpr int countsForAll = 510101;    // weekly dungeons share their entries
        const auto status = std::make_shared<PlayerStatus>();
        status->stageListStatus = std::make_shared<StageListStatus>();
        // With 99 plays and a last clear just now, the day's entries are used up and there is no
        // mark.
        status->stageListStatus->stages = {std::make_shared<Stage>(Stage{
            .sheetId = countsForAll, .playCountForDailyLimit = 99, .lastClearTimeForDailyLimit = ClockManager::serverTime()})};
        WorldManager worlds;
        worlds.OnPlayerStatus(status);
        worlds.OnEverySeconds();
        EXPECT_FALSE(worlds.HasWeeklyDungeonRedmark());
        SetTime(DateTime::Of(2018, 3, 10, 12));
        // The stored count is still 99, but its clear time now lies on another day, so this update
        // has to bring the mark back.
        worlds.OnEverySeconds();
        EXPECT_TRUE(worlds.HasWeeklyDungeonRedmark());
    }

    // A reply as the server sends it: rewards of monsters may be missing for some battles.
    struct Sweep : NetBattleSweep {
        Sweep() : NetBattleSweep(10101, 3, false) {}
    };

    TEST_F(Worlds, ASweepShowsOneListForEachBattle)
    {
        const Reward gold(RewardType::General, 10, PredefinedItemId::Gold), gear(RewardType::Gear, 2, 110001);
        Sweep sweep;
        sweep.result.warning = WarningCode::PartialStageCleared;
        // Battle by battle: 10 + 10 from monsters = 20; 10 + 10 from abilities = 20; gold and two
        // pieces of gear = 3 entries. The ability list has only two entries for three battles, so
        // its length must be respected.
        sweep.result.defaultRewards = {{gold}, {gold}, {gold}};
        sweep.result.monsterRewards = {{gold}, {}, {gear}};
        sweep.result.AbilityRewards = {{}, {gold}};
        sweep.HandleResult();
        const auto& rewards = sweep.result.defaultRewards;
        ASSERT_EQ(rewards.size(), 3u);
        EXPECT_EQ(rewards[0].size(), 1u);
        EXPECT_EQ(rewards[0][0].quantity, 20);
        EXPECT_EQ(rewards[1][0].quantity, 20);
        EXPECT_EQ(rewards[2].size(), 3u);    // pieces of gear stand one by one
        EXPECT_TRUE(sweep.result.monsterRewards.empty());
        EXPECT_FALSE(worlds.IsClearedStage(10101));    // no battle was counted
    }
}
