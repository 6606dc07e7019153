/*
 * Plays stages, sweeps, dungeon resets and expeditions through protocol commands against the
 * offline game, and reads the outcome from the managers. The tests note gold, stamina or item
 * counts first, send commands with NetSend and compare afterwards. Restart in between shows what
 * has been saved, and the managers are fetched again after it. The tests count on a reply being
 * handled before NetSend returns.
 */
#include "DB/StageDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IExpeditionManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IStageRewardManagers.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "tests/Logic/OfflineGameTest.h"

namespace {
    class OfflineStages : public OfflineGameTest {
    protected:
        static void Win(StageId stageId, int stars)
        {
            // The exit command takes one more than the stars: three stars go out as 4, and
            // clearGrade then reads 3.
            NetSend(NetEnterBattle(stageId, CharacterPartyType::Default));
            NetSend(NetExitBattle(VictoryType::Win, stageId, stars + 1, nullptr));
        }
        static int Count(int itemId) { return IItemManager::Get().GetItemQuantity(itemId); }

        static constexpr StageId first{10101}, second{10201};
        static constexpr int chest = 600050;
    };

    TEST_F(OfflineStages, EnemiesCarryABoxForEachThingThatIsWon)
    {
        size_t boxes = 0;
        NetSend(NetEnterBattle(first, CharacterPartyType::Default),
            [&](const EnterStageResult& result) { boxes = result.dropItems.size(); });
        EXPECT_EQ(boxes, StageDB::Get().GetDef(first).rewItemID.size());
    }

    TEST_F(OfflineStages, AWonStageOpensTheNextAndPaysAndStaysSoAfterARestart)
    {
        IWorldManager& world = IWorldManager::Get();
        EXPECT_EQ(world.GetMaxClearedStageId(), StageId::Invalid);
        EXPECT_EQ(world.GetMaxEnterableStageId(), first);
        const StageDef& stage = StageDB::Get().GetDef(first);
        const int gold = Player().gold, stamina = StageUtil::GetCurrStamina(stage), drops = Count(stage.rewItemID[0]);

        // No battle was entered for this defeat, so the stamina check below sees the fee of the
        // won battle alone.
        NetSend(NetExitBattle(VictoryType::Lose, first, -1, nullptr));
        EXPECT_FALSE(world.IsClearedStage(first));

        Win(first, 3);
        EXPECT_EQ(world.GetStage(first)->clearGrade, 3);
        EXPECT_EQ(world.GetMaxEnterableStageId(), second);
        EXPECT_EQ(world.GetLastEnteredStageId(), first);
        // Whole numbers, so the product comes before the division: 200 gold with a bonus of 10
        // give 200 * 110 / 100 = 220, where 110 / 100 first would lose the bonus. This is a lower
        // bound only.
        EXPECT_GE(Player().gold, gold + stage.rewGold * (100 + BuildingUtil::GetStageGoldBonus()) / 100);
        EXPECT_EQ(StageUtil::GetCurrStamina(stage), stamina - stage.fee);
        EXPECT_GE(Count(stage.rewItemID[0]), drops + 1);
        EXPECT_EQ(IStageAccDataManager::Get().GetAllStar(), 3);
        // RESOLVED is earned but not yet claimed; the claim further down turns it into DONE.
        EXPECT_EQ(IStageClearDataManager::Get().GetClearStageQuest(101)->state, QuestState::RESOLVED);
        EXPECT_TRUE(world.HasRedMarkAllChapterStageClearRewards());

        Win(first, 1);    // a worse battle takes nothing back
        EXPECT_EQ(world.GetStage(first)->clearGrade, 3);
        EXPECT_EQ(IStageAccDataManager::Get().GetAllStar(), 3);

        const int goldBeforeSweep = Player().gold;
        NetSend(NetBattleSweep(first, 3, false));
        // Two won battles and three swept ones; the defeat does not count.
        EXPECT_EQ(world.GetStage(first)->clearCount, 5);
        const int goldBefore = Player().gold;
        EXPECT_GE(goldBefore, goldBeforeSweep + 3 * stage.rewGold);

        NetSend(NetCompleteStageClearReward({101}));
        NetSend(NetCompleteStageClearReward({101}));    // there is nothing more
        const int goldAfter = Player().gold;
        EXPECT_GT(goldAfter, goldBefore);
        EXPECT_EQ(IStageClearDataManager::Get().GetClearStageQuest(101)->state, QuestState::DONE);

        // Counted after the claims, so the restart must neither lose anything nor pay it again.
        const int items = Count(chest);
        Restart();
        EXPECT_EQ(IWorldManager::Get().GetStage(first)->clearCount, 5);
        EXPECT_EQ(IWorldManager::Get().GetMaxEnterableStageId(), second);
        EXPECT_EQ(IWorldManager::Get().GetLastEnteredStageId(), first);
        EXPECT_EQ(IStageAccDataManager::Get().GetAllStar(), 3);
        EXPECT_EQ(IStageClearDataManager::Get().GetClearStageQuest(101)->state, QuestState::DONE);
        EXPECT_EQ(Player().gold, goldAfter);
        EXPECT_EQ(Count(chest), items);
    }

    TEST_F(OfflineStages, DungeonsOfOneKindShareTheDaysEntries)
    {
        const StageDef &easy = StageDB::Get().GetDef(500101), &hard = StageDB::Get().GetDef(500103);
        Win(easy.id, 1);
        Win(easy.id, 1);
        EXPECT_EQ(StageUtil::CalcTodayClearedCnt(hard), 2);
        EXPECT_FALSE(IWorldManager::Get().IsClearedStage(hard.id));

        // The price is read before the reset, as the reset raises the count of resets and the next
        // price may differ.
        const int gems = Player().cash(), price = StageUtil::GetResetPrice(hard);
        NetSend(NetStageResetDailyLimit(easy.id));
        EXPECT_EQ(StageUtil::CalcTodayClearedCnt(hard), 0);
        EXPECT_EQ(StageUtil::CalcTodayResetCnt(hard), 1);
        EXPECT_EQ(Player().cash(), gems - price);
        // The reset empties the day's count only; the total of wins stays at 2.
        EXPECT_EQ(IWorldManager::Get().GetStage(easy.id)->clearCount, 2);
    }
    TEST_F(OfflineStages, AnAwayTeamBringsRewardsOnceItsTimeIsUp)
    {
        constexpr int place = 1;
        const int64_t hero = ICharacterManager::Get().GetCharacterList().front()->charNo;
        // The first round calls the team back early and gets no gold, the second lets the time run
        // out. Both use the same place and hero, so the exit has to free them.
        for (const bool isWaitedFor : {false, true}) {
            const int gold = Player().gold;
            NetSend(NetExpeditionEnter(place, ExpeditionType::EXPEDITION_TYPE_2_HOUR, {hero}));
            Restart();
            IExpeditionManager& teams = IExpeditionManager::Get();
            const auto team = teams.FindExpeditionData(place);
            EXPECT_EQ(ExpeditionState::Playing, team->state);
            EXPECT_EQ(std::vector{hero}, team->characterNos);
            EXPECT_FALSE(teams.UpdateState(place, team->endTime - 1));
            // In the first round && stops before UpdateState is called, so the team is still
            // Playing when it is called back. In the second, endTime itself is already late
            // enough.
            EXPECT_EQ(isWaitedFor, isWaitedFor && teams.UpdateState(place, team->endTime));
            NetSend(NetExpeditionExit(place));
            EXPECT_EQ(isWaitedFor, Player().gold > gold);
            EXPECT_EQ(ExpeditionState::Wait, teams.FindExpeditionData(place)->state);
        }
    }

    // "Rewards 400%" for four.
    TEST_F(OfflineStages, EachHeroOfAnAwayTeamBringsAsMuch)
    {
        const auto heroes = ICharacterManager::Get().GetCharacterList();
        const auto bring = [&](size_t count) {
            std::vector<int64_t> team(4);    // the others' places stay empty
            for (size_t i = 0; i < count; i++)
                team[i] = heroes[i]->charNo;
            NetSend(NetExpeditionEnter(1, ExpeditionType::EXPEDITION_TYPE_2_HOUR, team));
            // The end time is handed in, so the test need not wait two hours.
            IExpeditionManager::Get().UpdateState(1, IExpeditionManager::Get().FindExpeditionData(1)->endTime);
            std::map<int, int> brought;
            NetSend(NetExpeditionExit(1), [&](const ExpeditionResult& result) {
                for (const Reward& reward : result.rewards)
                    brought[reward.sheetId] += reward.quantity;
            });
            return brought;
        };
        std::map<int, int> one = bring(1);
        EXPECT_GT(one.size(), 1u);
        // If one hero brings 100 of an item, four must bring 400, and no other items.
        for (auto& [item, count] : one)
            count *= 4;
        EXPECT_EQ(one, bring(4));
    }

}
