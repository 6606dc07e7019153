#include "Entity/PlayerStatus.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IPlayerManager.h"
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

        static const LostTowerStatus& Tower() { return *ILostTowerManager::Get().GetLostTowerStatus(); }
        static void Fight(StageDifficultyType difficulty, VictoryType end)
        {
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
        ASSERT_EQ(3, Tower().curFloor);

        // A normal victory opens two boxes, the third costs gems.
        Fight(Normal, VictoryType::Win);
        const int gems = Gems(), price = LostTowerUtil::GetBoxPrice(Tower(), 2);
        for (int box : {0, 0, 1, 2})
            NetSend(NetLostTowerBuyTreasure(box));
        EXPECT_GT(price, 0);
        EXPECT_EQ(gems - price, Gems());
        EXPECT_EQ(3, Tower().accTreasureBox);
        NetSend(NetExitLostTowerFloor());
        EXPECT_EQ(5, Tower().curFloor);
    }
}
