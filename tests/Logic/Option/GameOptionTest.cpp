/*
 * Checks that options belong to one account and one mode. Get() hands out the options of whoever
 * is current, reading the file when they are not loaded yet, so changing the account or mode in
 * FrontInfo changes what the next Get() returns. Values live in memory until Save or SaveAll
 * writes them, and InvalidateAll forces a new read. A file that cannot be used leaves the
 * defaults.
 */
#include "Framework/Files/FileManager.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Option/GuildOption.h"
#include "Logic/Option/InventoryOption.h"
#include "tests/Framework/DataFolder.h"

#include <fstream>

namespace {
    class Options : public DataFolderTest {
    protected:
        Options() { FrontInfo::SetAccountName("anna"); }
        ~Options() override { FrontInfo::SetAccountName(""); }
        // The hash is asked for at each call, so the same name gives another path after the
        // account or mode has changed.
        static std::string PathOf(const std::string& name) { return paths::data + "/" + FrontInfo::accountHash() + "_" + name; }
    };

    TEST_F(Options, ComeBackForTheirAccount)
    {
        GuildOption::Get().guildTier = 5;
        GeneralOption::Get().bossMotion = {1, 2};
        BattleOption::Get().streakOption.disassemble.rarity = 3;
        GameOption::SaveAll();
        FrontInfo::SetAccountName("bert");
        // Bert has no file and gets the default 0, not Anna's 5.
        EXPECT_EQ(GuildOption::Get().guildTier, 0);
        FrontInfo::SetAccountName("anna");
        EXPECT_EQ(GuildOption::Get().guildTier, 5);
        EXPECT_EQ(GeneralOption::Get().bossMotion, (std::vector<int>{1, 2}));
        EXPECT_EQ(BattleOption::Get().streakOption.disassemble.rarity, 3);
        EXPECT_EQ(FileManager::LoadText(PathOf("BattleOption"))->find("autoSkill"), std::string::npos);    // encrypted
        EXPECT_TRUE(FileManager::LoadText(PathOf("GuildOption"))->starts_with('{'));
    }

    TEST_F(Options, OfAnotherAccountAreNotTaken)
    {
        GuildOption::Get().guildTier = 5;
        EXPECT_TRUE(GuildOption::Get().Save());
        // Read while Anna is current and written below under Bert's name: the right file name is
        // not enough, the content has to belong to the account as well.
        const std::string foreign = *FileManager::LoadText(PathOf("GuildOption"));
        FrontInfo::SetAccountName("bert");
        FileManager::SaveText(PathOf("GuildOption"), foreign);
        EXPECT_EQ(GuildOption::Get().guildTier, 0);
    }

    TEST_F(Options, BrokenFilesGiveDefaults)
    {
        // Some of these are no JSON at all, others are valid JSON of the wrong shape or type.
        for (const char* content : {"", "{", "[1]", "{\"guildTier\":\"x\"}", "null"}) {
            // Without this the options loaded in the first round would go on answering and the
            // later files would not be read.
            GameOption::InvalidateAll();
            std::ofstream(PathOf("GuildOption")) << content;
            std::ofstream(PathOf("BattleOption")) << content;
            EXPECT_EQ(GuildOption::Get().guildTier, 0) << content;
            EXPECT_TRUE(BattleOption::Get().autoSkill) << content;
        }
    }

    // The mode is part of the file's name. Going back to the title clears it while the options stay loaded.
    TEST_F(Options, AreNeverWrittenUnderAnotherMode)
    {
        FrontInfo::SetOnlineForUnitTest();
        FrontInfo::SetAccountName("carl");
        // The reference is taken while the game is online and used after the mode is cleared, when
        // the path would be a different one.
        GuildOption& option = GuildOption::Get();
        FrontInfo::ClearOnlineMode();
        EXPECT_FALSE(option.Save());
        EXPECT_FALSE(std::filesystem::exists(PathOf("GuildOption")));
    }

    TEST_F(Options, AskedForBeforeTheModeIsChosenAreNotThoseOfTheSession)
    {
        FrontInfo::SetOnlineForUnitTest();
        GuildOption::Get().guildTier = 5;
        FrontInfo::ClearOnlineMode();
        // Asking without a mode gives defaults but does not push out the loaded options: the 5,
        // which was never saved, is there again once the mode is back.
        EXPECT_EQ(GuildOption::Get().guildTier, 0);
        FrontInfo::SetOnlineMode(true);
        EXPECT_EQ(GuildOption::Get().guildTier, 5);
        EXPECT_TRUE(GuildOption::Get().Save());
        FrontInfo::ClearOnlineMode();
    }

    TEST_F(Options, WithoutAnAccountAreDefaultsThatNobodyWrites)
    {
        FrontInfo::SetAccountName("");
        EXPECT_FALSE(GuildOption::Get().Save());
        EXPECT_TRUE(std::filesystem::is_empty(paths::data));
    }

    TEST_F(Options, AFailedSaveSaysSo)
    {
        // A folder that is not empty bears the file's name, so the file can be neither written nor
        // moved there.
        std::filesystem::create_directories(PathOf("GuildOption") + "/in the way");
        EXPECT_FALSE(GuildOption::Get().Save());
    }

    TEST_F(Options, SortingAlwaysHasAStep)
    {
        InventoryOption& option = InventoryOption::Get();
        // An empty list is saved; after the new read place 0 holds Power.
        option.equipItemSortOption.SetSortActions({});
        option.Save();
        GameOption::InvalidateAll();
        EXPECT_EQ(InventoryOption::Get().equipItemSortOption.GetSortActionOfIdx(0).sortType, ItemSortType::Power);
    }
}
