/*
 * Checks how long a ranking cache hands out the same record before it asks for a new one. Records
 * are told apart by their addresses, so the test holds on to an old one while it compares.
 */
#include "Logic/Rival/RankingCaches.h"

#include "DB/MiscDB.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/LogicEvents.h"
#include "tests/Engine/Scene/SceneTest.h"

// The client answers itself, each time with another record.
class RankingCachesTest : public SceneTest {
protected:
    RankingCachesTest() { FrontInfo::ClearOnlineMode(); }
    // The expiry times belong to the shared database and would otherwise stay changed for later
    // tests.
    ~RankingCachesTest() override { MiscDB::Get().rankingBoardCacheExpireTimes.Set({}); }

    // The address is good for comparing and does not keep the record alive.
    const void* Ask(const Tracked& who)
    {
        const void* got = nullptr;
        ArenaRankingCache::Get().GetCacheOrRequest(who, [&](const auto& result) { got = result.get(); });
        return got;
    }
    Tracked screen;
};

TEST_F(RankingCachesTest, AnAnswerStaysGoodUntilItsTimeIsOverABattleEndsOrTheSessionDoes)
{
    // With these times a second question gets the kept record. With the two swapped, as further
    // down, the record is replaced at the next question.
    MiscDB::Get().rankingBoardCacheExpireTimes.Set({0, 1000});
    ContentReset::parts[ContentReset::RankingBoards]();
    const auto first = ArenaRankingCache::Get().GetCache();
    EXPECT_EQ(first, nullptr);
    const void* const answer = Ask(screen);
    ASSERT_NE(answer, nullptr);
    const auto kept = ArenaRankingCache::Get().GetCache();    // so that no other record gets its address
    EXPECT_EQ(Ask(screen), answer);

    LogicEvents::onArenaRankingOutdated();
    // The event does not throw the record away: it can still be read, but the next question
    // fetches another. The reset below does remove it at once.
    EXPECT_EQ(ArenaRankingCache::Get().GetCache(), kept);
    EXPECT_NE(Ask(screen), answer);

    ContentReset::parts[ContentReset::RankingBoards]();
    EXPECT_EQ(ArenaRankingCache::Get().GetCache(), nullptr);
    Ask(screen);
    MiscDB::Get().rankingBoardCacheExpireTimes.Set({1000, 0});
    const auto last = ArenaRankingCache::Get().GetCache();
    EXPECT_NE(Ask(screen), last.get());
}
