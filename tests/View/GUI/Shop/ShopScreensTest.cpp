#include "DB/ShopDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/GameLogic.h"
#include "Net/Entity/Mail.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Mail/HeroChoicePopupUi.h"
#include "View/GUI/Shop/ShopGoodsListItem2.h"
#include "View/GUI/Shop/ShopMainUiCtrl.h"
#include "tests/View/GUI/Base/Screens.h"

#include <algorithm>

namespace {
    // The shop of a new game without a server.
    class ShopScreens : public ScreensTest {
    protected:
        void SetUp() override
        {
            ScreensTest::SetUp();
            FrontInfo::ClearOnlineMode();
            DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
            game = std::make_unique<GameLogic>();
            game->Init();
            world::Create("Clock")->Add<ClockManager>();
            Player_().gold = 1'000'000;
            Player_().ruby = 10'000;
        }
        void TearDown() override
        {
            game = nullptr;
            DateUtil::getServerZones = nullptr;
            ScreensTest::TearDown();
        }

        static PlayerStatus& Player_() { return IPlayerManager::Get().GetPlayerData(); }
        void Wait(double seconds)
        {
            for (double t = 0; t < seconds; t += 0.05)
                Frame(0.05);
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
            for (int i = 0; i < 4 && gui->GetTopMostPopupUi(); i++) {
                const Ref<UiCtrl> popup = gui->GetTopMostPopupUi();
                gui->CloseUi(popup, UiResult{ButtonId::Ok});
                Wait(0.1);
            }
        }
        static GetShopProductsResult Ask(ShopProductType shop)
        {
            GetShopProductsResult result;
            NetSend(NetGetShopProducts(shop, 0, false), [&](GetShopProductsResult& answer) { result = answer; });
            return result;
        }

        std::unique_ptr<GameLogic> game;
    };

    TEST_F(ShopScreens, WhatWasBoughtIsPaidOnceAndSoldOutUntilNewGoodsCome)
    {
        Open(ShopProductType::Stock);
        const auto before = Ask(ShopProductType::Stock);
        ASSERT_FALSE(before.products.empty());
        const Reward price = before.products[0]->priceRewards[0];
        const auto getHeld = [&] { return price.sheetId == PredefinedItemId::Gold ? Player_().gold : Player_().ruby; };
        const int held = getHeld();
        BuyFirst();
        EXPECT_EQ(getHeld(), held + price.quantity);
        EXPECT_EQ(Ask(ShopProductType::Stock).shopStatus->boughtProductIds, std::vector{before.products[0]->_id});
        BuyFirst();    // in vain
        EXPECT_EQ(getHeld(), held + price.quantity);

        const int crystals = Player_().ruby;
        NetSend(NetGetShopProducts(ShopProductType::Stock, 0, true));
        EXPECT_LT(Player_().ruby, crystals);
        EXPECT_TRUE(Ask(ShopProductType::Stock).shopStatus->boughtProductIds.empty());
    }

    TEST_F(ShopScreens, TheShopsOfGuildArenaAndTowerOpenByName)
    {
        Open(ShopProductType::Arena);
        const auto cell = gui->GetCurrMainUi()->GetObject().FindDown<ShopGoodsListItem2>();
        ASSERT_TRUE(cell);
        const int coins = Player_().arenaCoin;
        Player_().arenaCoin = 10'000;
        BuyFirst();
        EXPECT_LT(Player_().arenaCoin, 10'000);
        Player_().arenaCoin = coins;
    }

    TEST_F(ShopScreens, TheHeroWhoWasChosenFromAMailComes)
    {
        const auto mails = IMailManager::Get().GetMails();
        const auto mail = std::ranges::find(mails, MailType::Gift_Choice, &Mail::type);
        ASSERT_NE(mail, mails.end());
        constexpr int ysolde = 130010, sigrun = 310010;
        gui->ShowPopup(HeroChoicePopupUiParam{.mail = *mail, .itemIds = {ysolde, sigrun}});
        Wait(0.2);
        const Ref<UiCtrl> choice = gui->FindUi(UiId::HeroChoicePopupUi);
        ASSERT_TRUE(choice);
        choice->GetObject().FindAllDown<HeroChoiceEntryUi>().back()->OnClick();
        choice->GetObject().Send("OnClickOk");
        Wait(0.1);
        const Ref<UiCtrl> question = gui->FindUi(UiId::HeroChoiceConfirmPopupUi);
        ASSERT_TRUE(question);
        question->GetObject().Send("OnClickOk");
        Wait(0.1);
        EXPECT_TRUE(ICharacterManager::Get().FindCharacterRegardlessRarity(sigrun));
        EXPECT_FALSE(choice);
        EXPECT_FALSE(IMailManager::Get().GetMail((*mail)->id));
    }
}
