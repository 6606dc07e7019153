/*
 * Pins the results of small helpers at their edges: placeholders in braces, lists as text,
 * weighted name lengths, integer rates, dice over weights, versions, languages and paths. The
 * tests share no fixture. Only the language test changes process state, the LC_ALL variable, and
 * it unsets it at the end. Tables of cases stream their input into the check, so a failure names
 * its row.
 */
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/LogUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/CustomStringFormatter.h"
#include "Framework/Text/QvUtilText.h"

#include <gtest/gtest.h>

using namespace QvUtil;

namespace {
    TEST(CustomStringFormatter, CallsBackWithTheWordsOfAPlace)
    {
        // The angle brackets show whether the callback ran: text without them was put back by the
        // formatter itself.
        const auto join = [](std::span<const std::string_view> tokens) {
            return "<" + LogUtil::Join(tokens, "|", [](std::string_view token) { return std::string(token); }) + ">";
        };
        // Spaces around a word are trimmed, but a space inside the first word means that this is
        // no placeholder, and only the braces go. An empty last word is dropped, words after the
        // tenth are ignored, and a brace that is never closed stays as it is.
        const std::pair<const char*, const char*> cases[] = {
            {"a{ Atk , 10 }b", "a<Atk|10>b"},
            {"{a b}", "a b"},
            {"{a b,c}", "a b,c"},
            {"{a ,b}", "<a|b>"},
            {"{x,}", "<x>"},
            {"{}", "<>"},
            {"{1,2,3,4,5,6,7,8,9,10,11}", "<1|2|3|4|5|6|7|8|9|10>"},
            {"open {a", "open {a"},
            {"plain", "plain"},
        };
        for (const auto& [text, expected] : cases)
            EXPECT_EQ(CustomStringFormatter::DoFormat(text, join), expected) << text;
    }

    TEST(LogUtil, ListsKeepTheirEmptyEntries)
    {
        EXPECT_EQ(LogUtil::List(std::vector<std::string>{"", "a", ""}, "|"), "|a|");
        const int pairs[][2] = {{1, 2}, {3, 4}}, boxes[2][1][2] = {{{5, 6}}, {{7, 8}}};
        EXPECT_EQ(LogUtil::Array2D(pairs), "1, 2\n3, 4");
        // The first index runs fastest: boxes[1][0][0] = 7 comes before boxes[0][0][1] = 6. The
        // numbering starts at 1, the indexes at 0.
        EXPECT_EQ(
            LogUtil::Array3D(boxes, "|"), "1. [0, 0, 0] =5|2. [1, 0, 0] =7|3. [0, 0, 1] =6|4. [1, 0, 1] =8\narray.length = 4");
    }

    TEST(QvUtilText, NamesAreLimitedByWeight)
    {
        // A Latin letter weighs 2 and a Korean one 3, so this is 2 + 2 + 3. With a limit of 5 only
        // "ab" fits, weighing 4. The safe length is counted in bytes, not letters.
        EXPECT_EQ(CalcTextWeightLength("ab가"), 7);
        EXPECT_EQ(CalcSafeLengthWithWeight("ab가", 5), 2u);
        EXPECT_EQ(CalcSafeLengthWithWeight("가나다라마바사", 20), 18u);    // six letters of three bytes
        EXPECT_EQ(CalcSafeLengthWithWeight("a🍎", 5), 1u);                  // never half a letter
    }

    TEST(QvUtilText, EscapesAndPatterns)
    {
        EXPECT_EQ(Unescape(R"(a\n\t\u0041\x42\.\\)"), "a\n\tAB.\\");
        EXPECT_EQ(WildcardToRegex("a*.t?t"), R"(^a.*\.t.t$)");
        EXPECT_EQ(TextUtil::GetStringWithColorTag("x", {1, 0, 0}), "[FF0000]x[-]");
        // Half of 255 is 127.5 and is cut to 7F. Alpha is left out.
        EXPECT_EQ(ToRGBHex({1, 0.5f, 0, 1}), "FF7F00");
    }

    TEST(QvUtilRules, RatesAreCutTowardZero)
    {
        // -7 * 50 / 100 is -3.5. Rounding down would give -4.
        EXPECT_EQ(SafePercentMul(-7, 50), -3);
        // The product is 3 * 10^13 before the division by 10,000, so it needs 64 bits, as does the
        // result.
        EXPECT_EQ(SafePertthMul(int64_t(2'000'000'000), 15'000), 3'000'000'000);
        EXPECT_EQ(SafePertth(1, 3), 3333);
        int area, inclusion;
        DecodeAreaFlags(EncodeAreaFlags(5, 2), area, inclusion);
        EXPECT_EQ(std::pair(area, inclusion), std::pair(5, 2));
    }

    TEST(QvUtilRules, WeightsWithoutWeightAreNeverPicked)
    {
        // The array holds running sums, so the third entry, equal to the second, has no width:
        // dice 20 goes from index 1 straight to 3. Dice 30, equal to the last sum, still gives the
        // last index, but 31 gives 4, one past the end.
        const std::pair<int, int> cases[] = {{0, 0}, {9, 0}, {10, 1}, {19, 1}, {20, 3}, {29, 3}, {30, 3}, {31, 4}};
        for (const auto& [dice, index] : cases)
            EXPECT_EQ(BinarySearchEx({10, 20, 20, 30}, dice), index) << dice;
    }

    TEST(QvUtilRules, EveryDayHasItsDungeon)
    {
        // Days 1 to 6 run through the three tabs twice, and day 0 shares tab 0 with day 1.
        const int tabs[] = {0, 0, 1, 2, 0, 1, 2};
        for (int day = 0; day < 7; day++)
            EXPECT_EQ(GetWeeklyDungeonTabIdxForDay(day), tabs[day]);
        EXPECT_THROW(GetWeeklyDungeonTabIdxForDay(7), std::runtime_error);
        EXPECT_FALSE(IsWeeklyDungeonOpen(-1, 0)) << "closed for good";
    }

    TEST(QvUtilClient, VersionsHaveThreeParts)
    {
        EXPECT_EQ(VersionStringToInt("1.2.3"), 123);
        EXPECT_EQ(VersionStringToInt("1.10.0"), 200);
        EXPECT_EQ(VersionStringToInt(""), 0);
        // The number of parts is checked first: anything but three gives 0, even with a part that
        // is no number. With three parts, such a part throws.
        EXPECT_EQ(VersionStringToInt("1.x"), 0);
        EXPECT_EQ(VersionStringToInt("1.2.3.4"), 0);
        EXPECT_THROW(VersionStringToInt("1.x.3"), std::invalid_argument);
        EXPECT_TRUE(GetVersionText(true).ends_with(" QA")) << GetVersionText(true);
    }

    TEST(QvUtilClient, LanguagesHaveCodesAndCurrencies)
    {
        setenv("LC_ALL", "zh_CN.UTF-8", 1);
        EXPECT_EQ(GetDeviceLanguage(), LangType::SCN);
        setenv("LC_ALL", "zh_TW.UTF-8", 1);
        EXPECT_EQ(GetDeviceLanguage(), LangType::TCN);
        // The "C" locale names no language, so the answer is INVALID, for which deep links fall
        // back to English.
        setenv("LC_ALL", "C", 1);
        EXPECT_EQ(GetDeviceLanguage(), LangType::INVALID);
        unsetenv("LC_ALL");
        EXPECT_EQ(GetDeepLinkLang(LangType::INVALID), "en");
        EXPECT_EQ(GetCurrencyCodeByLangType(LangType::IND), "IDR");
    }

    TEST(QvUtilData, PathsLoseWhatTheyShould)
    {
        EXPECT_EQ(ExtractResPath("Assets/Resources/UI/Icon.png"), "Resources/UI/Icon");
        EXPECT_EQ(ExtractResPath("Icon"), "Icon");
        EXPECT_EQ(GetLastSegmentFromPath("a/b/c"), "c");
        // A slash at the end does not count as an empty last segment.
        EXPECT_EQ(GetLastSegmentFromPath("a/b/"), "b");
        EXPECT_EQ(GetAssetPathFromFullPath(R"(C:\game\Assets\UI\a.png)"), "Assets/UI/a.png");
        // The digest is in upper case here, while CryptUtil::GetMD5Hash gives lower case, so the
        // two texts do not compare equal.
        EXPECT_EQ(GetMD5HashString("abc"), "900150983CD24FB0D6963F7D28E17F72");
        EXPECT_THROW(LoadTextFile("No/Such/Text"), std::runtime_error);
    }
}
