/*
 * Plays the forge of an offline game from request to result. The tests make items through the item
 * manager, send a request with NetSend and read the outcome at once from the items, stacks and
 * gold, so a request has to be carried out before NetSend returns. Numbers that an action changes
 * are read before it is sent, and what was used up is looked for by itemNo, as a pointer held by a
 * test outlives the item in the manager.
 */
#include "DB/GearItemDB.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "Engine/Base/Json.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ForgeCommands.h"
#include "Protocol/ItemCommands.h"
#include "tests/Logic/Battle/DemoBattle.h"
#include "tests/Logic/OfflineGameTest.h"

namespace {
    // The player is rich.
    class OfflineForge : public OfflineGameTest {
    protected:
        OfflineForge()
        {
            Player().gold = 1'000'000;
            Player().ruby = 1'000;
        }

        // The new item is registered with the manager, so callers may drop the pointer, as Give
        // does.
        static std::shared_ptr<Item> Make(int itemId, int count = 1)
        {
            const auto item = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, true);
            item->stack = count;
            return item;
        }
        static int Count(int itemId) { return IItemManager::Get().GetStackItemQuantity(itemId); }
        static void Give(int itemId, int count)
        {
            // A stack that is there grows, otherwise one is made. The two branches have different
            // types, hence the casts to void.
            const auto stack = IItemManager::Get().FindStackItem(itemId);
            stack ? void(stack->stack += count) : void(Make(itemId, count));
        }
        static int Gold() { return Player().gold; }
        static bool Has(const std::shared_ptr<Item>& item) { return bool(IItemManager::Get().FindItem(item->itemNo)); }

        static constexpr int weapon = 110205, whetstone = 610011;
    };

    TEST_F(OfflineForge, GearIsCraftedBeforeRefiningIsUnlocked)
    {
        struct NoRefining : IContentsLockManager {
            bool IsLockedByBtnId(ButtonType button) const override { return button == ButtonType::GBT_Smelt; }
        } locks;
        const auto gear = Make(110001);
        // Level and materials are in place, so that the lock on GBT_Smelt is what the answer hangs
        // on.
        gear->lv = GearItemDB::Get().GetDef(gear->itemId).evoleRequireLv;
        Give(310001, 10);
        Give(310002, 5);
        IContentsLockManager& before = IContentsLockManager::Get();
        Port<IContentsLockManager>::Fill(&locks);
        const bool canBeCrafted = ItemUtil::CanTurnInto(*gear);
        // Put back before the expectation: `locks` dies with this test, while the game is torn
        // down later and may still ask the port.
        Port<IContentsLockManager>::Fill(&before);
        EXPECT_TRUE(canBeCrafted);
    }

    TEST_F(OfflineForge, AWeaponIsMadeFinishedAndTurnedIntoABetterOne)
    {
        const auto gear = Make(weapon);
        Give(whetstone, 5000);
        // Read before the first request, which changes both gear and stack: the price is the one
        // of the old level.
        const int stones = Count(whetstone), needed = ItemUtil::GetEnhanceMaterialCount(*gear),
                  power = ItemUtil::GetTotalPower(*gear);
        const int64_t stoneNo = IItemManager::Get().FindStackItem(whetstone)->itemNo;
        NetSend(NetItemEnhance(gear->itemNo, {stoneNo}, false));
        EXPECT_EQ(gear->lv, 1);
        EXPECT_EQ(Count(whetstone), stones - needed);
        EXPECT_GT(ItemUtil::GetTotalPower(*gear), power);

        // With false the gear went to level 1; with true one request carries it on to
        // evoleRequireLv, paid from the same 5000 stones.
        NetSend(NetItemEnhance(gear->itemNo, {stoneNo}, true));
        const GearItemDef& def = GearItemDB::Get().GetDef(weapon);
        EXPECT_EQ(gear->lv, def.evoleRequireLv);
        for (const ReelMaterialQuantity& material : def.evolveMtrls)
            if (material.cnt > 0)
                Give(material.itemId, material.cnt);
        ASSERT_TRUE(ItemUtil::HasEvolvable(*gear));
        NetSend(NetItemEvolve(*gear, {}, 0));
        EXPECT_EQ(gear->itemId, def.evolveIds);
        EXPECT_EQ(gear->lv, 0);
        // The gear is changed in place, so itemId already names the better weapon here. Unused
        // places in optTypes hold 0 and are not counted.
        const int count = ItemDB::Get().GetDef(gear->itemId).subOptNum;
        EXPECT_EQ(std::ranges::count_if(gear->optTypes, [](int type) { return type != 0; }), count);

        // Copies, because the request rewrites the gear's own lists. Types may come out the same,
        // so a change in either list is enough.
        const std::vector<int> types = gear->optTypes, values = gear->optVals;
        NetSend(NetRenewOptionGear(*gear, 0));
        EXPECT_TRUE(gear->optTypes != types || gear->optVals != values);
    }

    TEST_F(OfflineForge, JewelsAreSetReplacedAndComeBack)
    {
        const auto gear = Make(weapon), other = Make(weapon);
        const auto first = Make(210001), second = Make(210001), third = Make(210001);
        // Without a jewel the number 0 is sent, which empties place 0.
        const auto set = [&](const std::shared_ptr<Item>& jewel) {
            NetSend(NetItemCarve(gear->itemNo, {{0, jewel ? jewel->itemNo : 0}}));
        };
        set(first);
        EXPECT_EQ(gear->jewelIds[0], first->itemNo);
        EXPECT_NE(first->flags, 0);
        set(second);
        // Setting a jewel over another destroys the old one, whereas emptying the place costs gold
        // and gives the jewel back with its flags cleared.
        EXPECT_FALSE(Has(first));
        const int gold = Gold();
        set(nullptr);
        EXPECT_EQ(second->flags, 0);
        EXPECT_LT(Gold(), gold);

        set(third);
        // Selling gear with a jewel in it gives the jewel back, too.
        NetSend(NetItemSell(RemoveType::SELL, {gear, other}, true));
        EXPECT_FALSE(Has(gear) || Has(other));
        EXPECT_TRUE(Has(third));
        EXPECT_EQ(third->flags, 0);
    }

    TEST_F(OfflineForge, WhatIsSoldBrokenAndCombinedIsGoneAndTheGameRemembers)
    {
        const int gold = Gold();
        const auto sold = Make(weapon), broken = Make(weapon), main = Make(110405), sub = Make(110405);
        NetSend(NetItemSell(RemoveType::SELL, sold->itemNo, 1));
        EXPECT_EQ(Gold(), gold + ItemDB::Get().GetDef(weapon).sellPrice);
        const int stones = Count(whetstone);
        NetSend(NetItemSell(RemoveType::BREAK, broken->itemNo, 1));
        EXPECT_GT(Count(whetstone), stones);
        EXPECT_FALSE(Has(sold) || Has(broken));

        // The main item keeps its number and takes one of the combineReward ids; the other one is
        // used up.
        NetSend(NetItemCombine(main->itemNo, {{sub->itemNo, sub->itemId}}, 0));
        EXPECT_FALSE(Has(sub));
        EXPECT_TRUE(std::ranges::count(GearItemDB::Get().GetDef(110405).combineReward, main->itemId));

        GameStatusData saved;
        ReadJson(ToJson(GameStatusData::collect()), saved);
        // Changed after the game was collected: level 0 at the end shows that the saved state was
        // applied and not the live one kept.
        main->lv = 4;
        GameStatusData::apply(saved);
        const auto loaded = IItemManager::Get().FindItem(main->itemNo);
        ASSERT_TRUE(loaded);
        EXPECT_EQ(loaded->itemId, main->itemId);
        EXPECT_EQ(loaded->lv, 0);
    }
}
