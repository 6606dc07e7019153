/*
 * Plays guild raids in a game without a server and checks what the pages, the ranking board and
 * the rewards say afterwards. A fight is nothing but the exit command with its damage. The
 * commands run their callbacks before NetSend returns, so a check can follow directly on its
 * fight. Time passes by moving the clock, or by shifting a stored day number or entry time into
 * the past.
 */
#include "Entity/Guild.h"
#include "Entity/Inventory.h"
#include "Entity/PlayerGuildNobilityPntIdx.h"
#include "Entity/ServerStatus.h"
#include "Framework/Session/ContentReset.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Rival/RankingCaches.h"
#include "Ports/IGuildManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/RaidCommands.h"
#include "tests/Logic/OfflineGameTest.h"

#include <algorithm>

namespace {
    class OfflineRaidTest : public OfflineGameTest {
    protected:
        // The callback writes to a local through a reference, which works because it runs before
        // NetSend returns. If it did not run, the default result would come back.
        template<class Command> static typename Command::Result Ask(Command command)
        {
            typename Command::Result answer;
            NetSend(std::move(command), [&](const typename Command::Result& result) { answer = result; });
            return answer;
        }
        // Returns a copy, since the result that leads to the status is gone at the end of the
        // statement.
        static WorldRaidStatus Look() { return *Ask(NetGetWorldRaidStatus()).worldRaidStatus; }
        static void Fight(int64_t damage) { NetSend(NetExitWorldRaid("0", 0, damage, {}, nullptr)); }
    };

    TEST_F(OfflineRaidTest, AllPagesKnowWhatThePlayerHasDealtAlsoAfterTheBossHasReturned)
    {
        for (int fight = 1; fight <= 3; fight++) {
            Fight(60'000);    // of 100,000
            // The second fight brings 120,000 and the third 180,000, both beyond the 100,000, so
            // the sum has to go on when the boss starts afresh.
            const int64_t sum = fight * 60'000;
            EXPECT_EQ(sum, Look().myAccScore);
            EXPECT_EQ(sum, Ask(NetGetWorldRaidRanking("0")).myScore);
            EXPECT_EQ(sum, Ask(NetGetWorldRaidLocalRanking("0")).localRankings.at(0).score);
        }
    }

    TEST_F(OfflineRaidTest, TheRankingBoardShowsTheRaidThatIsHeld)
    {
        // Drops the records that the ranking caches hold, so that the board has to ask for the
        // raid that is fought below.
        ContentReset::parts[ContentReset::RankingBoards]();
        Look();
        Fight(60'000);
        int64_t score = 0;
        // There is no screen here, so the cache itself stands in as the one who asks.
        RaidPersonalRankingCache::Get().GetCacheOrRequest(
            RaidPersonalRankingCache::Get(), [&](const auto& result) { score = result->myScore; });
        EXPECT_EQ(60'000, score);
    }

    TEST_F(OfflineRaidTest, TheNextDayPaysForThePlaceOfThePlayerAndOfHisKingdom)
    {
        for (int fight = 0; fight < 5; fight++)
            Fight(90'000);
        const int place = Look().myGuildRanking;
        // Place 0 counts as a place. Without this check a negative number could pass as
        // yesterday's place too.
        ASSERT_GE(place, 0);
        // The booked raid moves one day back while the clock stands still, so the next look finds
        // it to be yesterday's.
        OfflineBook::Get().raids.at(0).dayNo--;
        EXPECT_EQ(place, Look().preMyGuildRanking);
        const auto reward = Ask(NetGetWorldRaidReward("0"));
        EXPECT_FALSE(reward.localRankingReward.empty());
        EXPECT_FALSE(reward.guildRankingReward.empty());
    }

    // Whoever looks only at his kingdom is told of his reward all the same, and keeps it until he has earned another one.
    TEST_F(OfflineRaidTest, ARewardIsKnownAtOnceAndWaits)
    {
        const auto passDay = [this] { SetTime(DateTime::FromMilliseconds(ClockManager::serverTime()) + TimeSpan::FromDays(1)); };
        for (int fight = 0; fight < 5; fight++)
            Fight(1'000);
        // The five fights have earned the reward, but it cannot be fetched on the day of the raid
        // itself.
        EXPECT_FALSE(IWorldRaidManager::Get().canGetReward());
        passDay();
        // No page is asked in between: the passing second alone has to make the reward known.
        PassSecond();
        EXPECT_TRUE(IWorldRaidManager::Get().canGetReward());
        // On both further days the kingdom is looked at, the game restarts and one fight follows.
        // The reward of the first day must outlast all of it.
        for (int day = 0; day < 2; day++) {
            passDay();
            NetSend(NetGuildGetInfo());
            Restart();
            Fight(1'000);    // once, which earns none
            EXPECT_TRUE(IWorldRaidManager::Get().canGetReward());
        }
        EXPECT_FALSE(Ask(NetGetWorldRaidReward("0")).localRankingReward.empty());
        Look();
        EXPECT_FALSE(IWorldRaidManager::Get().canGetReward());
    }

    TEST_F(OfflineRaidTest, AFightDoesNotDelayTheNextEntryAndEarnsMerit)
    {
        Look();
        const int step = int(IPlayerManager::Get().GetServerStatus().stamina5IncTime);
        const auto countMerit = [] { return IGuildManager::Get().own().todayPnts.at(size_t(PlayerGuildNobilityPntIdx::Raid)); };
        const int merit = countMerit();
        const auto pass = [](int64_t time) {
            const auto& fees = Player().entranceFeeListStatus;
            // Moving the last update back has the same effect on the refill of entries as waiting
            // that long.
            fees->GetIntTimed(EntranceFeeType::GuildRaid)->lastUpdateTime -= time;
        };
        Fight(1);
        const int left = IWorldRaidManager::Get().GetEnterActiveCount();
        // The first entry is now 2000 short of coming back. The second fight falls into this gap
        // and must not start the wait anew.
        pass(step - 2000);
        Fight(1);
        EXPECT_EQ(left - 1, IWorldRaidManager::Get().GetEnterActiveCount());
        pass(2000);
        // Step - 2000 and 2000 make one full step, so one entry is back and the count rises from
        // left - 1 to left. Had the second fight reset the timer, it would still be left - 1.
        EXPECT_EQ(left, IWorldRaidManager::Get().GetEnterActiveCount());
        EXPECT_GT(countMerit(), merit);
    }
}
