/*
 * Checks the random source of a battle: its ranges, when a draw uses up a number, and that draws
 * outside a Scope leave it alone. Battles repeat from a seed only while the same calls draw the
 * same amount, so even a needless draw would shift what follows.
 */
#include "Logic/Battle/BattleRandom.h"

#include <gtest/gtest.h>

namespace {
    TEST(BattleRandom, DrawsStayInTheirRange)
    {
        BattleRandom::Source source(7);
        const BattleRandom::Scope scope(source);
        bool isLowestSeen = false, isHighestSeen = false;
        for (int i = 0; i < 1000; ++i) {
            // The upper bound is left out, so 2 is the highest of -2 to 3.
            const int drawn = BattleRandom::GetInt(-2, 3);
            ASSERT_TRUE(drawn >= -2 && drawn < 3);
            isLowestSeen |= drawn == -2;
            isHighestSeen |= drawn == 2;
            const float part = BattleRandom::GetFloat(1, 3);
            ASSERT_TRUE(part >= 1 && part < 3);
            // Beyond 32 bits, which a draw cut to int would not cover.
            const int64_t large = BattleRandom::GetLong(0, 5'000'000'000);
            ASSERT_TRUE(large >= 0 && large < 5'000'000'000);
        }
        EXPECT_TRUE(isLowestSeen && isHighestSeen);
    }

    TEST(BattleRandom, OnlyRealChancesDraw)
    {
        BattleRandom::Source drawn(1), fresh(1);
        {
            const BattleRandom::Scope scope(drawn);
            // Ranges with no choice, even the reversed 7 to 3, answer their first bound, and full
            // chances are true. None may draw, which the equal next numbers of both sources show.
            EXPECT_EQ(BattleRandom::GetInt(0), 0);
            EXPECT_EQ(BattleRandom::GetInt(7, 3), 7);
            EXPECT_EQ(BattleRandom::GetFloat(2, 2), 2);
            EXPECT_TRUE(BattleRandom::ProbTestWithPercent(100));
            EXPECT_TRUE(BattleRandom::ProbTestWithPertth(10000));
            EXPECT_TRUE(BattleRandom::Prob(3, 3));
        }
        EXPECT_EQ(drawn.Next(), fresh.Next());
        {
            const BattleRandom::Scope scope(drawn);
            // An impossible chance does draw one number; fresh skips one to keep pace.
            EXPECT_FALSE(BattleRandom::Prob(0, 6));
        }
        fresh.Next();
        EXPECT_EQ(drawn.Next(), fresh.Next());
    }

    TEST(BattleRandom, DrawsOutsideABattleDoNotChangeIt)
    {
        const auto play = [](bool isWatched) {
            BattleRandom::Source battle(42);
            unsigned sum = 0;
            for (int i = 0; i < 10; ++i) {
                {
                    const BattleRandom::Scope scope(battle);
                    // Multiplying before adding makes the order of the draws count, not just their
                    // sum.
                    sum = sum * 7 + unsigned(BattleRandom::GetInt(100));
                }
                if (isWatched)
                    BattleRandom::GetInt(100);
            }
            return sum;
        };
        EXPECT_EQ(play(true), play(false));
    }
}
