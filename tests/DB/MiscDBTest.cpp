/*
 * Checks how a table of keyed strings becomes typed game parameters. The fixture packs the strings
 * under the hashes of their keys, and MiscDB converts them into numbers, lists and texts.
 */
#include "DB/MiscDB.h"
#include "Framework/Math/CRC32.h"
#include "tests/DB/TableFiles.h"

#include <gtest/gtest.h>

namespace {
    class MiscDBTest : public testing::Test {
    protected:
        void Put(const std::vector<std::pair<std::string_view, std::string>>& parameters)
        {
            std::vector<MiscDef> defs;
            for (const auto& [key, value] : parameters)
                defs.push_back({CRC32::GetHashForAnsi(key), value});
            _files.Put(DbId::MiscDB, defs);
        }

        TableFiles _files;
    };

    TEST_F(MiscDBTest, ParametersComeInTheFormThatTheGameUses)
    {
        // Some values are derived: level 60 gives a highest zero-based skill level of 59, 30
        // seconds become 30 * 1,000, and the session timeout of 10 becomes 10 * 60,000.
        Put({{"maxPlayerLv", "60"}, {"gwarMonsterRegenSec", "30"}, {"loginSessionTimeout", "10"},
            {"skillPntChargeGems", "[10,20,30]"}, {"initializationType", "[[101,3],[102,5]]"}, {"evolutionSoul1", "[1]"},
            {"evolutionSoul3", "[3]"}, {"korCommunityUrl", R"(["https://example.com"])"}, {"gmPortrait", R"("Gm")"}});
        const MiscDB& misc = MiscDB::Get();
        EXPECT_EQ(misc.maxPlayerLv1b(), 60);
        EXPECT_EQ(misc.maxSkillLv0b(), 59);
        EXPECT_EQ(misc.gwarMonsterRegenTime(), 30'000);
        EXPECT_EQ(misc.loginSessionTimeoutMSec(), 600'000);
        EXPECT_EQ(misc.GetSkillPntChargeGem(2), 30);
        // Past the end of the list the last price holds.
        EXPECT_EQ(misc.GetSkillPntChargeGem(7), 30);
        EXPECT_EQ(misc.GetInitialiationCnt(102), 5);
        EXPECT_EQ(misc.GetInitialiationCnt(999), 0);
        EXPECT_EQ(misc.GetEvolutionSouls(0), std::vector{1});
        EXPECT_EQ(misc.GetEvolutionSouls(3), std::vector{3});
        EXPECT_EQ(misc.korCommunityUrl(), "https://example.com");
        EXPECT_EQ(misc.gmPortrait(), "Gm");
        // A parameter without an entry throws when it is asked for, not on loading, so a test may
        // pack just those it needs.
        EXPECT_ANY_THROW(misc.maxChapterNo());
    }

    TEST_F(MiscDBTest, TheServersValueHoldsUntilTheNextReload)
    {
        Put({{"guildShopRenewGold", "[10]"}});
        EXPECT_EQ(MiscDB::Get().guildShopRenewGolds(), std::vector{10});
        MiscDB::Get().guildShopRenewGolds.Set({20, 30});
        EXPECT_EQ(MiscDB::Get().guildShopRenewGolds(), (std::vector{20, 30}));
        // Drops the table, and with it the value from Set; the next Get reads 10 from the file
        // again.
        DBList::ReloadAll();
        EXPECT_EQ(MiscDB::Get().guildShopRenewGolds(), std::vector{10});
    }
}
