/*
 * Writes two small word lists into a content folder, loads them and checks both uses: refusing a
 * name with its reason, and covering words in a chat line.
 */
#include "Logic/Chat/BannedWordsManager.h"

#include "tests/Engine/Data/ContentFolder.h"

#include <gtest/gtest.h>

namespace {
    class BannedWordsTest : public testing::Test {
    protected:
        BannedWordsTest()
        {
            // Line ends are mixed and the last line is empty: neither a stray \r nor an empty word
            // may get into the list. A star tells on which side of the word more letters may
            // stand.
            _folder.Write("DB/BannedWords/ENG_Character.txt", "badword\r\n*tail\nhead*\n*mid*\n\n");
            _folder.Write("DB/BannedWords/KOR_Character.txt", "나쁜\n나쁜말\n");
            words.Init();
        }
        ContentFolder _folder;
        BannedWordsManager words;
    };

    TEST_F(BannedWordsTest, NamesAreRefusedForAReason)
    {
        using enum BannedWordsCheckResult;
        // German has no list here and is checked against the English one. Korean words are found
        // inside others without a star.
        const std::tuple<LangType, const char*, BannedWordsCheckResult, const char*> cases[] = {
            {LangType::ENG, "Maelis", OK, ""},
            {LangType::ENG, "BadWord", BannedWordsFound, "badword"},
            {LangType::GER, "xtail", BannedWordsFound, "*tail"},
            {LangType::ENG, "Heady", BannedWordsFound, "head*"},
            {LangType::ENG, "amidst", BannedWordsFound, "*mid*"},
            {LangType::KOR, "참나쁜말이다", BannedWordsFound, "나쁜"},
            {LangType::ENG, "two words", WrongCharactersFound, ""},
            {LangType::ENG, "smile😀", WrongCharactersFound, ""},
            {LangType::KOR, "ㅋㅋ", WrongWordsFound, ""},
        };
        for (const auto& [language, name, result, expected] : cases) {
            // Filled beforehand, so the cases that expect nothing show that it gets emptied.
            std::string found = "old";
            EXPECT_EQ(int(words.IsContained_BannedWord(language, BannedWordsType::Name, name, found)), int(result)) << name;
            EXPECT_EQ(found, expected) << name;
        }
    }

    TEST_F(BannedWordsTest, StarsCoverTheWordsAndNothingElse)
    {
        const auto filter = [&](LangType language, std::string_view text) {
            return words.MakeFilteredText(language, BannedWordsType::Chat, text);
        };
        // Spaces at the ends go, those inside stay. "*tail" also matches the bare word.
        EXPECT_EQ(filter(LangType::ENG, " Such  a BadWord and tail "), "Such  a ******* and ****");
        // The shorter word wins, with one star for each character, not for each byte.
        EXPECT_EQ(filter(LangType::KOR, "Abc 나쁜말 Def"), "Abc **말 Def");
        EXPECT_EQ(filter(LangType::KOR, ""), "");
    }
}
