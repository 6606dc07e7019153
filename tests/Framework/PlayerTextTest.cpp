/*
 * Checks that marks are removed from player text and that only the variant for letters keeps line
 * breaks.
 */
#include "Framework/Text/PlayerText.h"

#include <gtest/gtest.h>

TEST(PlayerText, OnlyALetterKeepsItsLines)
{
    EXPECT_EQ(PlayerText::ToPlain("one\ntwo"), "onetwo");
    EXPECT_EQ(PlayerText::ToPlainLines("one\n\ttwo"), "one\ntwo");
}

TEST(PlayerText, NoMarkIsLeft)
{
    // This is a backslash followed by n, not a line break.
    for (const std::string& shown : {PlayerText::ToPlain("[b]\\n"), PlayerText::ToPlainLines("[b]\\n")}) {
        EXPECT_EQ(shown.find("[b"), shown.npos);
        EXPECT_EQ(shown.find("\\n"), shown.npos);
    }
}
