/*
 * Tests the array helpers on small vectors and the bit flags on single words. The helpers that
 * change the length return a new vector, while MoveUp, MoveDown and Shuffle work on the one they
 * are given.
 */
#include "Framework/Math/ArrayUtil.h"
#include "Framework/Math/BitFlags.h"

#include <gtest/gtest.h>

using Ints = std::vector<int>;

TEST(ArrayUtil, ChangesOfLengthGiveANewArray)
{
    const Ints source{1, 2};
    EXPECT_EQ(ArrayUtil::Add(source, 3), (Ints{1, 2, 3}));
    EXPECT_EQ(ArrayUtil::Add(source, Ints{3, 4}), (Ints{1, 2, 3, 4}));
    // Inserting at the length itself appends, whereas removing there throws, as the last line
    // shows.
    EXPECT_EQ(ArrayUtil::InsertAt(source, 2, 9), (Ints{1, 2, 9}));
    EXPECT_EQ(ArrayUtil::RemoveAt(source, 0), (Ints{2}));
    EXPECT_EQ(ArrayUtil::Remove(source, 7), source);
    EXPECT_EQ(ArrayUtil::Resize(source, 3), (Ints{1, 2, 0}));
    EXPECT_EQ(source, (Ints{1, 2}));
    EXPECT_THROW(ArrayUtil::RemoveAt(source, 2), std::out_of_range);
}

TEST(ArrayUtil, BlocksMoveTogetherOrNotAtAll)
{
    std::string letters = "aBCd";
    std::vector<char> row(letters.begin(), letters.end());
    const auto isUpper = [](char c) { return c < 'a'; };
    EXPECT_EQ(ArrayUtil::MoveUp(row, isUpper), (std::vector<char>{'B', 'C', 'a', 'd'}));
    // The row was changed in place and the block is already at the front, so a second call moves
    // nothing, not even within the block.
    EXPECT_EQ(ArrayUtil::MoveUp(row, isUpper), (std::vector<char>{'B', 'C', 'a', 'd'}));
    EXPECT_EQ(ArrayUtil::MoveDown(row, isUpper), (std::vector<char>{'a', 'B', 'C', 'd'}));
}

TEST(ArrayUtil, SearchingAnswersWithoutFailing)
{
    const Ints source{5, 7, 5};
    const auto isFive = [](int value) { return value == 5; };
    EXPECT_EQ(ArrayUtil::FindLastIndex(source, isFive), 2);
    EXPECT_EQ(ArrayUtil::FindAllIndexOf(source, isFive), (Ints{0, 2}));
    EXPECT_EQ(ArrayUtil::RemoveAt(source, isFive), (Ints{7}));
    // No match gives the value 0, which a caller cannot tell from a 0 that was found.
    EXPECT_EQ(ArrayUtil::Find(source, [](int value) { return value > 9; }), 0);
    EXPECT_EQ(ArrayUtil::Distinct(source), (Ints{5, 7}));
    Ints shuffled{1, 2, 3, 4, 5};
    ArrayUtil::Shuffle(shuffled, std::mt19937(1));
    EXPECT_TRUE(std::is_permutation(shuffled.begin(), shuffled.end(), Ints{1, 2, 3, 4, 5}.begin()));
}

TEST(BitFlags, NumbersBeyondTheWordCountRound)
{
    int word = 0;
    // The index wraps at 32 bits: 33 becomes 1, and bit 1 has the value 2.
    IntBitFlags::SetFlagIndex(word, 33);
    EXPECT_EQ(word, 2);
    // One shared bit is enough: 6 is 4 + 2, 12 is 8 + 4.
    EXPECT_TRUE(IntBitFlags::HasFlag(6, 12));
    int64_t wide = 0;
    LongBitFlags::SetFlagIndex(wide, 62);
    EXPECT_TRUE(LongBitFlags::HasFlagIndex(wide, 62));
    // 30 is 62 - 32; a shift done in 32 bits would set this one.
    EXPECT_FALSE(LongBitFlags::HasFlagIndex(wide, 30));
    LongBitFlags::ClearFlagIndex(wide, 62);
    EXPECT_EQ(wide, 0);
}
