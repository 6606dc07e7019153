/*
 * Leads a player through the tower, its potions and its ranking, and through the monster rush, in
 * a game without a server. The fixture fetches the tower's status once; after that the commands
 * change what the manager holds, and Tower reads it there. The floors build on one another, so the
 * order of the steps in the first test matters.
 */
#include "DB/LostTowerDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "tests/Logic/OfflineGameTest.h"

namespace {
    class OfflineTower : public OfflineGameTest {
    protected:
        OfflineTower()
        {
            Player().ruby = 1'000;
            NetSend(NetGetLostTowerStatus());
        }

        // Refers to what the manager holds at this moment. Numbers that are compared later are
        // copied before the next command is sent.
        static const LostTowerStatus& Tower() { return *ILostTowerManager::Get().GetLostTowerStatus(); }
        static void Fight(StageDifficultyType difficulty, VictoryType end)
        {
            // A fight takes both commands: the difficulty goes with the entry, the outcome and the
            // hp of the fighters with the exit.
            NetSend(NetEnterLostTowerBattle(difficulty, Party()));
            NetSend(NetExitLostTowerBattle(end, {{{.charNo = 7, .hp = 4000}}}, {}, 20, nullptr));
        }
        static int Gems() { return Player().cash(); }
    };

    TEST_F(OfflineTower, LeadsFromFloorToFloor)
    {
        using enum StageDifficultyType;
        Fight(Easy, VictoryType::Lose);
        EXPECT_EQ(0, Tower().curFloor);
        // A lost fight does not lead on, yet its wounds are kept.
        EXPECT_EQ(4000, Tower().useCharInfo.at(0).hp);
        Fight(Easy, VictoryType::Win);
        Fight(Hard, VictoryType::Win);
        ASSERT_EQ(2, Tower().curFloor);

        // One slate, however often the player touches them.
        NetSend(NetLostTowerSelectBuff(LostTowerSlateType::Blue));
        const int defense = Tower().accBuff.defense;
        EXPECT_GE(defense, 5 + 4);
        NetSend(NetLostTowerSelectBuff(LostTowerSlateType::Blue));
        EXPECT_EQ(defense, Tower().accBuff.defense);
        // The slate itself leads on by one floor, from 2 to 3, and the second touch does not lead
        // further.
        ASSERT_EQ(3, Tower().curFloor);

        // A normal victory opens two boxes, the third costs gems.
        Fight(Normal, VictoryType::Win);
        const int gems = Gems(), price = LostTowerUtil::GetBoxPrice(Tower(), 2);
        // Box 0 is touched twice and must count once. The four touches thus open three boxes, and
        // the gems fall by the price of box 2 alone.
        for (int box : {0, 0, 1, 2})
            NetSend(NetLostTowerBuyTreasure(box));
        EXPECT_GT(price, 0);
        EXPECT_EQ(gems - price, Gems());
        EXPECT_EQ(3, Tower().accTreasureBox);
        NetSend(NetExitLostTowerFloor());
        // The victory led from floor 3 to 4, and leaving the boxes leads to 5.
        EXPECT_EQ(5, Tower().curFloor);
    }

    TEST_F(OfflineTower, PotionsAreRefusedWhileNobodyNeedsThem)
    {
        // Called without NetSend, so that the refusal reaches the test as an exception.
        EXPECT_ANY_THROW(NetRecoveryLostTower(1).DoRequestOffline());
        // Neither a fallen fighter with 0 nor one with 10,000 counts as wounded, but one in
        // between does.
        for (const auto& [hp, needsThem] : {std::pair(0, false), {4'000, true}, {10'000, false}}) {
            const auto status = std::make_shared<LostTowerStatus>(Tower());
            status->useCharInfo = {{{.charNo = 7, .hp = hp}}};
            EXPECT_EQ(needsThem, LostTowerUtil::HasWounded(*status)) << hp;
        }
    }

    TEST_F(OfflineTower, ItsRankingEndsAtTheLastFloor)
    {
        const auto status = std::make_shared<LostTowerStatus>(Tower());
        // Floors count from 0, so the number of floors is one more than the last floor. The
        // ranking must show that last one, curFloor - 1.
        status->curFloor = int(LostTowerDB::Get().GetAllDefs().size());    // he has left it
        status->dailyScore = 100'000;
        ILostTowerManager::Get().SetLostTowerStatus(status);
        NetSend(NetLostTowerGetRanking(), [&](const GetLostTowerRankingResult& result) {
            // Place 0 is the top, which is why the player's own entry is looked for at index 0
            // below.
            EXPECT_EQ(0, result.myRanking);
            EXPECT_EQ(status->curFloor - 1, result.Rankings.at(0).bestFloor);
        });
    }

    TEST_F(OfflineTower, NobodyGetsBeyondTheLastWaveOfTheMonsterRush)
    {
        constexpr int waves = 10;
        const auto play = [](int wave) {
            NetSend(NetExitMonsterRush(wave, VictoryType::Win, StageId(500401), 4, nullptr, {}));
            GetMonsterRushRankingResult ranking;
            NetSend(NetGetMonsterRushRanking(), [&](const GetMonsterRushRankingResult& result) { ranking = result; });
            return ranking;
        };
        // Two waves leave the player behind place 20, while all ten bring him among the first ten.
        EXPECT_GT(play(2).myRanking, 20);
        const GetMonsterRushRankingResult ranking = play(waves);
        EXPECT_GE(ranking.myRanking, 0);
        EXPECT_LT(ranking.myRanking, 10);
        for (const MonsterRushRankingData& player : ranking.Rankings)
            EXPECT_LE(player.bestFloor, waves);
        // At the top a smaller score stands before a larger one. If the player is first himself,
        // both sides are the same entry.
        EXPECT_LE(ranking.Rankings.at(0).score, ranking.Rankings.at(size_t(ranking.myRanking)).score);
    }
}
