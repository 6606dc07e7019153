/*
 * Compares hashes of texts and byte ranges with known values.
 */
#include "Framework/Math/CRC32.h"

#include <gtest/gtest.h>

TEST(CRC32, TextsAreHashedByTheirUtf16Units)
{
    EXPECT_EQ(CRC32::GetHash("abc"), int(0x8A78D0F2));
    EXPECT_EQ(CRC32::GetHashForAnsi("abc"), 0x352441C2);
    // Only the low byte of each unit counts here: U+0141 leaves 0x41, which is "A".
    EXPECT_EQ(CRC32::GetHashForAnsi("\u0141"), CRC32::GetHashForAnsi("A"));
    EXPECT_EQ(CRC32::GetHash(""), 0);
}

TEST(CRC32, BytesCountFromTheirOffset)
{
    EXPECT_EQ(CRC32::GetHash("xxabcxx", 2, 3), 0x352441C2);
    EXPECT_EQ(CRC32::GetHash("xxabc", 2), 0x352441C2);
}
