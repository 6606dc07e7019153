/*
 * Plays with heroes, gear, parties and mail where the game answers its own commands instead of a
 * server. A command has done its work by the time the sending call returns, so the tests look at
 * the result on the next line without waiting. The fixture gives the player level and gold enough
 * to grow, and the helpers reach the managers through their ports. Several tests also restart the
 * game or start a battle, to see that the changes last and reach the fight.
 */
#include "DB/CharacterDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Base/Json.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/BattleSetup.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/GrowthBatch.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/EquipCommands.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/MailCommands.h"
#include "Protocol/PartyCommands.h"
#include "tests/Logic/Battle/DemoBattle.h"
#include "tests/Logic/OfflineGameTest.h"

namespace {
    // The player has come some way already.
    class OfflineHeroes : public OfflineGameTest {
    protected:
        OfflineHeroes()
        {
            Player().lv = 30;
            Player().gold = 1'000'000;
        }

        static std::shared_ptr<Character> Hero(int charId)
        {
            // Ignores the rarity, so the base id still finds the hero after an evolution has
            // changed his charId.
            return ICharacterManager::Get().FindCharacterRegardlessRarity(charId);
        }
        static int Gold() { return Player().gold; }
        // Needs a stack that the player holds, because the result is used directly. Count also
        // works when nothing is left and then gives 0.
        static int64_t ItemNo(int itemId) { return IItemManager::Get().FindStackItem(itemId)->itemNo; }
        static int Count(int itemId) { return IItemManager::Get().GetStackItemQuantity(itemId); }

        static std::string HeroesAndItems()
        {
            GameStatusData game = GameStatusData::collect();
            // The player and the guild are left out of the comparison, so that it covers the
            // remaining state as one text.
            game.player = nullptr;
            game.guild = nullptr;
            return ToJson(game);
        }

        static constexpr int bram = 110010, book = 600101, bramsStone = 511001, token = 310005;
    };

    TEST_F(OfflineHeroes, GrowWithWhatThePlayerHas)
    {
        const auto hero = Hero(bram);
        int power = CharacterUtil::GetTotalPower(*hero);
        // Remembers the power after every check, so each kind of growth is measured against the
        // step before it and not against the start.
        const auto expectStronger = [&] {
            const int now = CharacterUtil::GetTotalPower(*hero);
            EXPECT_GT(now, power);
            power = now;
        };

        EXPECT_TRUE(CharacterUtil::CanLevelUp(*hero));
        const int books = Count(book);
        NetSend(NetStockItemUse({{.itemNo = ItemNo(book), .targetId = hero->charNo, .stack = 10}}));
        EXPECT_GT(hero->lv, 0);
        EXPECT_EQ(Count(book), books - 10);
        expectStronger();

        const int stones = Count(bramsStone);
        // Has to be read before the evolution, since the cached definition then moves on to the
        // next stage with a price of its own.
        const int needed = CharacterUtil::GetSoulStoneCountForEvolution(*hero->charDefCache());
        ASSERT_TRUE(CharacterUtil::IsEvolvable(*hero));
        ICharacterManager::Get().SendEvolution(hero->charNo);
        EXPECT_EQ(hero->charId, bram + 1);
        EXPECT_EQ(hero->charDefCache()->rarity, 1);
        // The evolution changes the hero in place; it does not put a new object into his stead.
        EXPECT_EQ(Hero(bram), hero);
        EXPECT_EQ(Count(bramsStone), stones - needed);
        expectStronger();

        const int gold = Gold();
        std::vector<bool> ends;
        ICharacterManager::Get().SendSkillLevelUp(
            hero->charNo, {{.idx = 0, .cnt = 1}, {.idx = 1, .cnt = 2}}, {}, [&](bool isOk) { ends.push_back(isOk); });
        EXPECT_EQ(ends, std::vector{true});
        EXPECT_EQ(hero->skillLvs[0], 1);
        EXPECT_EQ(hero->skillLvs[1], 2);
        const std::vector<int>& prices = MiscDB::Get().skillupGolds();
        // The price depends on the level that the skill has reached. Skill 0 takes one step for
        // prices[0]; skill 1 takes two, for prices[0] and prices[1].
        EXPECT_EQ(Gold(), gold - prices[0] - prices[0] - prices[1]);
        expectStronger();

        const int tokens = Count(token);
        ASSERT_TRUE(CharacterUtil::IsPromotable(*hero));
        ICharacterManager::Get().SendPromotion(hero->charNo);
        EXPECT_EQ(hero->grade, 1);
        EXPECT_LT(Count(token), tokens);
        expectStronger();
    }

    TEST_F(OfflineHeroes, WearAnItemOnlyOnce)
    {
        const auto hero = Hero(bram);
        const int slot = int(ItemWearType::Weapon);
        const int64_t sword = hero->equipItems[slot];
        ASSERT_NE(sword, 0);
        const int power = CharacterUtil::GetTotalPower(*hero);
        const auto item = IItemManager::Get().GetItem(sword);

        // Taking the sword off has to clear both sides: the hero's slot and the mark on the item.
        NetSend(NetEquipDetach(hero->charNo, {{.idx = slot}}));
        EXPECT_EQ(hero->equipItems[slot], 0);
        EXPECT_EQ(item->flags, 0);
        EXPECT_LT(CharacterUtil::GetTotalPower(*hero), power);
        EXPECT_TRUE(CharacterUtil::WearEquipments(*hero));

        for (int i = 0; i < 2; i++) {    // the second time it replaces itself
            // In the second round the item that leaves and the item that comes are the same. If
            // the mark of the old one were cleared last, the sword would be worn but no longer
            // marked.
            NetSend(NetEquipAttach(hero->charNo, {{.idx = slot, .itemNo = sword}}, true));
            EXPECT_EQ(hero->equipItems[slot], sword);
            EXPECT_EQ(item->flags, CompositionFlagType::EQUIPED);
        }
        // The power returns to exactly its old value, so the sword counts once even after it was
        // put on twice.
        EXPECT_EQ(CharacterUtil::GetTotalPower(*hero), power);
        EXPECT_EQ(ICharacterManager::Get().GetCharacterEquipItem(sword), hero);
    }

    TEST_F(OfflineHeroes, BeginWithGearThatHasItsOptions)
    {
        for (const auto& gear : IItemManager::Get().GetItems(ItemType::Gear)) {
            const ItemDef& def = ItemDB::Get().GetDef(gear->itemId);
            // The list of options may contain zeros for places without one, so those that are set
            // are counted instead of taking its size.
            EXPECT_EQ(def.subOptNum, std::ranges::count_if(gear->optTypes, [](int type) { return type != 0; })) << def.Name();
        }
    }

    TEST_F(OfflineHeroes, BreakTheGearThatMakesWay)
    {
        constexpr int whetstone = 610011;
        const auto hero = Hero(bram);
        const int slot = int(ItemWearType::Weapon), held = Count(whetstone);
        const int64_t old = hero->equipItems[slot];
        // Creates a second weapon outside any slot, so that putting it on pushes the old one out.
        const auto better = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(110205), 0, true);
        // With false as the last argument the old weapon is broken up: it vanishes from the items
        // and leaves whetstones behind.
        NetSend(NetEquipAttach(hero->charNo, {{.idx = slot, .itemNo = better->itemNo}}, false));
        EXPECT_EQ(hero->equipItems[slot], better->itemNo);
        EXPECT_FALSE(IItemManager::Get().FindItem(old));
        EXPECT_GT(Count(whetstone), held);
    }

    // With his last star the soul stones that are left lose their use.
    TEST_F(OfflineHeroes, GetAUniversalStoneForThoseThatAreLeftAtTheLastStar)
    {
        const auto hero = Hero(bram);
        const int universal = MiscDB::Get().uniqueSoulstone(), before = Count(universal);
        // In the first round one stone is left over and becomes a universal one. In the second
        // none is left, so the count stays at before + 1 and does not reach before + 2.
        for (const int left : {1, 0}) {    // the second time he takes all
            // Puts the hero one stage below his last, so that a single evolution brings him to the
            // top.
            hero->charId = CharacterUtil::GetMaxRarityCharDef(bram)->id - 1;
            // The charId was written directly, so the cached definition has to be dropped by hand.
            // Otherwise the number of stones below would be worked out for the wrong stage.
            hero->ResetCharDefCache(nullptr);
            IItemManager::Get().FindStackItem(bramsStone)->stack =
                CharacterUtil::GetSoulStoneCountForEvolution(*hero->charDefCache()) + left;
            NetSend(NetEvolution(hero->charNo));
            EXPECT_EQ(Count(universal), before + 1);
        }
    }

    TEST_F(OfflineHeroes, GoIntoBattleAsThePartyThatThePlayerChose)
    {
        const IBattleHeroes& battle = *BattleSetup::ports.heroes;
        // The player starts with a full party and without a guardian, so the changes below can be
        // told from the start.
        EXPECT_EQ(std::ranges::count(battle.GetCurrParty().charNos, 0), 0);
        EXPECT_EQ(battle.GetCurrentGuardian(), nullptr);

        const auto guardian = IGuardianManager::Get().GetGuardianList().at(0);
        const int64_t garrick = Hero(210010)->charNo, bramNo = Hero(bram)->charNo;
        // The gap in the second place is deliberate: the party has to keep it, and the third hero
        // must not move up.
        NetSend(NetJoinParty2({.charNos = {garrick, 0, bramNo, 0}, .guardianNo = guardian->charNo, .leaderNo = bramNo}));
        const auto party = battle.GetCurrParty();
        EXPECT_EQ(party.charNos[0], garrick);
        EXPECT_EQ(party.charNos[1], 0);
        EXPECT_EQ(party.leaderNo, bramNo);
        EXPECT_EQ(battle.GetCurrentGuardian()->charId, guardian->charId);
        EXPECT_EQ(Hero(bram)->flags, CompositionFlagType::PARTIED);
        // The mark follows the party that was just chosen, so a hero outside it carries none.
        EXPECT_EQ(Hero(130010)->flags, 0);

        const BattleCharacterInfo info = battle.GetHero(bramNo);
        EXPECT_EQ(info.charId, bram);
        EXPECT_GT(info.externalStat[ItemOptType::AtkPower], 0) << "his sword";
        // The power of the party is the sum of its two heroes. The empty places add nothing, and
        // neither does the guardian.
        EXPECT_EQ(PartyUtil::GetTotalPower(*IPartyManager::Get().GetParty(CharacterPartyType::Default), {}),
            CharacterUtil::GetTotalPower(*Hero(210010)) + CharacterUtil::GetTotalPower(*Hero(bram)));
    }

    TEST_F(OfflineHeroes, WinTheFirstStageAsTheyAre)
    {
        DemoBattle battle;
        // The demo battle has ports of its own. Replacing the one for heroes before the fight
        // sends in the player's own party instead.
        battle.ports.heroes = BattleSetup::ports.heroes;
        EXPECT_EQ(battle.Fight(), VictoryType::Win);
        EXPECT_EQ(battle.GetErrors(), std::vector<std::string>());
    }

    TEST_F(OfflineHeroes, AreThereAgainAfterARestart)
    {
        const auto hero = Hero(bram);
        // Each of these commands touches another part of what is saved: level, stage, gear, a
        // second party, a colleague and the guardian. A part that was not saved would show up in
        // the comparison below.
        NetSend(NetStockItemUse({{.itemNo = ItemNo(book), .targetId = hero->charNo, .stack = 3}}));
        NetSend(NetEvolution(hero->charNo));
        NetSend(NetEquipDetach(hero->charNo, {{.idx = int(ItemWearType::Weapon)}}));
        NetSend(NetJoinParty2({.charNos = {hero->charNo}, .leaderNo = hero->charNo, .type = CharacterPartyType::Boss}));
        NetSend(NetSetColleague(hero->charNo, 1, Hero(210010)->charNo));
        const auto guardian = IGuardianManager::Get().GetGuardianList().at(0);
        NetSend(NetSkillupGuardian(guardian->charNo));
        NetSend(NetEvolveGuardian(guardian->charNo));

        // Taken after the last command and before the restart, as it is the measure for what comes
        // back.
        const std::string before = HeroesAndItems();
        Restart();
        EXPECT_EQ(HeroesAndItems(), before);
        // The hero is looked up again, because the pointer from before the restart need not be the
        // one that the game uses now.
        EXPECT_EQ(Hero(bram)->charId, bram + 1);
        // The colleague was set at place 1, so the list grows to two entries and the place before
        // him holds 0.
        EXPECT_EQ(Hero(bram)->colleagueNos, (std::vector{int64_t(0), Hero(210010)->charNo}));
        EXPECT_EQ(IGuardianManager::Get().GetGuardianList().at(0)->charId, guardian->charId);
        EXPECT_EQ(IPartyManager::Get().GetParty(CharacterPartyType::Boss)->charNos[0], Hero(bram)->charNo);
    }

    TEST_F(OfflineHeroes, ComeForTheirSoulStones)
    {
        const int stone = 513002 + 1, nim = 130030;    // somebody whom the player does not have
        ASSERT_EQ(Hero(nim), nullptr);
        const CharacterDef& def = CharacterDB::Get().GetDef(nim);
        // Without stones he cannot be summoned. The stack below then gets exactly the number
        // needed, which is why none is left at the end.
        EXPECT_FALSE(CharacterUtil::IsSummonable(def, true));
        const auto shards = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(stone), 0, false);
        shards->stack = CharacterUtil::GetSummonableNeedSoulStoneCount(def);
        ASSERT_TRUE(CharacterUtil::IsSummonable(def, true));

        int64_t charNo = 0;
        const auto command = std::make_shared<NetCharSummon>(nim);
        // The new hero's number is known only once the command has been answered, so it is picked
        // up in the callback.
        command->DoRequest([&] { charNo = command->summonChar->charNo; });
        EXPECT_EQ(Hero(nim)->charNo, charNo);
        EXPECT_EQ(Count(stone), 0);
        EXPECT_EQ(ICharacterManager::Get().GetCharacterNewState(charNo), 1);
        EXPECT_FALSE(CharacterUtil::IsSummonable(def, false));
    }

    TEST_F(OfflineHeroes, CountWhatWasRaisedOnAPageOnce)
    {
        const auto hero = ICharacterManager::Get().FindCharacterRegardlessRarity(110010);
        const auto book = IItemManager::Get().FindStackItem(StockItemUseType::CharExp);
        const int books = Count(book->itemId), gold = int(IPlayerManager::Get().GetPlayerData().gold);
        BookBatch reading;
        // Three single uses gather in one batch and show their effect on the hero at once, before
        // anything is sent.
        for (int i = 0; i < 3; i++)
            reading.Use({{book->itemNo, hero->charNo, 1}}, [](const DefaultResult&) {});
        // Recorded before sending. Carrying out the request must end at this same level and
        // experience; if the preview were counted on top, six books would be gone instead of
        // three.
        const LvAndExp read{hero->lv, hero->exp};
        SkillBatch skills;
        const std::vector<int>& prices = MiscDB::Get().skillupGolds();
        // Raising the skill from 0 to 3 costs the first three prices together.
        const int shown = prices[0] + prices[1] + prices[2];
        skills.Raise(hero->charNo, 0, 3, shown);
        int ended = 0;
        // A failed batch adds 0, so a total of 2 means that both ended well.
        reading.Send([&](bool isOk) { ended += isOk; });
        skills.Send([&](bool isOk) { ended += isOk; });
        EXPECT_EQ(ended, 2);
        EXPECT_EQ((LvAndExp{hero->lv, hero->exp}), read);
        EXPECT_EQ(Count(book->itemId), books - 3);
        EXPECT_EQ(hero->skillLvs[0], 3);
        EXPECT_EQ(Gold(), gold - shown);
    }

    TEST_F(OfflineHeroes, ComeOnlyOnceWhateverThePlayerChooses)
    {
        constexpr int64_t heroChoiceMail = 100003;
        const int heroes = ICharacterManager::Get().GetCharacterCnt(), stones = Count(bramsStone);
        // The player chooses a hero whom he already has. The number of heroes stays the same, and
        // he gets soul stones instead.
        NetSend(NetMailAccept(heroChoiceMail, bram));
        EXPECT_EQ(ICharacterManager::Get().GetCharacterCnt(), heroes);
        EXPECT_GT(Count(bramsStone), stones);
        Restart();
        EXPECT_FALSE(IMailManager::Get().GetMail(heroChoiceMail));    // nor does the letter come again
        // The letter after it was not accepted and is still there, so the restart did not simply
        // lose the mail.
        EXPECT_TRUE(IMailManager::Get().GetMail(heroChoiceMail + 1));
    }
}
