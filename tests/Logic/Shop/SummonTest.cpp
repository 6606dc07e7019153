/*
 * Buys summons, stock, costumes and packages in a game without a server, and checks prices,
 * limits, free summons and the growing discount. The purchases go through Buy, which returns an
 * empty result when the shop refuses, so empty rewards mean a refusal throughout. Waiting is
 * imitated by moving the clock or by shifting the time of the last purchase back. Several tests
 * count on the 5000 crystals that the fixture gives.
 */
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/StockItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/TimedEvent.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Shop/LotteryRedMarker.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ShopCommands.h"
#include "tests/Logic/OfflineGameTest.h"

#include <algorithm>
#include <set>

namespace {
    class Summons : public OfflineGameTest {
    protected:
        Summons() { Player().ruby = 5000; }

        static BuyShopProductResult Buy(int productId, int64_t itemNo = 0, int count = 1)
        {
            // Stays empty if the purchase is refused, because the callback then does not run.
            BuyShopProductResult bought;
            NetSend(NetBuyShopProduct(productId, -1, itemNo, count), [&](BuyShopProductResult& result) { bought = result; });
            return bought;
        }

        // The products and what was bought of them, as the page leaves them.
        static void LookAtShop()
        {
            NetSend(NetGetShopProducts(ShopProductType::Summon, 0, false),
                [](GetShopProductsResult& shop) { Player().productsInSummonShop = shop.products; });
        }
    };

    TEST_F(Summons, TenCardsArePaidOnceAndNobodyComesTwice)
    {
        // Three rounds at 1350 cost 4050 of the 5000 crystals, which leaves too little for a
        // fourth.
        for (int round = 0; round < 3; round++) {
            const int crystals = Player().ruby;
            const std::vector<Reward> cards = Buy(1001).basicRewards;
            EXPECT_EQ(Player().ruby, crystals - 1350);
            ASSERT_EQ(cards.size(), 10u);
            for (const Reward& card : cards)
                EXPECT_TRUE(card.type != int(RewardType::Character)
                    || ICharacterManager::Get().FindCharacterRegardlessRarity(card.sheetId))
                    << card.sheetId;
        }
        std::set<int> heroes;
        for (const auto& hero : ICharacterManager::Get().GetCharacterList())
            EXPECT_TRUE(heroes.insert(hero->charId / 10).second) << hero->charId;
        EXPECT_TRUE(Buy(1001).basicRewards.empty());    // 950 are left
        // The refused purchase has taken nothing.
        EXPECT_EQ(Player().ruby, 950);
    }

    TEST_F(Summons, AShopWhoseGoodsNoLongerExistGetsNewOnes)
    {
        size_t offered = 0;
        const auto look = [&] {
            // Set back to 0 first, so that a failed request cannot pass with the number of the
            // look before.
            offered = 0;
            NetSend(NetGetShopProducts(ShopProductType::Stock, 0, false),
                [&](GetShopProductsResult& shop) { offered = shop.products.size(); });
        };
        look();
        const size_t before = offered;
        // Puts an id without a product into the saved offer. The first look has to come before
        // this, since it leaves the shop in the book, and the search is not checked for an end.
        std::ranges::find(OfflineBook::Get().shops, int(ShopProductType::Stock), &OfflineShop::shopId)->productIds[0] = 999999;
        look();
        EXPECT_GT(before, 0u);
        // The lost product is replaced and not merely left out, or the number would be one
        // smaller.
        EXPECT_EQ(offered, before);
    }

    TEST_F(Summons, AShopTakesOnlyThePriceThatItShows)
    {
        // Plenty of both currencies, so that a refusal comes from the offer and not from an empty
        // purse.
        Player().gold = 1'000'000;
        Player().ruby = 100'000;
        const auto look = [] {
            ShopProducts shown;
            NetSend(NetGetShopProducts(ShopProductType::Stock, 0, false),
                [&](GetShopProductsResult& shop) { shown = shop.products; });
            return shown;
        };
        const auto buy = [](const ShopProduct& product) {
            NetBuyShopProduct order(product._id, 0, 0, 1);
            // The order carries the price that the player saw, which may be days old by the time
            // he buys.
            order.shownPrice = product.priceRewards.at(0).quantity;
            bool isBought = false;
            NetSend(order, [&](BuyShopProductResult&) { isBought = true; });
            return isBought;
        };
        const ShopProducts before = look();
        // The products of the first day are tried again on five later days, while the shop changes
        // its offer.
        for (int day = 1; day <= 5; day++) {
            SetTime(DateTime::FromMilliseconds(ClockManager::serverTime()) + TimeSpan::FromDays(1));
            const ShopProducts now = look();
            for (const auto& product : before) {
                const auto same = std::ranges::find(now, product->_id, &ShopProduct::_id);
                // The end is checked first, because a product that is gone has no price to
                // compare.
                const bool isStillSold =
                    same != now.end() && (*same)->priceRewards[0].quantity == product->priceRewards[0].quantity;
                // An old offer goes through if its id is still sold at the same price. A product
                // that has left, or that stayed at another price, must be refused.
                EXPECT_EQ(buy(*product), isStillSold) << product->_id;
            }
        }
    }

    TEST_F(Summons, ACostumeIsSoldOnceAndNotToWhoHasIt)
    {
        constexpr int festival = 611, midnight = 612;
        EXPECT_FALSE(Buy(festival).basicRewards.empty());
        // Even 30 days later the costume is refused, so this is no limit that starts over with a
        // new day.
        SetTime(DateTime::FromMilliseconds(ClockManager::serverTime()) + TimeSpan::FromDays(30));
        EXPECT_TRUE(Buy(festival).basicRewards.empty());
        EXPECT_FALSE(Buy(midnight).basicRewards.empty());
        // Removes the note of the purchase. What still stands in the way is that the player has
        // the costume, so the two reasons are checked separately.
        OfflineBook::Get().events.packages.clear();
        EXPECT_TRUE(Buy(midnight).basicRewards.empty());
    }

    TEST_F(Summons, TheStarterPackageIsForBeginners)
    {
        constexpr int starterPackage = 2401;
        Player().lv = 30;
        IChargingEventsManager::Get().RemoveEventsAtEventsMainUi();    // who pays in a store would get nothing
        // At lv 30 the package is not among the events either, while at 29 it can still be bought.
        EXPECT_EQ(IChargingEventsManager::Get().GetEventListByType(CashEventType::UrgentBeginnerPackage), nullptr);
        EXPECT_TRUE(Buy(starterPackage).basicRewards.empty());
        Player().lv = 29;
        EXPECT_FALSE(Buy(starterPackage).basicRewards.empty());
    }

    TEST_F(Summons, TicketsAndStonesPayInPlaceOfCrystals)
    {
        const auto ticket = IItemManager::Get().FindStackItem(StockItemUseType::HighGacha1);
        // The number is copied, because the stack of this same item shrinks with the purchase.
        const int tickets = ticket->stack;
        // The ticket is named by its itemNo and pays in full, so the crystals stay at 5000.
        EXPECT_EQ(Buy(1003, ticket->itemNo).basicRewards.size(), 1u);
        EXPECT_EQ(ticket->stack, tickets - 1);
        EXPECT_EQ(Player().ruby, 5000);
        // No item is named here: the order for this product finds the stone by itself.
        EXPECT_EQ(Buy(1022).basicRewards.size(), 1u);
        EXPECT_TRUE(Buy(1022).basicRewards.empty());    // that was the only stone
    }

    TEST_F(Summons, AFreeSummonComesBackAfterItsPauseAndEachDay)
    {
        LookAtShop();
        const ILotteryManager& lotteries = ILotteryManager::Get();
        EXPECT_TRUE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Normal));
        EXPECT_TRUE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Advance));
        // These two purchases use up both free summons.
        Buy(1007);
        Buy(1008);
        EXPECT_FALSE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Normal));
        EXPECT_FALSE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Advance));

        const auto pass = [](int64_t time) {
            // An earlier purchase time has the same effect as waiting. It moves for all summons
            // together, so the steps below add up.
            for (const auto& status : Player().productStatusesInSummonShop)
                status->lastRenewTime -= time;
        };
        // After 3 hours and 59 minutes the pause is not over. The minute that follows completes
        // the 4 hours, and the summon is free at that very moment.
        pass(4 * DateUtil::HourInMillisec - DateUtil::MinuteInMillisec);
        EXPECT_FALSE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Normal));
        pass(DateUtil::MinuteInMillisec);
        EXPECT_TRUE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Normal));
        // The advanced summon was not asked about after the 4 hours. It must be back once a whole
        // day more has passed.
        pass(DateUtil::DayInMillisec);
        EXPECT_TRUE(lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Advance));
    }

    TEST_F(Summons, TheDiscountGrowsWhileItsEventRunsAndIsLostOnlyAfterAQuestion)
    {
        struct Boxes : INetScreens {
            std::function<void(bool)> answer;
            CloseBox ShowSystemMsgBox(MsgBox box) override
            {
                // Keeps the callback instead of showing anything, so the test decides when and how
                // the player answers.
                answer = std::move(box.onClosed);
                return {};
            }
        } boxes;
        INetScreens::Fill(&boxes);
        ILotteryManager& lotteries = ILotteryManager::Get();
        int left = 0, stayed = 0;
        // The first callback runs when the player leaves, the second when he stays.
        const auto leave = [&] { lotteries.ResetAdvancedSummonDiscount_HeroSummon([&] { left++; }, [&] { stayed++; }); };

        lotteries.SetHeroSummonTabSelected(true);
        lotteries.ApproachAdvancedSummonDiscountPercent(2);
        // No event is running yet, so two summons bring no discount.
        EXPECT_EQ(lotteries._heroAdvancedSummonDiscountPercent(), 0);
        leave();
        // With nothing to lose there is no question, and the player leaves at once.
        EXPECT_EQ(left, 1);

        const int64_t now = ClockManager::serverTime();
        lotteries.SetAdvancedSummonDiscountEvent_HeroSummon(
            std::make_shared<TimedEvent>(TimedEvent{.beginTime = now - 1000, .endTime = now + 100'000}));
        // Each summon is worth ten percent: 2 give 20 and 3 give 30. The number replaces the one
        // before and is not added to it. 99 is out of range and gives no discount at all, not the
        // highest one.
        for (const auto& [summons, percent] : {std::pair{2, 20}, {99, 0}, {0, 0}, {3, 30}}) {
            lotteries.ApproachAdvancedSummonDiscountPercent(summons);
            EXPECT_EQ(lotteries._heroAdvancedSummonDiscountPercent(), percent) << summons;
        }
        leave();
        // The question is open, so the player has not left a second time yet.
        EXPECT_EQ(left, 1);
        boxes.answer(false);
        EXPECT_EQ(stayed, 1);
        // Who stays keeps his 30 percent, which is why leaving asks once more below.
        EXPECT_EQ(lotteries._heroAdvancedSummonDiscountPercent(), 30);
        leave();
        boxes.answer(true);
        EXPECT_EQ(left, 2);
        // The box handler is a local of this test and must be taken out before it goes out of
        // scope.
        INetScreens::Fill(nullptr);
    }

    TEST_F(Summons, OnlyTodaysPurchasesCountAgainstADailyLimit)
    {
        const int64_t now = ClockManager::serverTime();
        // The two differ in nothing but the time of the last purchase, so a different result comes
        // from the day alone.
        const ProductStatus today{.boughtCount = 2, .boughtCountTotal = 9, .lastRenewTime = now},
            before{.boughtCount = 2, .boughtCountTotal = 9, .lastRenewTime = now - 2 * DateUtil::DayInMillisec};
        const ShopProduct daily{.dailyLimit = 3}, ever{.limit = 10}, unlimited;
        // The daily limit goes by boughtCount: 3 - 2 leaves 1. Two days later the same 2 no longer
        // count and all 3 are left.
        EXPECT_EQ(ShopProductUtil::GetLeftCount(daily, &today), 1);
        EXPECT_EQ(ShopProductUtil::GetLeftCount(daily, &today, 1.7f), 2);
        EXPECT_EQ(ShopProductUtil::GetLeftCount(daily, &before), 3);
        // The lasting limit goes by boughtCountTotal, 10 - 9, whatever the day of the last
        // purchase.
        EXPECT_EQ(ShopProductUtil::GetLeftCount(ever, &today), 1);
        EXPECT_EQ(ShopProductUtil::GetLeftCount(ever, &before), 1);
        // No limit is told apart from 0, which would mean sold out.
        EXPECT_EQ(ShopProductUtil::GetLeftCount(unlimited, &today), std::nullopt);
    }
}
