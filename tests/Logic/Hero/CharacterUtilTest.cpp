/*
 * Checks calculations about heroes against the game's tables: levels, evolution, the stats that
 * gear gives, the order in a party and the effect of bans. The functions under test look up items
 * and heroes through ports, so two fixtures implement those ports themselves and serve what the
 * test has made. They fill the port when they are built and empty it when they go. Where a bonus
 * or price comes from a table, the test reads the same table, so the check follows the data.
 */
#include "Logic/Hero/CharacterUtil.h"

#include "DB/CharLevelDB.h"
#include "DB/CharSynergyDB.h"
#include "DB/CharacterDB.h"
#include "DB/ExternalStat.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SetItemDB.h"
#include "DB/SoulstoneDB.h"
#include "Logic/Common/GameRules.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"

#include <gtest/gtest.h>

namespace {
    TEST(HeroLevels, StopAtThePlayersLevel)
    {
        // The row of a level holds the cost of reaching it, so going from 0 to 1 is found in row
        // 1.
        const auto need = [](int lv) { return CharLevelDB::Get().GetDef(lv + 1).exp; };
        const int threeLevels = need(0) + need(1) + need(2);
        static constexpr int playerLv = 5;
        // One point short of a level stays in hand; three levels and 1 point give level 3 with 1
        // left. Reaching the player's level sets the points to 0, while a hero who is there
        // already keeps his 7 and gains nothing.
        const struct {
            LvAndExp before;
            int reward;
            LvAndExp after;
        } cases[] = {
            {{0, 0}, need(0) - 1, {0, need(0) - 1}},
            {{0, 0}, threeLevels + 1, {3, 1}},
            {{0, 0}, 100'000'000, {playerLv, 0}},    // the rest is lost
            {{playerLv, 7}, 100, {playerLv, 7}},
        };
        for (const auto& [before, reward, after] : cases)
            EXPECT_EQ(CharacterUtil::CalcNewLvAndExp(before, reward, playerLv), after) << before.lv << " + " << reward;
    }

    TEST(HeroTables, LetEveryHeroGrowToTheTop)
    {
        for (const SoulstoneDef* stone : SoulstoneDB::Get().GetAllDefs()) {
            Character hero = CharacterUtil::MakeCharacter(stone->baseCharId, 1);
            ASSERT_EQ(CharacterUtil::CharIdToSoulstoneId(hero.charId), stone->id);
            // The hero's own grade is the counter. Grades 0 to 22 need a next step, and the loop
            // leaves him at 23, where the check below expects none.
            for (hero.grade = 0; hero.grade < 23; hero.grade++)
                ASSERT_TRUE(UiUtil::GetUpgradeDef(hero)) << hero.charId << " grade " << hero.grade;
            EXPECT_FALSE(UiUtil::GetUpgradeDef(hero));

            const CharacterDef* def = CharacterDB::Get().FindDef(stone->baseCharId);
            // The stages of a hero have consecutive ids, so adding 1 leads to the next. Rarity 5
            // is the top and needs no price.
            for (; def->rarity < 5; def = CharacterDB::Get().FindDef(def->id + 1)) {
                ASSERT_GT(CharacterUtil::GetSoulStoneCountForEvolution(*def), 0);
                ASSERT_GT(CharacterUtil::GetGoldForEvolution(*def), 0);
            }
            for (const CharSynergyEntryDef& entry : CharSynergyDB::Get().GetDef(stone->id).entries)
                for (int friendId : entry.buffCharIds)
                    EXPECT_TRUE(CharacterDB::Get().FindDef(friendId)) << friendId;
        }
    }

    // A wardrobe that a test fills.
    class Gear : public testing::Test, IItemManager {
    protected:
        Gear() { Port<IItemManager>::Fill(this); }
        // The port points at this object, so it has to be emptied before the object is gone.
        ~Gear() override { Port<IItemManager>::Fill(nullptr); }

        // Numbers start at 1, because 0 in a slot means that nothing is worn; FindItem takes the 1
        // off again. The item is shared with the caller, who can still give it options afterwards.
        std::shared_ptr<Item> Wear(int slot, int itemId)
        {
            const auto item = std::make_shared<Item>();
            item->itemNo = int64_t(items.size()) + 1;
            item->itemId = itemId;
            items.push_back(item);
            hero.equipItems.resize(16);
            hero.equipItems[size_t(slot)] = item->itemNo;
            return item;
        }
        std::shared_ptr<Item> FindItem(int64_t itemNo) const override
        {
            return itemNo <= std::ssize(items) ? items[size_t(itemNo) - 1] : nullptr;
        }

        std::vector<std::shared_ptr<Item>> items;
        Character hero = CharacterUtil::MakeCharacter(110010, 1);
    };

    TEST_F(Gear, GivesWhatItsSetHoldsForSoManyPieces)
    {
        const SetItemDef& set = *SetItemDB::Get().GetAllDefs().front();
        const int pieces[] = {set.gear0, set.gear1, set.gear2, set.gear3};
        int worn = 0;
        ExternalStat before;
        for (int piece : pieces) {
            Wear(worn++, piece);
            // Builds on the stat of the round before, since the bonuses add up: one piece gives
            // nothing, two give opt0, three add opt1 and four add opt2.
            ExternalStat expected = before;
            if (worn == 2)
                expected[set.opt0] += set.opt0Val;
            else if (worn == 3)
                expected[set.opt1] += set.opt1Val;
            else if (worn == 4)
                expected[set.opt2] += set.opt2Val;
            const ExternalStat stat = CharacterUtil::BuildExternalStat(hero);
            EXPECT_TRUE(std::ranges::equal(stat.opts, expected.opts)) << worn << " pieces";
            before = stat;
        }
    }

    TEST_F(Gear, LendsTheOptionsOfJewelsInItsSockets)
    {
        const auto sword = Wear(4, 110101);
        // The option 999 next to Hp must not disturb the sum, which stays at 30.
        sword->optTypes = {int(ItemOptType::Hp), 999};
        sword->optVals = {30, 5};
        const int before = CharacterUtil::BuildExternalStat(hero)[ItemOptType::Hp];
        const auto jewel = Wear(15, 210001);
        // Wear was used just to make the jewel known under a number. Its slot is cleared so that
        // it counts through a socket and not as something worn.
        hero.equipItems[15] = 0;
        jewel->mainOptVal0 = 40;
        const ItemOptType type = jewel->itemDefCache()->mainOptType;
        const int without = CharacterUtil::BuildExternalStat(hero)[type];
        // Holes and jewels are matched by place. The first place has no hole, so its jewel is
        // ignored and the gain is 40, not 80.
        sword->holes = {int(ItemOptType::None), int(ItemOptType::RedHole)};
        sword->jewelIds = {jewel->itemNo, jewel->itemNo};    // only the second is a socket
        EXPECT_EQ(before, 30);
        EXPECT_EQ(CharacterUtil::BuildExternalStat(hero)[type], without + 40);
    }

    // The player has one hero of each role.
    class PartyRules : public testing::Test, ICharacterManager {
    protected:
        PartyRules()
        {
            Port<ICharacterManager>::Fill(this);
            // The heroes get the numbers 1 to 4 in this order, so 1 is 140010 and 4 is 110012.
            for (int charId : {140010, 130010, 120010, 110012})
                heroes.push_back(std::make_shared<Character>(CharacterUtil::MakeCharacter(charId, int64_t(heroes.size()) + 1)));
        }
        ~PartyRules() override { Port<ICharacterManager>::Fill(nullptr); }
        std::shared_ptr<Character> FindCharacter(int64_t charNo) const override
        {
            // Both the empty place 0 and the guardian's number 9 lead to no hero.
            return charNo >= 1 && charNo <= 4 ? heroes[size_t(charNo) - 1] : nullptr;
        }
        std::vector<std::shared_ptr<Character>> heroes;
    };

    TEST_F(PartyRules, DefendersStandFirstAndEmptyPlacesLast)
    {
        std::vector<int64_t> charNos = {0, 1, 2, 3, 4};
        CharacterUtil::SortPartyList(charNos, {});
        EXPECT_EQ(charNos, (std::vector<int64_t>{4, 3, 2, 1, 0}));
    }

    TEST_F(PartyRules, BannedHeroesNeitherFightNorLead)
    {
        const Party party{.charNos = {1, 2, 3, 4}, .guardianNo = 9, .leaderNo = 4};
        // Hero 4 was made at 110012, a later stage than the others, and is the one who can lead.
        EXPECT_EQ(CharacterUtil::FindPartyLeader(party, true), 4);
        EXPECT_EQ(CharacterUtil::FindPartyLeader(party, true, {4}), 0) << "the others have no leader skill yet";
        const Party allowed = CharacterUtil::GetPartyFilteredByBannedChars(party, {2, 4});
        // Those who remain move up, so 3 takes the second place and zeros fill the end. The leader
        // 4 is banned and becomes 0; the guardian is not on the list and stays.
        EXPECT_EQ(allowed.charNos, (std::array<int64_t, 4>{1, 3, 0, 0}));
        EXPECT_EQ(allowed.guardianNo, 9);
        EXPECT_EQ(allowed.leaderNo, 0);
    }
}
