/*
 * Checks the game's tables against each other: the ids, models and texts that rows name must
 * exist, and so must the ids that are written in the code. Most tests walk through all rows of a
 * database and name the offending row when they fail. Two others test the build's own checks, one
 * by putting wrong rows in place of real tables and the other by tracing complaints back to the
 * line of their row.
 */
#include "DB/AchievementDB.h"
#include "DB/CharacterDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/GearItemDB.h"
#include "DB/GuardianDB.h"
#include "DB/GuideListDB.h"
#include "DB/I18N.h"
#include "DB/InitialHeroDB.h"
#include "DB/ItemDB.h"
#include "DB/NpcDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/RowPlace.h"
#include "DB/ShopDB.h"
#include "DB/ShortcutDB.h"
#include "DB/SkillDB.h"
#include "Engine/Data/Assets.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "tests/DB/TableFiles.h"
#include "tools/pack/TableChecks.h"
#include "tools/pack/TableList.h"

#include <gtest/gtest.h>

// What the rows of our content say about each other.
namespace {
    // 0 and -1 mean none.
    template<class DB> void ExpectIn(const std::vector<int>& ids, int owner)
    {
        for (int id : ids)
            EXPECT_TRUE(id <= 0 || DB::Inst().FindDef(id)) << owner << " names " << id << ", which is not in " << TypeName<DB>();
    }

    template<class DB> void ExpectModels()
    {
        // Heroes, NPCs and guardians can all be read as CharacterDef, so one check serves the
        // three databases. A row without a model is allowed.
        for (const CharacterDef* actor : DB::Inst().GetAllDefs())
            EXPECT_TRUE(actor->model.empty() || assets::Exists("Models/Character/" + actor->model)) << actor->model;
    }

    TEST(Content, EverybodyHasTheirSkillsAndModel)
    {
        ExpectModels<CharacterDB>();
        ExpectModels<NpcDB>();
        ExpectModels<GuardianDB>();
        for (const CharacterDef* hero : CharacterDB::Get().GetAllDefs()) {
            EXPECT_FALSE(hero->attackIds.empty()) << hero->id;
            for (const LeaderSkillProperty& skill : hero->leaderSkills())
                ExpectIn<SkillDB>({skill.id}, hero->id);
            // The id after a hero's own must be able to lead as well: if 110010 has leader skills
            // at a rarity below 5, 110011 needs some, too. From rarity 5 on, no next id is
            // expected.
            if (hero->charType == CharacterType::PC && hero->rarity < 5 && !hero->leaderSkills().empty())
                EXPECT_FALSE(CharacterDB::Get().GetDef(hero->id + 1).leaderSkills().empty())
                    << hero->id + 1 << " can't lead any more";
            for (int companion : hero->colleagueCandies)
                EXPECT_GE(CharacterDB::Get().GetDef(companion).colleagueSkills.size(), 2u) << companion << " lends nothing";
        }
    }

    TEST(Content, SkillsFindTheirLooks)
    {
        for (const SkillDef* skill : SkillDB::Get().GetAllDefs()) {
            EXPECT_TRUE(skill->skillVisualName.empty() || SkillDB::Get().GetSkillVisualDef(*skill).version == 100) << skill->id;
            // The two lists belong together entry by entry, so they must be equally long.
            EXPECT_EQ(skill->addSkill.size(), skill->addSkillPer.size()) << skill->id;
        }
    }

    TEST(Content, WhoComesAtTheStartBringsGear)
    {
        for (const InitialHeroDef* hero : InitialHeroDB::Get().GetAllDefs())
            ExpectIn<GearItemDB>(hero->items, hero->charId);
    }

    TEST(Content, TheBuildNamesWhatLeadsNowhereOrMakesNoSense)
    {
        TableFiles files;
        // The real tables are copied first, so that the rows put in below are the only wrong ones.
        // A table that has no file for a language is skipped.
        for (const TableInfo& table : AllTables())
            for (const LangType language : {LangType::INVALID, LangType::ENG})
                if (const std::string path = GetDbPath(table.id, language) + ".bin"; const auto bytes = assets::LoadBytes(path))
                    files[path] = *bytes;
        // Guide 1 names shortcut 1, which exists, and guide 2 names 999, which does not. Exactly
        // one complaint must come out.
        std::vector<GuideListDef> guides(2);
        for (int i : {0, 1}) {
            guides[size_t(i)].id = i + 1;
            guides[size_t(i)].shortCut = i == 0 ? 1 : 999;
        }
        files.Put(DbId::GuideListDB, guides);
        EXPECT_EQ(
            FindDeadReferences(), std::vector<std::string>{"GuideListDB 2: shortCut names 999, which is not in ShortcutDB"});

        const auto sell = [](int id, std::string price, std::string goods) {
            ShopDef product{.id = id};
            product.priceRewardsJson = std::move(price);
            product.rewardsJson = std::move(goods);
            return product;
        };
        // The text for gold is left open after "quantity", so that each product adds its own
        // number and the closing brackets.
        const std::string gold = R"([{"type":0,"sheetId":3,"quantity":)", money = R"([{"type":0,"sheetId":0,"quantity":-1}])";
        // Product 1 costs 10 gold and gives 9, which is fine. Product 2 gives 11 for 10, so buying
        // it would earn gold. Product 3 is sold for money, but has no codes to sell it by.
        files.Put<ShopDef>(DbId::ShopDB,
            {sell(1, gold + "-10}]", gold + "9}]"), sell(2, gold + "-10}]", gold + "11}]"), sell(3, money, gold + "11}]")});
        // The check before may have read the shop already, so the databases must be read anew to
        // see these products.
        DBList::ReloadAll();
        EXPECT_EQ(FindBadBargains(),
            (std::vector<std::string>{
                "ShopDB 2: costs 10 gold and sells for 11", "ShopDB 3: costs money, but lacks codeGO or codeAP"}));
    }

    TEST(Content, AComplaintNamesTheFileAndLineOfItsRow)
    {
        EXPECT_EQ(WithPlaceOfRow("AchievementDB 100100: no"), "content/tables/AchievementDB.tsv:2: AchievementDB 100100: no");
        // An id that is not in the table leaves the complaint as it was.
        EXPECT_EQ(WithPlaceOfRow("AchievementDB 1: no"), "AchievementDB 1: no");
        // Texts are found by their key instead of a number, and the place may be in one of several
        // files for the same table.
        const std::string ofText = WithPlaceOfRow("SkillLocalDB SKILL_NAME_11101: no");
        EXPECT_TRUE(ofText.starts_with("content/texts/SkillLocalDB.second.tsv:2: ")) << ofText;
    }

    TEST(Content, GuardiansAreDescribed)
    {
        I18N::ChangeLanguage(LangType::KOR);
        // A text that is not found shows as its key, so a description that begins with CHAR_DESC_
        // means that the text is missing.
        for (const GuardianDef* guardian : GuardianDB::Get().GetAllDefs())
            EXPECT_FALSE(guardian->Desc().starts_with("CHAR_DESC_")) << "content/texts lacks " << guardian->Desc();
    }

    // The code names these itself, most of them in the answers of a game without a server.
    TEST(Content, WhatTheCodeNamesIsThere)
    {
        // The owner is 0 here and below, because the code names these ids and no row does.
        ExpectIn<CharacterDB>(
            {110011, 120015, 120025, 130025, 140015, 210011, 210015, 220011, 230010, 230021, 240010, 240011, 5022010}, 0);
        ExpectIn<CharacterDB>(
            {110010, 120010, 120020, 130010, 130020, 130030, 130040, 130050, 130060, 130070, 130080, 140010, 210010, 220010,
                220020, 220030, 220040, 220050, 220060, 230010, 230020, 230030, 230040, 240010, 310010},
            0);    // for rent
        ExpectIn<SkillDB>({2210100}, 0);
        ExpectIn<DailyMissionDB>({201000, 201010, 201020, 202010, 202020, 203000, 203010, 204040, 204050, 204060, 204070, 298001,
                                     298002, 299801, 299802, 299803, 299804, 299805, 299901, 299902, 299903},
            0);
        ExpectIn<AchievementDB>(
            {100100, 100200, 100300, 100400, 100500, 100600, 100700, 100800, 100900, 199000, 199001, 199002}, 0);
        ExpectIn<GuideListDB>({100001, 100002, 100003, 100004, 100005, 100006}, 0);
        ExpectIn<ItemDB>({110001, 110002, 110005, 110006, 210001, 210002, 220001, 511001, 523001, 524001, 533001, 600006, 600008,
                             600010, 600014, 600015, 600050, 610000, 700001, 700002, 700003, 700004, 700005, 700006},
            0);
        ExpectIn<ItemDB>({304000, 304001, 305000, 305001, 306000, 306001, 307000, 307001}, 0);    // prices of summons
        for (int productId : {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1020, 1035})
            EXPECT_TRUE(ShopDB::Get().FindDef(productId)) << productId;
    }

    // A price is taken by adding it.
    TEST(Content, NothingInTheShopsPaysThePlayer)
    {
        for (const ShopDef* product : ShopDB::Get().GetAllDefs())
            for (const Reward& price : product->priceRewards())
                EXPECT_LE(price.quantity, 0) << product->id;
    }
}
