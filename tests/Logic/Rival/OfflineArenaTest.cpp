#include "Entity/PlayerStatus.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/RaidCommands.h"
#include "tests/Logic/OfflineGameTest.h"

#include <algorithm>

namespace {
    class OfflineArena : public OfflineGameTest {
    protected:
        OfflineArena() { Player().ruby = 1'000; }

        static int Count(int state)
        {
            const Quests quests = IArenaDataManager::Get().GetJoinRewards();
            return int(std::ranges::count(quests, state, &Quest::state));
        }
        static void Fight(bool win)
        {
            int64_t opponent = 0;
            NetSend(
                NetGetArenaStatus(), [&](const GetArenaStatusResult& result) { opponent = result.status->enemies.at(0).uid; });
            NetSend(NetEnterArenaBattle(opponent, {}, Party(), false));
            NetSend(NetEndArenaBattle(win, nullptr));
        }
        static int Gems() { return Player().ruby; }
    };

    TEST_F(OfflineArena, FightsBringPointsForRewardsThatAreTakenOnce)
    {
        IArenaDataManager& arena = IArenaDataManager::Get();
        const int waiting = Count(QuestState::RESOLVED), entries = arena.GetEnterActiveCount();
        ASSERT_GT(Count(QuestState::GOING), 0);
        for (int fight = 0; fight < 3; fight++)
            Fight(true);
        NetSend(NetEndArenaBattle(true, nullptr));    // a fight that nobody entered
        EXPECT_EQ(arena.GetEnterActiveCount(), entries - 3);
        EXPECT_EQ(Count(QuestState::RESOLVED), waiting + 1);

        std::vector<int> ids;
        for (const auto& quest : arena.GetJoinRewards())
            ids.push_back(quest->sheetId);
        size_t given = 0;
        const auto take = [&] {
            NetSend(
                NetCompleteArenaDailyQuest(ids), [&](const CompleteQuestResult& result) { given = result.basicRewards.size(); });
        };
        take();
        EXPECT_EQ(int(given), waiting + 1);
        take();
        EXPECT_EQ(given, 0);
        EXPECT_FALSE(arena.IsArenaJoinRewardable());
    }

    TEST_F(OfflineArena, MoreFightsCostMoreEachTime)
    {
        Fight(false);
        const int entries = IArenaDataManager::Get().GetEnterActiveCount(), price = NetChargeArenaEnergy::GetPrice(),
                  gems = Gems();
        NetSend(NetChargeArenaEnergy());
        EXPECT_EQ(IArenaDataManager::Get().GetEnterActiveCount(), entries + 1);
        EXPECT_EQ(Gems(), gems - price);
        EXPECT_GT(NetChargeArenaEnergy::GetPrice(), price);
    }

    TEST_F(OfflineArena, TheBossOfTheRaidKeepsItsWoundsAndComesBackWhenItHasFallen)
    {
        const auto look = [] {
            NetSend(NetGetWorldRaidStatus());
            return *IWorldRaidManager::Get().raidStatus();
        };
        const WorldRaidStatus before = look();
        ASSERT_GT(before.bossCurHP, 0);
        NetSend(NetExitWorldRaid(before.worldRaidUId, before.bossRegenCount, 500, {}, nullptr));
        const WorldRaidStatus after = look();
        EXPECT_LE(after.bossCurHP, before.bossCurHP - 500);
        EXPECT_EQ(after.myAccScore, before.myAccScore + 500);
        NetSend(NetExitWorldRaid(before.worldRaidUId, before.bossRegenCount, after.bossMaxHP, {}, nullptr));
        EXPECT_EQ(look().bossCurHP, before.bossMaxHP);
    }
}
