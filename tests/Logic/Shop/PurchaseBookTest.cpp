/*
 * Buys one product from each of several sellers and checks that the purchase is counted where that
 * seller keeps its count, whether it was bought in the game or entered as a store purchase. A
 * table pairs the way to buy with the way to find the count, and one loop runs through it. A
 * second test buys a fund twice and checks that its crystals and the gift for the first purchase
 * come once.
 */
#include "Logic/Shop/PurchaseBook.h"
#include "DB/ShopDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPackageShopManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShopManager.h"
#include "Ports/IStepPackageManager.h"
#include "Protocol/EventCommands.h"
#include "tests/Logic/OfflineGameTest.h"

namespace {
    PlayerStatus& Player_() { return IPlayerManager::Get().GetPlayerData(); }

    // Every way to buy, in a game without a server and without any screen.
    struct Way {
        const char* name;
        int productId;
        void (*buy)(int productId);
        // Null if the seller has no count for the product. The result may be a copy, so it has to
        // be fetched again after another purchase.
        std::shared_ptr<ProductStatus> (*find)(int productId);    // where whoever sells it keeps its count
    };
    // Buys one piece and names no item to pay with.
    void BuyInShop(int productId) { NetSend(NetBuyShopProduct(productId, -1, 0, 1)); }
    // The list keeps its own status and the caller gets a snapshot, which does not follow later
    // purchases.
    std::shared_ptr<ProductStatus> FindIn(const ProductStatuses& statuses, int productId)
    {
        const ProductStatus* status = ShopProductUtil::FindStatus(statuses, productId);
        return status ? std::make_shared<ProductStatus>(*status) : nullptr;
    }
    // The lambdas capture nothing and so turn into plain function pointers, which lets the whole
    // table be constexpr.
    constexpr Way ways[] = {
        {"a package", 603, &BuyInShop,
            [](int id) { return IPackageShopManager::Get().FindProductStatusById(ShopProductType::Package_Premium, id); }},
        {"gold", 301, &BuyInShop,
            [](int id) { return FindIn(IShopManager::Get().GetShopInfo(ShopProductType::Gold)->productStatuses, id); }},
        {"a summon", 1003, &BuyInShop, [](int id) { return FindIn(Player_().productStatusesInSummonShop, id); }},
        {"a noble's package", 2801, &BuyInShop, [](int id) { return FindIn(Player_().productStatusesInNobilityShop, id); }},
        {"a limited package", 2301, &BuyInShop,
            [](int id) { return FindIn(ILobbyPopUpEventsManager::Get().GetPackageLimitedEditionProductsStatuses(), id); }},
        {"the beginners' package", 2401, &BuyInShop,
            [](int) -> std::shared_ptr<ProductStatus> {
                // Takes the first entry whatever the id is. An empty list makes at() throw, so the
                // test would fail rather than find nothing.
                return IChargingEventsManager::Get().GetUrgentBeginnerPackageProductStatues().at(0);
            }},
        {"a step", 2501, [](int id) { NetSend(NetBuyStepPackageProduct(id)); },
            [](int id) { return IStepPackageManager::Get().FindProductStatus(id); }},
        {"a summon of the new hero", 2602, [](int id) { NetSend(NetNewMercenaryBuyProduct(id)); },
            [](int id) { return FindIn(ILobbyPopUpEventsManager::Get().GetNewMercenaryEventProductsStatues(), id); }},
    };

    class Purchases : public OfflineGameTest {
    protected:
        Purchases()
        {
            // Enough that no purchase in the table fails for want of money.
            Player_().ruby = 50'000;
            Player_().gold = 50'000'000;
            // Has the managers load these two shops before anything is bought, since the finders
            // above ask the same managers for the counts.
            IPackageShopManager::Get().RequestShopInfo(ShopProductType::Package_Premium);
            IShopManager::Get().RequestShopProducts(ShopProductType::Gold);
            // Puts the summon products where a page would leave them, as no page is open here.
            NetSend(NetGetShopProducts(ShopProductType::Summon, 0, false),
                [](GetShopProductsResult& shop) { Player_().productsInSummonShop = shop.products; });
        }
    };
}

TEST_F(Purchases, CountWhereverTheyAreKept)
{
    for (const Way& way : ways) {
        // The first purchase goes through the seller's own command, the second straight into the
        // book. Both must reach the same count, which goes from 1 to 2.
        way.buy(way.productId);
        const auto status = way.find(way.productId);
        // Stops here if nothing is found, because the status is dereferenced next.
        ASSERT_TRUE(status) << way.name;
        EXPECT_EQ(1, status->boughtCountTotal) << way.name;
        purchaseBook::Enter(way.productId, nullptr);    // as a store answers
        EXPECT_EQ(2, way.find(way.productId)->boughtCountTotal) << way.name;
    }
}

// With the gift that comes with the first purchase.
TEST_F(Purchases, AFundBringsItsCrystalsOnce)
{
    constexpr auto fund = CashEventType::LevelInvest;
    const auto product = IChargingEventsManager::Get().GetLevelInvestEventsCrystalProduct(fund);
    // The sum is worked out before the purchase, because the event with the gift is gone
    // afterwards.
    int expected = Player_().ruby + product->rewards.at(0).quantity;
    for (const Reward& gift : ILobbyPopUpEventsManager::Get().GetFirstChargingEvent()->rewards)
        if (gift.type == int(RewardType::General) && gift.sheetId == PredefinedItemId::Gem)
            expected += gift.quantity;
    // The expected sum is not raised between the rounds, so the second attempt must add nothing.
    for (int i = 0; i < 2; i++) {
        // An error is discarded, so a refusal of the second attempt opens no message and the
        // checks go on.
        NetSend(NetBuyLvInvestProduct(product->_id), {}, [](const NetError&) { return NetErrorResult::Discard; });
        EXPECT_EQ(Player_().ruby, expected);
        EXPECT_FALSE(ILobbyPopUpEventsManager::Get().GetFirstChargingEvent());
        EXPECT_TRUE(IChargingEventsManager::Get().GetLevelInvestEventBuyWhether(fund));
    }
}
