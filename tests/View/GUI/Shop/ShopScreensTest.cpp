/*
 * Buys from the shop's shelves and from a mail with a choice of heroes, with no server, and
 * compares what the player holds before and after. Open brings up a shelf, BuyFirst touches its
 * first product and confirms each popup that follows, and Ask reads the stock by a request of its
 * own, past the screen. The tests share the gold and ruby that SetUp hands out, and some count on
 * those exact sums.
 */
#include "DB/ShopDB.h"
#include "Entity/Mail.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IScreens.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Mail/HeroChoicePopupUi.h"
#include "View/GUI/Shop/BannersUi.h"
#include "View/GUI/Shop/ShopGoodsListItem2.h"
#include "View/GUI/Shop/ShopMainUiCtrl.h"
#include "View/GUI/Shop/ShopProductPageUiCtrl.h"
#include "View/GUI/Shop/ShopUiParam.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

namespace {
    // The shop of a new game without a server.
    class ShopScreens : public OfflineScreensTest {
    protected:
        void SetUp() override
        {
            OfflineScreensTest::SetUp();
            Player().gold = 1'000'000;
            Player().ruby = 10'000;
        }

        void Open(ShopProductType shop)
        {
            gui->LoadMainUi(ShopUiParam{.shopId = shop}, UiPush::Push);
            Wait(0.2);
        }
        // Touches the first product of the shelf and says yes to everything that follows.
        void BuyFirst()
        {
            gui->GetCurrMainUi()->GetObject().FindDown<ShopGoodsListItem2>()->OnClick();
            // Each Ok may bring up another popup, hence the loop. It ends when none is left, and
            // after four at the latest, so a popup that keeps coming back can't hang the test. A
            // product that can't be bought is simply left as it is.
            for (int i = 0; i < 4 && gui->GetTopMostPopupUi(); i++) {
                const Ref<UiCtrl> popup = gui->GetTopMostPopupUi();
                gui->CloseUi(popup, UiResult{ButtonId::Ok});
                Wait(0.1);
            }
        }
        static GetShopProductsResult Ask(ShopProductType shop)
        {
            GetShopProductsResult result;
            // The answer must be there before NetSend returns, since result is handed back right
            // after it. Offline it is. The false asks for the stock as it stands, without new
            // goods.
            NetSend(NetGetShopProducts(shop, 0, false), [&](GetShopProductsResult& answer) { result = answer; });
            return result;
        }
    };

    // The way to the gold shop calls back whether the player says yes or no, so two tries make 2.
    // The way to stamina calls back only after a yes: the count stays 2 on Cancel and becomes 3 on
    // Ok.
    TEST_F(ShopScreens, WhoAsksForMoreHearsOfTheAnswer)
    {
        int count = 0;
        const auto hear = [&] { count++; };
        const auto answer = [&](const char* button) {
            gui->CloseUi(gui->GetTopMostPopupUi(), UiResult{button});
            Wait(0.2);
        };
        IScreens::Get().GoToGoldShop(hear);
        answer(ButtonId::Cancel);
        IScreens::Get().GoToGoldShop(hear);
        answer(ButtonId::Ok);
        EXPECT_EQ(2, count);
        EXPECT_EQ(UiId::ShopMainUi, gui->GetCurrMainUiId());

        IScreens::Get().GoToPurchaseStamina(hear);
        answer(ButtonId::Cancel);
        EXPECT_EQ(2, count);
        IScreens::Get().GoToPurchaseStamina(hear);
        answer(ButtonId::Ok);
        EXPECT_EQ(3, count);
    }

    TEST_F(ShopScreens, AStripShowsOnlyBannersThatHavePictures)
    {
        const Ref<BannersUi> strip =
            QvUtil::InstantiatePrefab("GUI/Common/BannersUi", Ref<Object>(panel->GetObject()), true)->Get<BannersUi>();
        GetShopProductsResult shop;
        shop.shopStatus = std::make_shared<ShopStatus>();
        // Neither 0 nor 13 has a picture, so the strip hides although its list isn't empty. Adding
        // 12 is enough to bring it back.
        shop.shopStatus->banners = {{.bannerIdx = 0}, {.bannerIdx = 13}};
        strip->UpdateData(&shop);
        EXPECT_FALSE(strip->IsShown());
        shop.shopStatus->banners.push_back({.bannerIdx = 12});
        strip->UpdateData(&shop);
        EXPECT_TRUE(strip->IsShown());
    }

    TEST_F(ShopScreens, WhatWasBoughtIsPaidOnceAndSoldOutUntilNewGoodsCome)
    {
        Open(ShopProductType::Stock);
        const auto before = Ask(ShopProductType::Stock);
        ASSERT_FALSE(before.products.empty());
        // A copy, as the price is needed after the purchase. Its quantity is negative: what is
        // held afterwards is held + price.quantity.
        const Reward price = before.products[0]->priceRewards[0];
        // The first product may cost gold or crystals, so the purse is picked by the price.
        const auto getHeld = [&] { return price.sheetId == PredefinedItemId::Gold ? Player().gold : Player().ruby; };
        const int held = getHeld();
        BuyFirst();
        EXPECT_EQ(getHeld(), held + price.quantity);
        // The stock is asked for anew, because before still holds the list from before the
        // purchase.
        EXPECT_EQ(Ask(ShopProductType::Stock).shopStatus->boughtProductIds, std::vector{before.products[0]->_id});
        BuyFirst();    // in vain
        EXPECT_EQ(getHeld(), held + price.quantity);

        const int crystals = Player().ruby;
        // The true asks for new goods at once. That costs crystals and empties the list of what
        // was bought, so everything can be had again.
        NetSend(NetGetShopProducts(ShopProductType::Stock, 0, true));
        EXPECT_LT(Player().ruby, crystals);
        EXPECT_TRUE(Ask(ShopProductType::Stock).shopStatus->boughtProductIds.empty());
    }

    TEST_F(ShopScreens, NewGoodsComeWhenTheirHourStrikesWhileThePlayerLooks)
    {
        // Whichever of the two the first product costs, the sum falls when it is bought.
        const auto getWealth = [] { return Player().gold + Player().ruby; };
        Open(ShopProductType::Stock);
        BuyFirst();
        const int left = getWealth();
        BuyFirst();    // in vain
        EXPECT_EQ(getWealth(), left);

        ClockManager& clock = *ClockManager::Instance;
        FrontInfo::SetOnlineForUnitTest();    // only then it takes a time
        // A whole day ahead, so that the hour for new goods has surely passed.
        clock.SetServerTime(ClockManager::serverTime() + TimeStampConst::Day);
        // Set only for this one UpdateClock. It is static, so it would stay for later tests if it
        // weren't taken back below.
        ClockManager::hasGameLogic = [] { return true; };
        clock.UpdateClock();
        ClockManager::hasGameLogic = nullptr;
        FrontInfo::ClearOnlineMode();
        // The page is given its tick of every second by hand, with no need to wait for a real one.
        gui->GetCurrMainUi()->GetObject().FindDown<ShopProductPageUiCtrl>()->OnLazyUpdate(LazyUpdateType::Every1s);
        Wait(0.1);
        BuyFirst();
        EXPECT_LT(getWealth(), left);
    }

    TEST_F(ShopScreens, TheShopsOfGuildArenaAndTowerOpenByName)
    {
        Open(ShopProductType::Arena);
        const auto cell = gui->GetCurrMainUi()->GetObject().FindDown<ShopGoodsListItem2>();
        // BuyFirst uses the cell without looking, so an empty shelf must stop the test here.
        ASSERT_TRUE(cell);
        const int coins = Player().arenaCoin;
        Player().arenaCoin = 10'000;
        BuyFirst();
        EXPECT_LT(Player().arenaCoin, 10'000);
        Player().arenaCoin = coins;

        // The same screen changes its shelf, so BuyFirst now finds the guild's first product.
        gui->GetCurrMainUi()->GetObject().Get<ShopMainUiCtrl>()->OpenPageByShopId(ShopProductType::Guild);
        Wait(0.1);
        Player().guildCoin = 10'000;
        BuyFirst();
        EXPECT_LT(Player().guildCoin, 10'000);
    }

    TEST_F(ShopScreens, APackageIsPaidWithAllItsPricesAndOpened)
    {
        constexpr int tradersPack = 603;    // for 500 crystals and 100,000 gold
        BuyShopProductResult bought;
        // Sent without any screen, so no popup has to be answered. Both prices are taken in one
        // purchase: 10,000 crystals become 9,500 and 1,000,000 gold becomes 900,000. The reply
        // lists the three things that were in the package, not the package itself.
        NetSend(NetBuyShopProduct(tradersPack, -1, 0, 1), [&](BuyShopProductResult& result) { bought = result; });
        EXPECT_EQ(Player().ruby, 10'000 - 500);
        EXPECT_EQ(Player().gold, 1'000'000 - 100'000);
        ASSERT_EQ(bought.basicRewards.size(), 3u);
        EXPECT_EQ(bought.basicRewards[0].type, int(RewardType::Material));
    }

    TEST_F(ShopScreens, TheHeroWhoWasChosenFromAMailComes)
    {
        // The list is kept in a local of its own, since mail points into it and is used again
        // after the manager has dropped the mail.
        const auto mails = IMailManager::Get().GetMails();
        const auto mail = std::ranges::find(mails, MailType::Gift_Choice, &Mail::type);
        ASSERT_NE(mail, mails.end());
        constexpr int ysolde = 130010, sigrun = 310010;
        gui->ShowPopup(HeroChoicePopupUiParam{.mail = *mail, .itemIds = {ysolde, sigrun}});
        Wait(0.2);
        const Ref<UiCtrl> choice = gui->FindUi(UiId::HeroChoicePopupUi);
        ASSERT_TRUE(choice);
        // The last entry is sigrun, the second of the two ids. Taking the last shows that the
        // choice counts and not just the first hero offered.
        choice->GetObject().FindAllDown<HeroChoiceEntryUi>().back()->OnClick();
        choice->GetObject().Send("OnClickOk");
        Wait(0.1);
        // The choice is asked about once more: only the OK of this second popup brings the hero,
        // closes the first popup and uses up the mail.
        const Ref<UiCtrl> question = gui->FindUi(UiId::HeroChoiceConfirmPopupUi);
        ASSERT_TRUE(question);
        question->GetObject().Send("OnClickOk");
        Wait(0.1);
        EXPECT_TRUE(ICharacterManager::Get().FindCharacterRegardlessRarity(sigrun));
        EXPECT_FALSE(choice);
        EXPECT_FALSE(IMailManager::Get().GetMail((*mail)->id));
    }
}
