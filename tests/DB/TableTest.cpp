/*
 * Checks the table format from packing to lookup. The fixture packs three swords into one file,
 * and three table classes read that same file in different ways: by id, whole at once, and by
 * position. Since the file is a plain string in TableFiles, tests can damage, cut or replace it. A
 * table reads its file on the first Get and keeps the result, so changes must come before that
 * call or be followed by a reload.
 */
#include "DB/OpenTable.h"
#include "tests/DB/TableFiles.h"

#include <gtest/gtest.h>

#include <cstring>

namespace {
    struct Price {
        int itemId = 0, cnt = 0;
        FIELDS(Price, itemId, cnt)
    };

    struct ThingDef {
        int id = 0;
        std::string name;
        FIELDS(ThingDef, id, name)
    };

    // Covers the kinds of field a record can have: a base record, narrow and wide integers, lists,
    // an optional list and an array of records.
    struct SwordDef : ThingDef {
        uint8_t edge = 0, wear = 0;
        int64_t weight = 0;
        std::vector<int> gems;
        std::optional<std::vector<int>> curses;
        std::vector<float> weights;
        Price prices[2];
        int16_t rank = 0;
        FIELDS_ON(SwordDef, ThingDef, edge, wear, weight, gems, curses, weights, prices, rank)
    };

    class SwordDB : public DictionaryDB<SwordDB, SwordDef> {
    public:
        static constexpr DbId dbId = DbId::CapDB;
        using DictionaryDB::AddDef;
    };
    // The two hooks count: OnLoadDef runs for a record, and OnPostLoad notes how many were decoded
    // by then.
    class WholeSwordDB : public DictionaryDB<WholeSwordDB, SwordDef, DBLoad::Whole> {
    public:
        static constexpr DbId dbId = DbId::CapDB;
        int decodedCnt = 0, decodedCntAtEnd = 0;

    private:
        void OnLoadDef(SwordDef&, int) override { decodedCnt++; }
        void OnPostLoad() override { decodedCntAtEnd = decodedCnt; }
    };
    // Ignores the stored ids and counts positions from 1, so the swords 30, 10 and 20 answer to 1,
    // 2 and 3.
    class SwordByRankDB : public Base1SequentialDB<SwordByRankDB, SwordDef> {
    public:
        static constexpr DbId dbId = DbId::CapDB;
    };

    SwordDef MakeSword(int id, const char* name)
    {
        SwordDef sword;
        sword.id = id;
        sword.name = name;
        // These values show a lost width or sign: 200 does not fit a signed byte, 1 << 40 needs
        // more than 32 bits, and the rank is negative.
        sword.edge = 200;
        sword.weight = int64_t(1) << 40;
        sword.gems = {3, -1};
        sword.weights = {0.5f};
        sword.prices[1] = {7, 9};
        sword.rank = -2;
        return sword;
    }

    class TableTest : public testing::Test {
    protected:
        TableTest()
        {
            TablePacker packer(LayoutOf<SwordDef>());
            // The ids are out of order and two swords share key 5, so that file order, id and key
            // cannot be mistaken for each other.
            for (const auto& [id, name, key] : {std::tuple(30, "검", 5), {10, "Sting", 6}, {20, "", 5}}) {
                const SwordDef sword = MakeSword(id, name);
                packer.Add(id, &sword, key);
            }
            _file = packer.Finish();
        }
        // The header is a row of 4-byte integers; field counts those, not bytes, so field 3 starts
        // at byte 12.
        void SetHeaderField(size_t field, int value) { std::memcpy(&_file[field * 4], &value, 4); }

        TableFiles _files;
        // Map nodes stay in place, so this reference holds until the entry is erased. It must be
        // declared after _files.
        std::string& _file = _files["DB/CapDB.bin"];
    };

    // Gives the message of the exception, or an empty string when the call succeeds.
    std::string FailureOf(const std::function<void()>& call)
    {
        try {
            call();
        } catch (const std::exception& failure) {
            return failure.what();
        }
        return "";
    }

    TEST_F(TableTest, RecordsComeBackAsTheyWerePacked)
    {
        // 48 bytes without padding: texts and lists, optional or not, take 4 bytes in the record,
        // while the two prices lie inside it with 2 * 8.
        EXPECT_EQ(LayoutOf<SwordDef>().size, 4u + 4 + 1 + 1 + 8 + 4 + 4 + 4 + 16 + 2);
        const SwordDef& sword = SwordDB::Get().GetDef(30);
        EXPECT_EQ(sword.name, "검");
        EXPECT_EQ(sword.edge, 200);
        EXPECT_EQ(sword.weight, int64_t(1) << 40);
        EXPECT_EQ(sword.gems, (std::vector{3, -1}));
        EXPECT_FALSE(sword.curses);
        EXPECT_EQ(sword.weights, std::vector{0.5f});
        EXPECT_EQ(sword.prices[1].cnt, 9);
        EXPECT_EQ(sword.rank, -2);
        EXPECT_EQ(SwordDB::Get().GetDef(20).name, "");
    }

    TEST_F(TableTest, LookupsShareARecordAndCopiesAreOnesOwn)
    {
        SwordDB& swords = SwordDB::Get();
        EXPECT_EQ(swords.FindDef(10), &swords.GetDef(10));
        EXPECT_EQ(swords.FindDef(11), nullptr);
        EXPECT_EQ(FailureOf([&] { swords.GetDef(11); }), "SwordDef - Invalid id: 11");
        // Record indices follow the file from 0, so index 1 is sword 10, and index 3 is just past
        // the end.
        SwordDef copy = swords.GetDefByRecordIndex(1);
        copy.name = "Bite";
        EXPECT_EQ(swords.GetDef(10).name, "Sting");
        EXPECT_EQ(FailureOf([&] { swords.GetDefByRecordIndex(3); }), "SwordDef - Invalid record index: 3");

        EXPECT_EQ(swords.FindDefIdByIndexMap(1, 5), 30);    // the first of two
        EXPECT_EQ(swords.FindDefIdByIndexMap(1, 7), -1);
        // A key that two records share is listed once.
        EXPECT_EQ(swords.GetIndexMap(1).keys, (std::vector{5, 6}));
        EXPECT_NE(FailureOf([&] { swords.FindDefIdByIndexMap(0, 5); }), "");

        ASSERT_EQ(swords.GetAllDefs().size(), 3u);
        EXPECT_EQ(swords.GetAllDefs()[1], swords.FindDef(10));
        swords.AddDef(99, MakeSword(99, "Made"));
        EXPECT_EQ(swords.GetDef(99).name, "Made");
        // An id that is already in the table is refused.
        EXPECT_NE(FailureOf([&] { swords.AddDef(10, {}); }), "");
    }

    TEST_F(TableTest, ATableLoadedWholeReadsEveryRecordBeforeItIsUsed)
    {
        EXPECT_EQ(WholeSwordDB::Get().decodedCnt, 3);
        EXPECT_EQ(WholeSwordDB::Get().decodedCntAtEnd, 3);
    }

    TEST_F(TableTest, SequentialTablesCountFromTheirFirstId)
    {
        EXPECT_EQ(SwordByRankDB::Get().FindDef(0), nullptr);
        EXPECT_EQ(SwordByRankDB::Get().GetDef(1).id, 30);
        EXPECT_EQ(SwordByRankDB::Get().GetDef(3).id, 20);
        EXPECT_EQ(SwordByRankDB::Get().FindDef(4), nullptr);
    }

    TEST_F(TableTest, AReloadReadsTheFileAgainAndLeavesOldRecordsAlone)
    {
        // Held across the reload on purpose: the old record must stay readable after its table has
        // gone.
        const SwordDef& old = SwordDB::Get().GetDef(10);
        EXPECT_EQ(DBList::GetLoadedDBList().size(), 1u);
        DBList::ReloadAll();
        EXPECT_TRUE(DBList::GetLoadedDBList().empty());
        EXPECT_FALSE(SwordDB::HasInstance());

        TablePacker packer(LayoutOf<SwordDef>());
        const SwordDef sword = MakeSword(10, "New");
        packer.Add(10, &sword);
        _file = packer.Finish();
        EXPECT_EQ(SwordDB::Get().GetDef(10).name, "New");
        EXPECT_EQ(old.name, "Sting");
    }

    TEST_F(TableTest, ABrokenFileFailsOnceAndThenServesAsAnEmptyTable)
    {
        // Positions in 4-byte integers: the ids follow the header, in the order of packing.
        enum { recordCnt = 1, recordSize = 3, indexMapCnt = 5, firstId = 7, secondId = 8 };
        const std::string whole = _file;
        // The huge counts would overflow 32 bits when multiplied by the record size. Giving the
        // second record the id 30 repeats that of the first.
        const std::tuple<int, int, const char*> cases[] = {
            {recordCnt, -1, "Invalid DB Asset:DB/CapDB.bin"},
            {recordCnt, 0x7fffffff, "Invalid DB Asset:DB/CapDB.bin"},
            {indexMapCnt, -1, "Invalid DB Asset:DB/CapDB.bin"},
            {indexMapCnt, 0x7fffffff, "Invalid DB Asset:DB/CapDB.bin"},
            {recordSize, 49, "SwordDef - Record size mismatch. Header.RecordSize: 49 DefClass.Size: 48"},
            {secondId, 30, "SwordDef - Two records have the id 30"},
        };
        for (const auto& [field, value, message] : cases) {
            _file = whole;
            SetHeaderField(field, value);
            EXPECT_EQ(FailureOf([] { SwordDB::Get(); }), message);
            // The first Get threw; this one returns the table without records, so a broken file is
            // reported once and later lookups simply find nothing.
            EXPECT_EQ(SwordDB::Get().FindDef(30), nullptr);
            // Without this the next case would meet the empty table instead of its own file.
            SwordDB::Reload();
        }
        // Erases the string behind _file too, which must not be used from here on.
        _files.clear();
        EXPECT_EQ(FailureOf([] { SwordDB::Get(); }), "Invalid DB Asset:DB/CapDB.bin");
    }

    TEST_F(TableTest, AListThatIsNoneLeavesTheRestOfTheRecord)
    {
        // The file keeps a list as UTF-16 text. The replacement has the same length, so nothing
        // behind it moves.
        const std::u16string list = u"[3,-1]", broken = u"[3,x1]";
        const auto bytes = [](const std::u16string& text) {
            return std::string(reinterpret_cast<const char*>(text.data()), text.size() * 2);
        };
        _file.replace(_file.find(bytes(list)), list.size() * 2, bytes(broken));
        EXPECT_TRUE(SwordDB::Get().GetDef(30).gems.empty());
        EXPECT_EQ(SwordDB::Get().GetDef(30).weights, std::vector{0.5f});
    }

    TEST_F(TableTest, AFileThatEndsEarlyNeverReadsBeyondItsEnd)
    {
        const std::string whole = _file;
        // Tries every shorter length. Loading may throw, but a table that does load must give a
        // name whole or empty, never in part.
        for (size_t size = 0; size < whole.size(); size++) {
            _file = whole.substr(0, size);
            FailureOf([] {
                for (const SwordDef* sword : SwordDB::Get().GetAllDefs())
                    EXPECT_TRUE(sword->name.empty() || sword->name == "검" || sword->name == "Sting");
            });
            SwordDB::Reload();
        }
    }
}
