/*
 * Checks how a key becomes the text a player sees, and how numbers are written. The fixture packs
 * small English and Korean tables into its own TableFiles and selects English; I18N then reads
 * those tables on demand. Language, build mode and listeners are global state, so whatever a test
 * changes must not leak into the next one. The last two tests need no tables and stand outside the
 * fixture.
 */
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Framework/Math/CRC32.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "tests/DB/TableFiles.h"

#include <gtest/gtest.h>

namespace {
    class I18NTest : public testing::Test {
    protected:
        // The language outlives a test, and AnotherLanguageReplacesTheTablesOnce ends in Korean,
        // so English has to be selected anew here.
        I18NTest()
        {
            PutTexts(LangType::ENG, {{"인사", "Hello {0}"}, {"빈_글", ""}, {"표시", "{a} {0}"}});
            PutTexts(LangType::KOR, {{"인사", "안녕 {0}"}});
            I18N::ChangeLanguage(LangType::ENG);
        }
        ~I18NTest() override { QvApplication::Settings() = _settings; }

        // The table knows a key only by its hash, so a result that falls back to the key takes it
        // from the caller.
        void PutTexts(LangType language, const std::vector<std::pair<std::string_view, std::string>>& texts)
        {
            std::vector<LocalizeDef> defs;
            for (const auto& [key, text] : texts)
                defs.push_back({CRC32::GetHash(key), text});
            _files.Put(DbId::UiLocalDB, defs, language);
        }

        // Copied before a test changes the build mode; the destructor writes it back.
        const BuildSettings _settings = QvApplication::Settings();
        TableFiles _files;
    };

    TEST_F(I18NTest, ATextMayCarryMarkersOfItsOrigin)
    {
        using enum I18N::TranslationOption;
        // The keys stand for three states: a text, no entry, and an entry with an empty text. Live
        // leaves a found text bare, but puts \f and \v round a key that fills in for an empty
        // text. Dev puts \a and \v round a found text or an allowed key, even an empty one.
        // SupressTransMaker removes that \a form only: the empty text still gives its key in \f
        // and \v.
        const struct {
            BuildMode build;
            std::string_view key;
            I18N::TranslationOption option;
            std::string_view text;
        } cases[] = {
            {BuildMode::Live, "인사", None, "Hello {0}"},
            {BuildMode::Live, "없음", None, "없음"},
            {BuildMode::Live, "없음", ReturnEmptyIfNoVaue, ""},
            {BuildMode::Live, "빈_글", None, "\f빈_글\v"},
            {BuildMode::Live, "빈_글", AllowKeyAsValue, "\f빈_글\v"},
            {BuildMode::Live, "빈_글", ReturnEmptyIfNoVaue, ""},
            {BuildMode::Live, "", AllowKeyAsValue, ""},
            {BuildMode::Dev, "인사", None, "\aHello {0}\v"},
            {BuildMode::Dev, "인사", SupressTransMaker, "Hello {0}"},
            {BuildMode::Dev, "없음", None, "없음"},
            {BuildMode::Dev, "없음", AllowKeyAsValue, "\a없음\v"},
            {BuildMode::Dev, "빈_글", AllowKeyAsValue, "\a빈_글\v"},
            {BuildMode::Dev, "빈_글", AllowKeyAsValue | SupressTransMaker, "\f빈_글\v"},
            {BuildMode::Dev, "", AllowKeyAsValue, "\a\v"},
        };
        for (const auto& [build, key, option, text] : cases) {
            QvApplication::Settings().buildMode = build;
            EXPECT_EQ(I18N::Translate(key, option), text) << key << " " << int(option);
        }
    }

    // The first element is the key and the rest fill {0} onwards; a named placeholder such as {a}
    // is shown as 【a】 instead. With too few arguments BuildFormatStringFromJsonArray throws, while
    // TranslateKeyArgs returns its input behind "Error: ".
    TEST_F(I18NTest, KeysBringTheirArguments)
    {
        QvApplication::Settings().buildMode = BuildMode::Live;
        EXPECT_EQ(I18N::TranslateKeyArgs(R"(["인사", "Bram"])"), "Hello Bram");
        EXPECT_EQ(I18N::TranslateKeyArgs(R"(["표시", "Bram"])"), "【a】 Bram");
        EXPECT_EQ(I18N::TranslateKeyArgs("[]"), "N/A");
        EXPECT_EQ(I18N::TranslateKeyArgs(R"(["인사"])"), R"(Error: ["인사"])");
        EXPECT_EQ(I18N::BuildFormatStringFromJsonArray("[]"), "");
        EXPECT_ANY_THROW(I18N::BuildFormatStringFromJsonArray(R"(["인사"])"));
    }

    TEST_F(I18NTest, AnotherLanguageReplacesTheTablesOnce)
    {
        QvApplication::Settings().buildMode = BuildMode::Live;
        int changeCnt = 0;
        const auto counter = I18N::onLanguageChanged.Add([&] { changeCnt++; });
        I18N::ChangeLanguage(LangType::ENG);
        EXPECT_EQ(changeCnt, 0);
        I18N::ChangeLanguage(LangType::KOR);
        EXPECT_EQ(changeCnt, 1);
        // Asked before Translate, which loads the Korean table.
        EXPECT_FALSE(UiLocalDB::HasInstance());
        EXPECT_EQ(I18N::Translate("인사"), "안녕 {0}");
        EXPECT_EQ(I18N::GetCurrentFileNameSuffix(), "Kor");
        // The listener refers to changeCnt on this stack, and the next fixture may switch from
        // Korean to English, so it must not stay registered.
        I18N::onLanguageChanged.Remove(counter);
    }

    TEST(I18N, LanguagesWithoutTextsAreNotOffered)
    {
        EXPECT_TRUE(I18N::IsValidLang(LangType::KOR));
        EXPECT_EQ(I18N::FilterLangForServer(LangType::SCN), LangType::ENG);
        EXPECT_EQ(I18N::FilterLangForServer(LangType::JPN), LangType::ENG);
    }

    TEST(I18N, NumbersReadAsPlayersLikeThem)
    {
        using enum I18N::SignPrefixType;
        // Shortened numbers are cut, not rounded: 1,500 gives 1K and 1,239,999 in millions gives
        // 1.23M. Byte suffixes step at 1024 instead of 1000.
        const std::pair<std::string, std::string_view> cases[] = {
            {I18N::Number(1234567, UsePlus), "+1,234,567"},
            {I18N::Number(0, UsePlus), "0"},
            {I18N::Number(0, UsePlusFromZero), "+0"},
            {I18N::Number(-1234, UsePlusFromZero), "-1,234"},
            {I18N::Number(2.0f, UsePlus, 1), "2"},
            {I18N::Number(2.5f, UsePlus), "+2.50"},
            {I18N::Number(1234.5f, Normal, 1), "1,234.5"},
            {I18N::NumberWithFormat("x{0}", 1000), "x1,000"},
            {I18N::NumberWithKMG(-5000), "-5000"},
            {I18N::NumberWithKMG(1500), "1K"},
            {I18N::NumberWithKMG(1500, true), "1.50K"},
            {I18N::NumberWithKMG(2'000'000'000), "2G"},
            {I18N::NumberWithKMG(999.4f), "999"},
            {I18N::NumberWithKMG(2'500'000.0f), "2.50M"},
            {I18N::NumberWithByteSuffix(1023), "1023Bytes"},
            {I18N::NumberWithByteSuffix(1024), "1KB"},
            {I18N::NumberWithByteSuffix(1 << 30), "1GB"},
            {I18N::NumberWithKMBT(I18N::NumberType::M, 1'239'999), "1.23M"},
        };
        for (const auto& [number, text] : cases)
            EXPECT_EQ(number, text);
    }
}
