/*
 * Works out what gains and costs change for a player with the online mode cleared, and checks the
 * resulting UnifiedChanged. The fixture is itself the player, item and character port, so the code
 * under test reads its player, items and hero and writes the outcome into uc. Calls on the same uc
 * build on one another, while the player's own gold and experience stay as they were. Setting uc
 * to {} therefore begins again from the same belongings.
 */
#include "Protocol/UnifiedChangedUtil.h"

#include "DB/CharLevelDB.h"
#include "DB/PlayerLevelDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Base/Json.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Net/NetError.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"

#include <gtest/gtest.h>

namespace {
    using namespace UnifiedChangedUtil;

    // A player with 1000 gold, 20 stamina, a stack of 5 material pieces, a sword and a hero.
    class OfflineChanges : public testing::Test, IPlayerManager, IItemManager, ICharacterManager {
    protected:
        static constexpr int minute = 60000, materialId = 310001, swordId = 110001, heroId = 110011;

        OfflineChanges()
        {
            Port<IPlayerManager>::Fill(this);
            Port<IItemManager>::Fill(this);
            Port<ICharacterManager>::Fill(this);
            FrontInfo::ClearOnlineMode();
            player.gold = 1000;
            player.entranceFeeListStatus = std::make_shared<EntranceFeeListStatus>();
            // A point comes back every 6 minutes, so these 13 minutes are worth 2 points with 1
            // minute over, and 22 can be spent.
            player.entranceFeeListStatus->storages.emplace_back(
                EntranceFeeType::Food, IntTimed{20, ClockManager::serverTime() - 13 * minute});
            hero->charNo = 1;
            hero->charId = heroId;
            hero->skillLvs = {3, 0};
        }
        ~OfflineChanges() override
        {
            // The ports outlive the fixture, and googletest makes a new one for every test.
            // Without this they would point to a dead object.
            Port<IPlayerManager>::Fill(nullptr);
            Port<IItemManager>::Fill(nullptr);
            Port<ICharacterManager>::Fill(nullptr);
        }

        // Unset fields are left out, so an expected text names only what changed, and no change at
        // all reads {}.
        std::string Changes() const { return ToJson(uc, {.skipNone = true}); }

        PlayerStatus player;
        std::shared_ptr<Item> material = MakeItem(5, materialId, 5), sword = MakeItem(6, swordId, 1);
        std::shared_ptr<Character> hero = std::make_shared<Character>();
        UnifiedChanged uc;

    private:
        static std::shared_ptr<Item> MakeItem(int64_t itemNo, int itemId, int stack)
        {
            const auto item = std::make_shared<Item>();
            item->itemNo = itemNo;
            item->itemId = itemId;
            item->stack = stack;
            return item;
        }

        PlayerStatus& GetPlayerData() override { return player; }
        // Never null: 5 is the stack, and every other number finds the sword.
        std::shared_ptr<Item> FindItem(int64_t itemNo) const override { return itemNo == 5 ? material : sword; }
        std::shared_ptr<Item> FindStackItem(int itemId) const override { return itemId == materialId ? material : nullptr; }
        std::shared_ptr<Character> FindCharacter(int64_t) const override { return hero; }
    };

    TEST_F(OfflineChanges, WhoHasAsMuchAsThereCanBeKeepsIt)
    {
        constexpr int most = std::numeric_limits<int>::max();
        player.gold = player.ruby = player.mileage = player.guildCoin = player.arenaCoin = player.ancientCoin = most - 10;
        for (const int currency : {PredefinedItemId::Gem, PredefinedItemId::Mileage, PredefinedItemId::Gold,
                 PredefinedItemId::GuildCoin, PredefinedItemId::ArenaCoin, PredefinedItemId::AncientCoin}) {
            // The first 7 leaves room for 3 more, so the second is cut to 3. The delta must tell
            // what was really added, 10 and not 14; a plain sum would overflow the int.
            ModifyCurrency(uc, currency, 7);
            ModifyCurrency(uc, currency, 7);
        }
        for (const auto& change : {uc.cash, uc.mileage, uc.gold, uc.guildCoin, uc.arenaCoin, uc.ancientCoin}) {
            EXPECT_EQ(change->now, most);
            EXPECT_EQ(change->delta, 10);
        }
    }

    TEST_F(OfflineChanges, OfOneThingAddUp)
    {
        ModifyGold(uc, 100);
        ModifyGold(uc, -30);
        // The player owns 5 of these, so both gains go to his stack: 5 + 2 + 3 = 10 in one entry.
        UnifiedChangedUtil::CreateItem(uc, materialId, 2);
        UnifiedChangedUtil::CreateItem(uc, materialId, 3);
        // He has none of these. The first makes a new item, and the second has to find it among
        // those just added.
        UnifiedChangedUtil::CreateItem(uc, 310002, 1);
        UnifiedChangedUtil::CreateItem(uc, 310002, 1);
        ModifyItemLvExp(uc, 6, 2, 50);
        EvolveItem(uc, 6, 110002);
        EXPECT_EQ(uc.gold->delta, 70);
        EXPECT_EQ(uc.gold->now, 1070);
        ASSERT_EQ(uc.stackItems->size(), 1u);
        EXPECT_EQ(uc.stackItems->front().stack->now, 10);
        ASSERT_EQ(uc.addItems->size(), 1u);
        EXPECT_EQ(uc.addItems->front()->stack, 2);
        ASSERT_EQ(uc.equipItems->size(), 1u);
        EXPECT_EQ(uc.equipItems->front().itemId->now, 110002);
    }

    TEST_F(OfflineChanges, StaminaComesBackBeforeItIsSpent)
    {
        // The regained points are booked first: 20 + 2 - 5 = 17. The time of the last update moves
        // on by the 12 minutes they took, not to the present, so the odd minute still counts
        // towards the next point.
        ModifyStamina(uc, EntranceFeeType::Food, -5);
        EXPECT_EQ(uc.entranceFeeStorage->now, 17);
        EXPECT_NEAR(double(ClockManager::serverTime() - uc.entranceFeeStorage->lastUpdateTime), minute, 1000);
        EXPECT_THROW(ModifyStamina(uc, EntranceFeeType::Food, -23), std::runtime_error);
        uc = {};
        // So full a store gains nothing with time, and a gift is added to it uncut: 500 + 1 = 501.
        player.entranceFeeListStatus->storages[0].now = 500;
        ModifyStamina(uc, EntranceFeeType::Food, 1);
        EXPECT_EQ(uc.entranceFeeStorage->now, 501);
    }

    // What is won in the same answer pays for nothing.
    TEST_F(OfflineChanges, NobodyPaysWhatHeHasNot)
    {
        // Winning 500 first would leave 1000 + 500 - 1200 = 300, yet the 1200 is refused, because
        // only the 1000 held before counts. Material already paid in the same answer is gone: 3 +
        // 3 is more than 5, and after 5 none is left.
        const std::pair<int, std::function<void()>> prices[] = {
            {ErrorCode::NotEnoughMoney, [&] { Pay(uc, PredefinedItemId::Gold, 1001); }},
            {ErrorCode::NotEnoughMoney, [&] { ModifyGold(uc, 500), ModifyGold(uc, -1200); }},
            {ErrorCode::NotEnoughCash, [&] { ModifyGem(uc, -1); }},
            {ErrorCode::NotEnoughMaterialItem, [&] { Pay(uc, materialId, 6); }},
            {ErrorCode::NotEnoughMaterialItem, [&] { Pay(uc, materialId, 3), Pay(uc, materialId, 3); }},
            {ErrorCode::NotEnoughMaterialItem, [&] { Pay(uc, materialId, 5), Pay(uc, materialId, 1); }},
            {ErrorCode::NotEnoughMaterialItem, [&] { Pay(uc, 310002, 1); }},
            {ErrorCode::ERROR_NOT_ENOUGH_ENERGY, [&] { ModifyStamina(uc, EntranceFeeType::Food, -23); }},
        };
        for (int number = 0; const auto& [code, pay] : prices) {
            uc = {};
            try {
                pay();
                ADD_FAILURE() << "paid: " << number;
            } catch (const NetRefusal& refusal) {
                EXPECT_EQ(refusal.code, code) << number;
            }
            number++;
        }
        // The refusals took nothing from the player, so the whole 1000 is still there, and he may
        // spend exactly all of it.
        uc = {};
        Pay(uc, PredefinedItemId::Gold, 1000);
        EXPECT_EQ(uc.gold->now, 0);
    }

    // As when the player takes several rewards at once.
    TEST_F(OfflineChanges, GiftsOfOneReplyAddUp)
    {
        player.lv = 1;
        for (int gift = 0; gift < 3; gift++) {
            ModifyStamina(uc, EntranceFeeType::Food, 30);
            AddPlayerExp(uc, 20);
            AddCharacterExp(uc, 1, 40);
        }
        // Starts from the same player, whom the calls above have not changed, so three small gifts
        // must come to the same as one large gift.
        UnifiedChanged atOnce;
        AddPlayerExp(atOnce, 60);
        AddCharacterExp(atOnce, 1, 120);
        EXPECT_EQ(uc.entranceFeeStorage->now, 22 + 90);
        EXPECT_EQ(ToJson(uc.exp), ToJson(atOnce.exp));
        EXPECT_EQ(ToJson(uc.characters), ToJson(atOnce.characters));
    }

    TEST_F(OfflineChanges, AnEmptiedStackGoes)
    {
        RemoveItem(uc, 5, 4);
        EXPECT_EQ(uc.stackItems->front().stack->now, 1);
        EXPECT_FALSE(uc.removeItemNos);
        // Only 1 is left by now, but asking for 5 is not refused as it is in Pay: the item simply
        // goes.
        RemoveItem(uc, 5, 5);
        RemoveItem(uc, 6, 1);
        EXPECT_EQ(uc.removeItemNos, (std::vector<int64_t>{5, 6}));
        EXPECT_TRUE(uc.equipItems->empty());
    }

    TEST_F(OfflineChanges, EveryPieceAndHeroIsOneOfItsOwn)
    {
        // Gear does not stack: three swords are three entries with their own numbers.
        UnifiedChangedUtil::CreateItem(uc, swordId, 3);
        ASSERT_EQ(uc.addItems->size(), 3u);
        EXPECT_NE((*uc.addItems)[0]->itemNo, (*uc.addItems)[1]->itemNo);
        EXPECT_GT((*uc.addItems)[0]->mainOptVal0, 0);
        EXPECT_EQ(CreateReward(uc, Reward(RewardType::Character, 2, heroId)).size(), 2u);
        EXPECT_EQ(uc.addCharacters->size(), 2u);
    }

    TEST_F(OfflineChanges, ExperienceRaisesLevelsUpToThePlayersOwn)
    {
        // 60 of the 70 points go into level 1, and 10 remain.
        AddPlayerExp(uc, 70);
        EXPECT_EQ(uc.lv->now, 1);
        EXPECT_EQ(uc.exp->now, 10);
        player.lv = 1;
        // The hero may not rise above the player's level, so he stops at 1 with 190 points, and
        // the rest of the 100000 is lost.
        AddCharacterExp(uc, 1, 100000);
        EXPECT_EQ(uc.characters->front().lv->now, 1);
        EXPECT_EQ(uc.characters->front().exp->now, 190);
    }

    TEST_F(OfflineChanges, RewardsTellWhatTheyGave)
    {
        const struct {
            Reward reward;
            std::string changed;
        } cases[] = {
            {Reward(RewardType::General, 5, PredefinedItemId::AncientCoin), R"({"ancientCoin":{"delta":5,"now":5}})"},
            {Reward(RewardType::GearExp, 5), "{}"},
        };
        for (const auto& [reward, changed] : cases) {
            uc = {};
            CreateReward(uc, reward);
            EXPECT_EQ(Changes(), changed);
        }
        EXPECT_THROW(CreateReward(uc, Reward(RewardType::CharExp, 5)), std::runtime_error);
        EXPECT_THROW(CreateReward(uc, Reward(RewardType::VipActive, 5)), std::runtime_error);
    }

    TEST_F(OfflineChanges, AFightThatRaisesTheCorpsRaisesItsFullHeroesToo)
    {
        hero->exp = CharLevelDB::Get().GetDef(1).exp;    // as far as the corps allows
        // The player has to come first, because the hero's limit follows the level that is still
        // pending in uc. His full experience then pays for level 1, and the 1 new point is what
        // remains.
        AddPlayerExp(uc, PlayerLevelDB::Get().GetDef(1).exp);
        AddCharacterExp(uc, hero->charNo, 1);
        EXPECT_EQ(1, uc.characters->at(0).lv->now);
        EXPECT_EQ(1, uc.characters->at(0).exp->now);
    }

    TEST_F(OfflineChanges, ABoughtDrawIsUsedAtOnce)
    {
        for (int itemId : {600007, 600008}) {    // one draws heroes and soul stones, the other gear and jewels
            // This alters the definition in the shared table, so the table is reloaded at the end
            // for the tests that follow.
            auto& summon = const_cast<StockItemDef&>(StockItemDB::Get().GetDef(itemId));
            summon.shopUse = 1;
            summon.useType = StockItemUseType::Gacha10;
            const auto drawn = CreateReward(uc, Reward(RewardType::General, 1, itemId));
            ASSERT_EQ(drawn.size(), 10u);
            for (const Reward& reward : drawn)
                EXPECT_EQ(reward.type == int(RewardType::Gear) || reward.type == int(RewardType::Jewel), itemId == 600008);
        }
        StockItemDB::Reload();
    }
}
