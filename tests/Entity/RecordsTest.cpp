/*
 * Checks what the entity records make of a server's JSON and how they behave once read. The first
 * tests cover single records: absent against empty fields, second names for a value, a lower bound
 * and cloning. The others build one arena snapshot from text and follow the links between it, its
 * heroes and their gear, including what still works after the caller has let go of it.
 */
#include "DB/CostumeItemDB.h"
#include "Engine/Base/Json.h"
#include "Entity/GuildwarChange.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"

#include <gtest/gtest.h>

namespace {
    TEST(Records, AChangeTellsAbsentFromEmpty)
    {
        const auto result =
            FromJson<DefaultResult>(R"({"warning": 128, "changed": {"addItems": [], "gold": {"delta": -300, "now": 1200},
            "characters": [{"charNo": 3, "skillLv": [{"idx": 1, "now": 4}]}], "someday": {"new": [1]},
            "guild": {"id": {"now": 0}, "trainingCenterRegResult": {"slotNum": 2, "changed": {"lv": {"now": 1}}}}}})");
        const UnifiedChanged& changed = *result.changed;
        ASSERT_TRUE(changed.addItems);
        // An empty list in the text gives a set field with nothing in it, while a key that is not
        // in the text leaves the field unset. Callers have to test the field before they look
        // inside.
        EXPECT_TRUE(changed.addItems->empty());
        EXPECT_FALSE(changed.removeItemNos);
        EXPECT_FALSE(changed.cash);
        EXPECT_EQ(changed.gold->now, 1200);
        EXPECT_EQ(changed.characters->front().skillLv.front().now, 4);
        EXPECT_EQ(changed.guild->trainingCenterRegResult->changed->lv->now, 1);
        EXPECT_FALSE(changed.guild->nobility);
    }

    TEST(Records, ASecondNameIsTheSameValue)
    {
        // Both keys fill the same field; the later one in the text wins, hence 70 and not 50.
        EXPECT_EQ(FromJson<PlayerStatus>(R"({"ruby": 50, "cash": 70})").ruby, 70);
        EXPECT_EQ(FromJson<Item>(R"({"subOptVals": [4, 5]})").optVals, (std::vector{4, 5}));
        const std::string text = ToJson(Item{});
        // Writing gives a value under its old and its new name. The search includes the quotes and
        // the colon, so "mainOptVal0" cannot pass for "mainOptVal".
        for (const char* key : {"mainOptVal", "mainOptVal0", "optTypes", "subOptTypes"})
            EXPECT_NE(text.find('"' + std::string(key) + "\":"), std::string::npos) << key;
    }

    TEST(Records, HitPointsOfASpotAreNeverBelowZero) { EXPECT_EQ(FromJson<GuildwarSpotHpChange>(R"({"newHp": -5})").newHp, 0); }

    TEST(Items, AClonedItemIsOnItsOwn)
    {
        const auto player = std::make_shared<ArenaBattlePlayer>();
        Item item;
        item.itemId = 110001;
        item.mainOptVal0 = 120;
        item.lv = 5;
        item.jewelIds = {7, 0, 0};
        item.battlePlayer = player;
        EXPECT_GT(item.mainOptValWithLv(), 120);

        const auto clone = item.clone();
        EXPECT_EQ(ToJson(*clone), ToJson(item));
        // The clone belongs to the same player as its source; only its own values are separate.
        EXPECT_EQ(clone->battlePlayer.lock(), player);
        clone->jewelIds[0] = 0;
        clone->itemId = 210001;
        EXPECT_EQ(item.jewelIds[0], 7);
        // The changed itemId must lead the clone to another definition, not to one taken over from
        // its source.
        EXPECT_NE(clone->itemDefCache(), item.itemDefCache());
    }

    // Two heroes with a gap between them; the second has a leader skill and a costume.
    std::shared_ptr<ArenaBattlePlayer> MakeSnapshot()
    {
        // Hero 1 sits at index 0, nothing at 1 and hero 2 at 2. The last equipItems entry, 30, is
        // the itemNo of the costume. The synergy of hero 1 is split over two entries on purpose.
        return FromJson<std::shared_ptr<ArenaBattlePlayer>>(R"({"leaderIdx": 0,
            "characters": [{"charNo": 1, "charId": 120010}, null,
                           {"charNo": 2, "charId": 110012, "equipItems": [0, 0, 0, 0, 0, 0, 0, 30]}],
            "colleagues": [{"charNo": 9}],
            "gears": [{"itemNo": 10}], "jewels": [{"itemNo": 20}], "costumes": [{"itemNo": 30, "itemId": 900001}],
            "charSynergy": [{"charNo": 1, "val": [{"optType": 1, "optVal": 5}]}, {"charNo": 2, "val": [{"optType": 9}]},
                            {"charNo": 1, "val": [{"optType": 2, "optVal": 6}, {"optType": 3, "optVal": 7}]}]})");
    }

    TEST(ArenaBattlePlayer, ItsHeroesFindEverythingInIt)
    {
        const auto player = MakeSnapshot();
        const auto heroes = player->GetCharacters();
        EXPECT_EQ(heroes[0]->battlePlayer.lock(), player);
        // Both entries for charNo 1 are joined in the order of the text, and the entry of hero 2
        // between them is left out.
        EXPECT_EQ(heroes[0]->synergyBuffs(), (std::vector<ItemOptTypeAndVal>{{1, 5}, {2, 6}, {3, 7}}));
        EXPECT_EQ(heroes[0]->synergyPower(), 0);
        EXPECT_EQ(player->FindColleague(9)->battlePlayer.lock(), player);
        EXPECT_EQ(player->GetItem(20)->battlePlayer.lock(), player);
        EXPECT_EQ(player->FindCostumeItemDef(0), nullptr);
        // Index 0 is a hero without a costume and index 1 is the gap; both give null instead of
        // failing.
        EXPECT_EQ(player->FindCostumeItemDef(1), nullptr);
        EXPECT_EQ(player->FindCostumeItemDef(2)->baseCharId, 110010);
        EXPECT_THROW(player->GetItem(21), std::runtime_error);
        // Without the gears list even jewel 20 is no longer found, though the jewels are still
        // there.
        player->gears.reset();
        EXPECT_THROW(player->GetItem(20), std::runtime_error);
        for (int outside : {-1, 3})
            EXPECT_EQ(player->GetCharacter(outside), nullptr);
    }

    TEST(ArenaBattlePlayer, AHeroKeepsItsSnapshotAndItsGearWhereverItGoes)
    {
        auto player = MakeSnapshot();
        const auto hero = player->GetCharacters()[2];
        player.reset();    // the reply is gone
        // The test's own pointer is gone, so the hero alone must keep the snapshot alive.
        ASSERT_TRUE(hero->battlePlayer.lock());

        const auto other = std::make_shared<ArenaBattlePlayer>();
        other->AddCharacter(hero);
        EXPECT_EQ(30, other->GetCharacters()[0]->battlePlayer.lock()->GetItem(30)->itemNo);
        // In its new party the hero stands at index 0, and its costume must still be found from
        // there.
        EXPECT_EQ(other->FindCostumeItemDef(0)->baseCharId, 110010);
    }

    TEST(ArenaBattlePlayer, TheLeaderIsWhoeverHasALeaderSkill)
    {
        const auto player = MakeSnapshot();
        // The answer comes from the heroes, not from the leaderIdx of 0 in the text: the hero with
        // charId 110012 is at index 2. With no heroes it is -1.
        EXPECT_EQ(player->fixedLeaderIdx(), 2);
        EXPECT_EQ(ArenaBattlePlayer().fixedLeaderIdx(), -1);

        ArenaEnemy enemy;
        enemy.party = {{120010}, {110012}, {110013}};
        EXPECT_EQ(enemy.fixedLeaderIdx(), 1);
    }
}
