/*
 * Puts faulty tables in place of the real ones and reads them again: first every table with random
 * bytes changed, then a quest whose text lacks a value. After each change the databases are
 * reloaded, so that the next read doesn't meet old rows.
 */
#include "DB/BuildingQuestDB.h"
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Framework/Math/CRC32.h"
#include "tests/DB/TableFiles.h"
#include "tools/pack/TableList.h"

#include <gtest/gtest.h>
#include <random>

namespace {
    // Patches may bring anything. What cannot be read may throw, but nothing may reach beyond its file.
    TEST(DamagedTables, AreReadWithinTheirBounds)
    {
        TableFiles files;
        const auto pathOf = [](const TableInfo& table) { return GetDbPath(table.id, LangType::INVALID) + ".bin"; };
        for (const TableInfo& table : AllTables())
            files[pathOf(table)] = *assets::LoadBytes(pathOf(table));

        // The fixed seed gives the same damage in each run, so a failure can be repeated.
        std::mt19937 chance(7);
        for (const TableInfo& table : AllTables()) {
            std::string& bytes = files[pathOf(table)];
            const std::string whole = bytes;
            // Each of the ten rounds changes up to eight bytes of the whole table, which is put
            // back afterwards, so damage does not add up.
            for (int i = 0; i < 10; i++) {
                for (int damage = 0; damage < 8; damage++)
                    bytes[chance() % bytes.size()] = char(chance());
                try {
                    table.readAll();
                } catch (const std::exception&) {
                }
                DBList::ReloadAll();
                bytes = whole;
            }
        }
    }

    TEST(DamagedTables, ATextWithAPlaceThatNobodyFillsStopsTheBuild)
    {
        TableFiles files;
        files.Put<LocalizeDef>(
            DbId::QuestLocalDB, {{CRC32::GetHash("whole"), "Bread"}, {CRC32::GetHash("open"), "{0} loaves"}}, LangType::ENG);
        I18N::ChangeLanguage(LangType::ENG);
        const auto quests = std::ranges::find(AllTables(), DbId::BuildingQuestDB, &TableInfo::id);
        const auto read = [&](std::string subtitle) {
            // The first entry names the text and the others fill its places. "open" with "3"
            // becomes "3 loaves", while "open" alone leaves {0} unfilled and must throw.
            files.Put<BuildingQuestDef>(
                DbId::BuildingQuestDB, {{.id = 1, .title = R"(["whole"])", .subtitle = std::move(subtitle)}});
            DBList::ReloadAll();
            quests->readAll();
        };
        EXPECT_NO_THROW(read(R"(["whole"])"));
        EXPECT_NO_THROW(read(R"(["open", "3"])"));
        EXPECT_THROW(read(R"(["open"])"), std::runtime_error);
    }
}
