/*
 * Checks small rules behind the game's screens: how full a goal bar is, random picks, shop
 * renewal, which gear combines, and the texts and icons of options, promotions and rewards. The
 * checks call static functions and compare what comes back. The OfflineRules tests also need the
 * offline game around them, because they go through the player and item managers. Expected texts
 * come from Tr at run time, so they follow whatever language is loaded then.
 */
#include "Logic/Common/GameRules.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "Entity/ServerStatus.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "tests/Logic/OfflineGameTest.h"

#include <algorithm>
#include <set>

namespace {
    // Each goal takes a third of the bar, however many points lie between two goals. 20 points
    // pass the first goal (1/3) and cover 10 of the 20 points up to the second, half of another
    // third, which makes 0.5. Negative points stay at 0, and points past the last goal stay at 1.
    TEST(GoalsOnABar, TakeTheSameLengthEach)
    {
        const std::vector<int> goals{10, 30, 60};
        const std::pair<int, float> cases[] = {{-5, 0}, {0, 0}, {5, 1 / 6.f}, {10, 1 / 3.f}, {20, 0.5f}, {60, 1}, {900, 1}};
        for (const auto& [points, filled] : cases)
            EXPECT_FLOAT_EQ(UiUtil::CalAchieveSliderVal(goals, points), filled) << points;
    }

    TEST(RandomIndexes, AreAllDifferent)
    {
        // The first argument is how many to pick, the second how many there are. Asking for 9 out
        // of 4 must end with the four indexes that exist, neither repeating one nor searching for
        // a fifth for ever.
        const std::vector<int> some = UiUtil::GetRandomIndex(5, 8), all = UiUtil::GetRandomIndex(9, 4);
        // A set drops duplicates, so its size is 5 only if the picks differ.
        EXPECT_EQ(std::set(some.begin(), some.end()).size(), 5u);
        EXPECT_EQ(std::set(all.begin(), all.end()), (std::set{0, 1, 2, 3}));    // more than there are
    }

    class OfflineRules : public OfflineGameTest {};

    TEST_F(OfflineRules, TheGuildsShopRenewsAtTheNextHourOfItsList)
    {
        // The list lives in the shared server status, which GetRenewTime reads without being
        // handed it.
        IPlayerManager::Get().GetServerStatus().guildShopRenewTime = {4, 16, 20};
        const auto next = [](int hour) { return UiUtil::GetRenewTime(DateTime::Of(2018, 3, 9, hour)); };
        EXPECT_EQ(next(3), DateTime::Of(2018, 3, 9, 4));
        // The comparison is strict: at 16 o'clock sharp the answer is 20, so a countdown never
        // starts at zero.
        EXPECT_EQ(next(16), DateTime::Of(2018, 3, 9, 20));    // not the one that has just been
        // After the last hour of the list the search goes on with the first hour of the next date.
        EXPECT_EQ(next(21), DateTime::Of(2018, 3, 10, 4));
    }

    TEST_F(OfflineRules, OnlyEqualAndFullyEnhancedGearCombines)
    {
        const auto make = [](const ItemDef& def, int lv) {
            const auto item = IItemManager::Get().CreateItem(def, 0, true);
            item->lv = lv;
            return item;
        };
        const auto& gears = GearItemDB::Get().GetAllDefs();
        // The database holds pointers, so gear is an iterator to a pointer and needs two
        // dereferences to reach the definition.
        const auto gear =
            std::ranges::find_if(gears, [](const GearItemDef* def) { return def->HasGearItemFlag(GearItemFlags::IsCombinable); });
        ASSERT_NE(gear, gears.end());
        // Three separate items of one definition: two at the level that combining requires, and
        // one at level 0.
        const auto base = make(**gear, (*gear)->evoleRequireLv), same = make(**gear, (*gear)->evoleRequireLv),
                   raw = make(**gear, 0);
        EXPECT_TRUE(UiUtil::IsCombinableSubGear(*same, *base));
        // An item cannot be used up to improve itself, even though its level and definition fit.
        EXPECT_FALSE(UiUtil::IsCombinableSubGear(*base, *base));
        // Level 0 is enough only where the definition asks for level 0, so the expected answer is
        // taken from the data.
        EXPECT_EQ(UiUtil::IsCombinableSubGear(*raw, *base), (*gear)->evoleRequireLv == 0);
    }

    TEST(Names, OfOptionsDropTheSignAndShowPercent)
    {
        I18N::onLanguageChanged();    // another test may have read other texts
        // The value is in hundredths of a percent: -150 becomes 1.5, and the minus is dropped
        // because the text itself speaks of an increase.
        EXPECT_EQ(ItemOptTypeUtil::MakeDescString(ItemOptType::AtkPer, -150), Tr("공격력_{0}%_증가", 1.5f));
        EXPECT_EQ(ItemOptTypeUtil::MakeDescString(ItemOptType::Hp, 1200), Tr("생명력_{0}_증가", 1200));
        EXPECT_EQ(ItemOptTypeUtil::MakeDescString(ItemOptType::RedHole, 3), Tr("장비옵션_붉은색_보석_홈"));
        // An option without a sentence of its own gives an empty string, not an error.
        EXPECT_EQ(ItemOptTypeUtil::MakeDescString(ItemOptType::HPSteal, 300), "");
    }

    // Sums in ten-thousandths lose and gain digits; plain attack and attack in percent share a name.
    TEST(Names, OfOptionsStandBesideValuesWithTheirUnit)
    {
        EXPECT_EQ(ItemOptUiUtil::ToString(ItemOptType::DodgeRate, 300), "3%");
        EXPECT_EQ(ItemOptUiUtil::ToString(ItemOptType::DodgeRate, 450), "4.5%");
        // Unlike the description sentence, the bare value keeps its minus. Small amounts are not
        // rounded away: -5 is -0.05%.
        EXPECT_EQ(ItemOptUiUtil::ToString(ItemOptType::DodgeRate, -5), "-0.05%");
        EXPECT_EQ(ItemOptUiUtil::ToString(ItemOptType::AtkPower, 1200), "1,200");
        EXPECT_NE(ItemOptTypeS::GetNameAlone(ItemOptType::AtkPower), ItemOptTypeS::GetNameAlone(ItemOptType::AtkPer));
    }

    // The flag only decides whether blanks stand around the plus sign. Promotion 23 is a bare
    // phase name without a plus, and 24 is past the named ones and gives an empty string.
    TEST(Names, OfPromotionsHaveTheFormThatWasAskedFor)
    {
        const std::string phase = Tr("승급단계_2");
        EXPECT_EQ(HeroPromote::GetName(2, true), phase + "+1");
        EXPECT_EQ(HeroPromote::GetName(2, false), phase + " + 1");
        EXPECT_EQ(HeroPromote::GetName(23, false), Tr("승급단계_7"));
        EXPECT_EQ(HeroPromote::GetName(24, false), "");
    }

    TEST(Names, OfRewardsAndTheirPictures)
    {
        using enum RewardType;
        const struct {
            RewardType type;
            int id, grade;
            bool secondIcon;
            // These are strings and not literals, since the names are looked up by Tr when the
            // table is built.
            std::string name, icon;
        } cases[] = {
            {General, 3, 2, false, Tr("골드"), "RewardType/Item_RewardType_Gold_d"},
            {General, 3, 2, true, Tr("골드"), "RewardType/Item_RewardType_Gold"},
            {General, 2, 2, false, Tr("마일리지"), "RewardType/Item_RewardType_Mileage_b"},    // the same for every grade
            {General, 7, 0, false, "?7", "Item/Dummy"},
            {EntranceFee, 2, 0, false, "", "RewardType/Item_RewardType_EntranceFee2"},
            {GearExp, 9, 0, false, "?9", "Item/Dummy"},
        };
        for (const auto& [type, id, grade, secondIcon, name, icon] : cases) {
            EXPECT_EQ(GameViewUtil::GetRewardName(type, id), name);
            // The table leaves out the common folder. An unknown id still gets a dummy picture and
            // its number after a question mark, so a screen has something to show.
            EXPECT_EQ(GameViewUtil::GetRewardIconResPath(type, id, grade, secondIcon), "Images/Icon/" + icon);
        }
        // A price unit without a name throws, where a reward without one answers with a text.
        EXPECT_ANY_THROW(GameViewUtil::GetPriceUnitName(PriceUnitType::ArenaTicket));
    }
}
