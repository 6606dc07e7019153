/*
 * Writes two small word lists into a content folder, has the shared manager read them, and checks
 * its verdicts on names and its masking of chat texts. The files must be written before onChanged
 * and Init. The device language is shared too, so the destructor puts the old one back.
 */
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Social/BannedWordsManager.h"
#include "tests/Engine/Data/ContentFolder.h"

#include <gtest/gtest.h>

class BannedWordsTest : public testing::Test {
protected:
    BannedWordsTest()
    {
        // A star stands for more letters on that side: *tail finds xtail, while xBadWord passes
        // since BadWord has no star. The line ** and the empty ones must not match everything, or
        // Ember9 would fail.
        folder.Write("DB/BannedWords/ENG_Character.txt", "BadWord\r\n*tail\nhead*\n*mid*\n**\n\n");
        folder.Write("DB/BannedWords/KOR_Character.txt", "나쁜\n나쁜말\n");
        assets::onChanged();
        words.Init();
        DeviceConfig::instance().Lang = LangType::KOR;
    }
    ~BannedWordsTest() override { DeviceConfig::instance().Lang = _lang; }

    const ContentFolder folder;
    BannedWordsManager& words = BannedWordsManager::Instance();

private:
    // Read before the constructor's body sets KOR, as members are initialised first.
    const LangType _lang = DeviceConfig::instance().Lang;
};

TEST_F(BannedWordsTest, NamesAreLettersWithoutBannedWords)
{
    using enum BannedWordsCheckResult;
    constexpr struct {
        const char* name;
        BannedWordsCheckResult result;
        const char* word;
    } cases[] = {
        {"Ember9", OK, ""},
        {"엠버", OK, ""},
        {"BADWORD", BannedWordsFound, "badword"},
        {"xBadWord", OK, ""},
        {"xtail", BannedWordsFound, "*tail"},
        {"heady", BannedWordsFound, "head*"},
        {"amidst", BannedWordsFound, "*mid*"},
        {"참나쁜놈", BannedWordsFound, "나쁜"},
        {"a b", WrongCharactersFound, ""},
        {"a😀", WrongCharactersFound, ""},
        {"aㅋ!", WrongWordsFound, ""},
    };
    for (const auto& [name, result, word] : cases) {
        std::string found;
        EXPECT_EQ(result, words.IsContained_BannedWord_All(BannedWordsType::Name, name, found)) << name;
        EXPECT_EQ(word, found);
    }
}

TEST_F(BannedWordsTest, TextsShowAsterisksInPlaceOfBannedWords)
{
    // Of 나쁜말 only the shorter word 나쁜 is hidden, so 말 stays. The double space is kept, the one at
    // the end is lost.
    EXPECT_EQ("So  ******* and Abc**말 are ****",
        words.MakeFilteredText_All(BannedWordsType::Chat, "So  BadWord and Abc나쁜말 are head "));
}
