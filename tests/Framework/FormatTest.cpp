/*
 * Runs Format over tables of form, argument and expected text. They cover number forms, doubled
 * braces, Korean particles and forms that must throw; the last test swaps the signs used inside
 * numbers.
 */
#include "Framework/Text/Format.h"
#include "Framework/Text/NumberSigns.h"

#include <gtest/gtest.h>

namespace {
    TEST(Format, NumbersLookAsThePlaceSays)
    {
        // Halves round away from zero, judged by the decimal digits as written: 1.005 gives 1.01
        // although its binary value lies just below. A result of zero loses its minus. Forms split
        // by semicolons serve positive, negative and zero in turn; the negative one brings its own
        // sign, so -12 becomes ▼12.
        const std::tuple<const char*, FormatArg, const char*> cases[] = {
            {"{0}", 5.5f, "5.5"},
            {"{0}", 100000.0f, "100000"},
            {"{0}", -0.001, "-0.001"},
            {"{0:N0}", 1234567, "1,234,567"},
            {"{0:N0}", -999.5f, "-1,000"},
            {"{0:N2}", 1234.5, "1,234.50"},
            {"{0:N}", 0.125, "0.13"},
            {"{0:F1}", 0.35f, "0.4"},
            {"{0:F0}", -0.4, "0"},
            {"{0:f2}", 1.005, "1.01"},
            {"{0:00}", 7, "07"},
            {"{0:00}", 123, "123"},
            {"{0:0.00}", 1.5, "1.50"},
            {"{0:#,##0}", 12345, "12,345"},
            {"{0:#,##0}", 0, "0"},
            {"{0:D2}", 5, "05"},
            {"{0:X2}", 10, "0A"},
            {"{0:▲#;▼#}", -12, "▼12"},
            {"{0:▲#;▼#}", 12.5f, "▲13"},
            {"{0:+#;-#;0}", 0, "0"},
            {"{0:(+0.00);(-0.00);}", 0.5, "(+0.50)"},
            {"{0:(+0.00);(-0.00);}", 0, ""},
            {"{0:N0}", "text", "text"},
        };
        for (const auto& [form, argument, text] : cases)
            EXPECT_EQ(Format(form, argument), text) << form;
    }

    TEST(Format, PlacesMayRepeatAndBracesDouble) { EXPECT_EQ(Format("{1}{{{0}}}{1}", "a", 2), "2{a}2"); }

    TEST(Format, KoreanParticlesFitWhatStandsBeforeThem)
    {
        // The sound before the particle decides: a final consonant takes 을, 이, 과 and 으로, a vowel
        // the other form. For (으)로 a final ㄹ counts as a vowel, so 마을 and 8, read 팔, take 로.
        // Digits go by their Korean reading. After Latin letters, or with nothing before it, the
        // particle stays undecided.
        const std::tuple<const char*, FormatArg, const char*> cases[] = {
            {"{0}을(를) 구매", "검", "검을 구매"},
            {"{0}을(를) 구매", "상자", "상자를 구매"},
            {"{0}이(가)", 10, "10이"},
            {"{0}와(과)", "늑대", "늑대와"},
            {"{0}와(과)", "곰", "곰과"},
            {"LV.{0}(으)로", 3, "LV.3으로"},
            {"LV.{0}(으)로", 8, "LV.8로"},
            {"{0}(으)로", "마을", "마을로"},
            {"{0}을(를)", "VIP", "VIP을(를)"},
            {"{0}을(를)", "", "을(를)"},
        };
        for (const auto& [form, argument, text] : cases)
            EXPECT_EQ(Format(form, argument), text) << form;
    }

    TEST(Format, BrokenFormsThrow)
    {
        // {1} fails because only one argument is given, {0:Q2} because the letter is unknown.
        for (const char* form : {"{0", "}", "{}", "{x}", "{-1}", "{1}", "{0:Q2}"})
            EXPECT_THROW(Format(form, 5), FormatError) << form;
    }

    TEST(Format, NumbersTakeTheSignsOfTheDevice)
    {
        NumberSigns::Get() = {.thousands = ".", .point = ","};
        EXPECT_EQ(Format("{0:N1}", 1234567.5), "1.234.567,5");
        // The signs are shared by all of Format, so the defaults must come back for other tests.
        NumberSigns::Get() = {};
    }
}
