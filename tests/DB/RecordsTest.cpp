/*
 * Checks the values that tables derive from their records: level sums, limited indices, fallbacks
 * for unknown ids, and views that join several tables. A test fills a few records by hand, packs
 * them into TableFiles and asks the real table classes for the results. Files have to be in place
 * before the first Get of a table, since that call reads them. Several tests also compare
 * addresses, because callers keep references to what a table hands out.
 */
#include "DB/BuildingDB.h"
#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/GuardianDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "DB/NpcDB.h"
#include "DB/PlayerLevelDB.h"
#include "DB/ShopDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StageDB.h"
#include "DB/StockItemDB.h"
#include "DB/UpgradeStatDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "tests/DB/TableFiles.h"

#include <gtest/gtest.h>

// What records and tables work out beyond the bytes of their files.
namespace {
    class RecordsTest : public testing::Test {
    protected:
        TableFiles _files;
    };

    TEST_F(RecordsTest, ExperienceClimbsAndUndoesLevels)
    {
        // Levels count from 0 while the ids count from 1: level 0 needs 100 to climb, level 1
        // needs 200, level 2 needs 300, and level 3 is the last.
        _files.Put<PlayerLevelDef>(DbId::PlayerLevelDB, {{1, 100}, {2, 200}, {3, 300}, {4, 0}});
        PlayerLevelDB& levels = PlayerLevelDB::Get();
        EXPECT_EQ(levels.CalcNewLvAndExp(0, 90, 9), (LvAndExp{0, 99}));
        EXPECT_EQ(levels.CalcNewLvAndExp(1, 0, 200), (LvAndExp{2, 0}));
        // 50 + 400 = 450; less 100 for level 0 and 200 for level 1, that leaves 150 at level 2.
        EXPECT_EQ(levels.CalcNewLvAndExp(0, 50, 400), (LvAndExp{2, 150}));
        // At the last level further experience is dropped.
        EXPECT_EQ(levels.CalcNewLvAndExp(3, 0, 50), (LvAndExp{3, 0}));
        // 101 is more than level 0 can hold, so the starting state itself is refused.
        EXPECT_ANY_THROW(levels.CalcNewLvAndExp(0, 101, 1));

        // The way back: taking 51 from 50 at level 2 leaves -1, which borrows the 200 of level 1
        // and ends at 199.
        EXPECT_EQ(levels.CalcLvAndExpBeforeReward(2, 50, 50), (LvAndExp{2, 0}));
        EXPECT_EQ(levels.CalcLvAndExpBeforeReward(2, 50, 51), (LvAndExp{1, 199}));
        EXPECT_EQ(levels.CalcLvAndExpBeforeReward(2, 150, 400), (LvAndExp{0, 50}));

        // The final level's own need counts too: 300 - 100 = 200. A final level past the table
        // stops at its end: 600 - 40 = 560.
        EXPECT_EQ(levels.CalcTotalExpRemainsToFinalLevel(2, 100, 2), 200);
        EXPECT_EQ(levels.CalcTotalExpRemainsToFinalLevel(0, 40, 9), 560);
        EXPECT_EQ(levels.CalcTotalExpRemainsToFinalLevel(3, 0, 2), 0);
    }

    // CharacterDB also answers for ids that live in NpcDB and GuardianDB, handing out the guardian
    // table's own record rather than a copy.
    TEST_F(RecordsTest, OneTableFindsEveryCharacter)
    {
        CharacterDef hero{110012, "", ""}, npc{5022010, "", ""};
        hero.radius = 0.5f;
        hero.scale = 2;
        hero.leaderSkillsJson = R"([{"id": 7, "job": [1]}])";
        npc.colleagueSkills = {1};
        GuardianDef guardian;
        guardian.id = 610010;
        _files.Put<CharacterDef>(DbId::CharacterDB, {hero});
        _files.Put<CharacterDef>(DbId::NpcDB, {npc});
        _files.Put<GuardianDef>(DbId::GuardianDB, {guardian});

        CharacterDB& characters = CharacterDB::Get();
        // The radius comes back scaled: 0.5 * 2 = 1.
        EXPECT_EQ(characters.GetDef(110012).radius, 1);
        EXPECT_EQ(characters.GetDef(110012).leaderSkills().at(0).id, 7);
        EXPECT_FALSE(characters.GetDef(110012).leaderSkills()[0].range);
        EXPECT_EQ(characters.FindDef(610010), GuardianDB::Get().FindDef(610010));
        EXPECT_EQ(characters.FindDef(1), nullptr);
        // FindDef reports an unknown id with null, but GetDef falls back to character 5022010,
        // which therefore has to be in the files.
        EXPECT_EQ(characters.GetDef(1).id, 5022010);
        EXPECT_TRUE(characters.GetDef(1).colleagueSkills.empty());
        EXPECT_EQ(CharacterDB::CharIdToMinRarityCharId(110015), 110012);
    }

    TEST_F(RecordsTest, SkillsStayWithinTheirImpacts)
    {
        SkillDef late, none;
        // Index 3 is past the two impact times and is pulled back to the last one, 1. Without
        // impact times the index becomes -1.
        late.id = 1;
        late.impactTimes = {0.1f, 0.2f};
        late.seImpactIdx = 3;
        none.id = 2210100;
        _files.Put<SkillDef>(DbId::SkillDB, {late, none});
        SkillDB& skills = SkillDB::Get();
        EXPECT_EQ(skills.GetDef(1).seImpactIdx, 1);
        // Unknown skill ids fall back to skill 2210100.
        EXPECT_EQ(skills.GetDef(7).id, 2210100);
        EXPECT_EQ(skills.GetDef(7).seImpactIdx, -1);
        EXPECT_FALSE(skills.GetDef(1).HasDungeonCondition());

        SkillVisualDef cannon;
        cannon.castImpactTimes = {0.5f, 0.6f};
        cannon.castImpactTime = 0.1f;
        cannon.seImpactIdx = 9;
        cannon.projectileSfxes.emplace_back().projType = ProjectileType::Cannon;
        SkillDef temporary = skills.RegTempSkill(100000000, cannon, 4, false);
        // The single castImpactTime replaces the first entry of the list, in the skill only: the
        // registered look keeps 0.5 and 0.6.
        EXPECT_EQ(temporary.impactTimes, (std::vector{0.1f, 0.6f}));
        EXPECT_EQ(temporary.seImpactIdx, 1);
        EXPECT_EQ(temporary.areaValue, 10);
        EXPECT_EQ(temporary.areaFilter, -1);
        const SkillVisualDef& look = skills.GetSkillVisualDef(temporary);
        EXPECT_EQ(look.castImpactTimes, cannon.castImpactTimes);
        // Registering the same id again must neither free nor overwrite the look that the
        // reference above still points to.
        skills.RegTempSkill(100000000, {}, 4, false);
        EXPECT_EQ(look.castImpactTimes, cannon.castImpactTimes);    // somebody may still show it
        // A temporary skill takes no custom level.
        temporary.SetCustomSkillLv(5);
        EXPECT_EQ(temporary.customSkillLv(), 0);
    }

    TEST_F(RecordsTest, CostumesMayChangeTheLookOfSkills)
    {
        SkillDef skill;
        skill.id = 1;
        skill.skillVisualName = "Skills/Slash";
        _files.Put<SkillDef>(DbId::SkillDB, {skill});
        // The path is a fixed folder, the skill's visual name and then the costume's suffix.
        _files["Models/Character/Skills/Slash"] = R"({"SkillVisualData": {"coolTime": 1}})";
        _files["Models/Character/Skills/Slash_Winter"] = R"({"SkillVisualData": {"coolTime": 2}})";
        CostumeItemDef winter, summer;
        winter.varResSuffix = "_Winter";
        summer.varResSuffix = "_Summer";

        SkillDB& skills = SkillDB::Get();
        const SkillDef& def = skills.GetDef(1);
        EXPECT_EQ(skills.GetSkillVisualDef(def).coolTime, 1);
        EXPECT_EQ(skills.GetSkillVisualDef(def, &winter).coolTime, 2);
        // There is no file for _Summer, so the plain look serves.
        EXPECT_EQ(skills.GetSkillVisualDef(def, &summer).coolTime, 1);
        // The same address twice: a look is read once and then kept.
        EXPECT_EQ(&skills.GetSkillVisualDef(def), &skills.GetSkillVisualDef(def));

        _files["Models/Character/Skills/Still"] = R"({"SkillVisualData": {"castFlow": 0}})";
        skill.skillVisualName = "Skills/Still";
        skill.userData.emplace();
        EXPECT_EQ(skills.GetSkillVisualDef(skill).castFlow, CastFlowType::C);
    }

    TEST_F(RecordsTest, ItemsOfEveryKindLookTheSame)
    {
        JewelItemDef jewel;
        jewel.id = 210001;
        jewel.level = 3;
        jewel.optType0 = ItemOptType(5);
        _files.Put<JewelItemDef>(DbId::JewelItemDB, {jewel});
        // A table without records still needs its file, since loading a missing one throws.
        _files.Put<CostumeItemDef>(DbId::CostumeItemDB, {});
        ItemDB& items = ItemDB::Get();
        // ItemDB translates the jewel into a common ItemDef, with optType0 as mainOptType, and
        // keeps that view for later calls.
        const ItemDef& view = items.GetDef(210001);
        EXPECT_EQ(view.type, ItemType::Jewel);
        EXPECT_EQ(view.level, 3);
        EXPECT_EQ(view.mainOptType, ItemOptType(5));
        EXPECT_EQ(&items.GetDef(210001), &view);
        // An unknown id gives a placeholder item instead of an exception.
        EXPECT_EQ(items.GetDef(210009).Name(), "(null)");
        EXPECT_EQ(ItemDB::GetLocalizedItemDesc(900001), "");

        ItemDef gear;
        gear.hole1Type = ItemOptType::RedHole;
        gear.hole2Type = ItemOptType::CriticalRateDec;
        // Only the first option is a kind of hole, so the second does not count.
        EXPECT_EQ(JewelItemDB::GetHoleCount(gear), 1);
    }

    TEST_F(RecordsTest, StagesTellWhatTheyDropAndCost)
    {
        StageDef stage;
        stage.id = 70305;
        stage.type = StageType::Weekly;
        stage.rewItemID = {11, 12};
        stage._feeKind = 2;
        stage.reqPower = 131;
        _files.Put<StageDef>(DbId::StageDB, {stage});
        const StageDef& def = StageDB::Get().GetDef(70305);
        // The table turns the stages' reward lists round, from item to stages; an item that no
        // stage drops gives null.
        EXPECT_EQ(*StageDB::Get().FindDropStagesForItem(12), std::vector{70305});
        EXPECT_EQ(StageDB::Get().FindDropStagesForItem(13), nullptr);
        EXPECT_EQ(def.feeKind(), 10000);
        // Caution ends between 100 and 101 although the stage asks for 131, so this is no plain
        // comparison with reqPower.
        EXPECT_TRUE(StageHelper::CheckCaution(def, 100));
        EXPECT_FALSE(StageHelper::CheckCaution(def, 101));
    }

    TEST_F(RecordsTest, AFreeProductLeadsToThePaidOne)
    {
        const auto makeStock = [](int id, StockItemUseType useType) {
            StockItemDef stock;
            stock.id = id;
            stock.useType = useType;
            return stock;
        };
        // Doubled braces come out of Format as single ones: price 5 gives [{"quantity": 5}].
        const auto makeProduct = [](int id, int sortKey, int price, int stockId) {
            ShopDef product;
            product.id = id;
            product.sortKey = sortKey;
            product.priceRewardsJson = Format(R"([{{"quantity": {0}}}])", price);
            product.rewardsJson = Format(R"([{{"sheetId": {0}}}])", stockId);
            return product;
        };
        _files.Put<StockItemDef>(DbId::StockItemDB,
            {makeStock(1, StockItemUseType::Gacha), makeStock(2, StockItemUseType::Gold), makeStock(3, StockItemUseType::Gacha)});
        _files.Put<ShopDef>(DbId::ShopDB, {makeProduct(10, 3, 0, 1), makeProduct(20, 2, 5, 2), makeProduct(30, 1, 5, 3)});
        ShopDB& shop = ShopDB::Get();
        // Product 10 costs 0 and holds a Gacha stock, so it leads to 30, the paid product with the
        // same use type. Product 20 is paid already and leads to itself.
        EXPECT_EQ(shop.FindPayStockFromFreeStock(10).id, 30);
        EXPECT_EQ(shop.FindPayStockFromFreeStock(20).id, 20);
        EXPECT_EQ(shop.GetAllFreeStocks().size(), 1u);
        // 30 comes first because its sortKey of 1 is the lowest.
        EXPECT_EQ(shop.GetAllShopDefsForProductType(ShopProductType::Summon).at(0)->id, 30);
    }

    TEST_F(RecordsTest, SmallRulesOfSmallTables)
    {
        DailyMissionDef mission;
        mission.beginCron = "0 9";
        mission.endCron = "59 23";
        // Called by hand because this record does not come out of a file; it turns the cron texts
        // into times of day.
        mission.OnFieldsRead();
        EXPECT_EQ(mission.beginTimeOfDay(), 32'400'000);
        // The end includes its last minute: 23:59 becomes 24 * 3,600,000. The beginning, 9:00, is
        // 9 * 3,600,000.
        EXPECT_EQ(mission.endTimeOfDay(), 86'400'000);
        mission.endCron = "noon";
        EXPECT_ANY_THROW(mission.OnFieldsRead());

        GWarTechEffect effect;
        effect.attackBattle = 1;
        effect.detection = 2;
        // Of the two effects, the one with more points is the main one.
        EXPECT_EQ(effect.mainEffectType(), GwarTechEffectType::detection);
        EXPECT_EQ(effect.mainEffectPnt(), 2);

        GuildwarSpotDef spot;
        spot.id = 300;
        spot.mobIds = {1};
        _files.Put<GuildwarSpotDef>(DbId::GuildwarSpotDB, {spot});
        EXPECT_TRUE(GuildwarSpotDB::Get().GetDef(GwarSpotCategory::ResourceSpot, -1).mobIds.empty());

        UpgradeStatDef upgrade;
        upgrade.id = 11001;
        upgrade.hpArray[0] = 5;
        upgrade.hpArray[22] = 50;
        _files.Put<UpgradeStatDef>(DbId::UpgradeStatDB, {upgrade});
        // The hero's id without its last digit, 11001, finds the record. Step 0 adds nothing, step
        // 1 reads entry 0, and step 30 stops at entry 22.
        EXPECT_EQ(UpgradeStatDB::GetHp(110013, 0), 0);
        EXPECT_EQ(UpgradeStatDB::GetHp(110013, 1), 5);
        EXPECT_EQ(UpgradeStatDB::GetHp(110013, 30), 50);
    }
}
