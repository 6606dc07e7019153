/*
 * Plays the event screens against the offline game: level rewards, limited packages, daily quests,
 * step packages, a failed store purchase and the booster machine. A test usually prepares state
 * through a manager, opens a screen, runs a few frames so that it builds itself, presses a button
 * and reads the manager again. Purchases go through a question on top, which Answer confirms.
 * Clock mode and the event broker are shared by the whole process, so the test that replaces them
 * also puts them back.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/NetLogic.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IStepPackageManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Event/ChargingEventsMainUi.h"
#include "View/GUI/Event/EventQuestPages.h"
#include "View/GUI/PackageShop/ChargingEventsPackageListEntry.h"
#include "tests/Logic/Platform/PhoneTest.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>
#include <cmath>

namespace {
    // The events of a new game without a server and without a store.
    class EventScreens : public OfflineScreensTest {
    protected:
        // Sends a click to whatever popup is on top, so the question must already be open: run a
        // frame after the button that raises it. A failed ASSERT here leaves this helper but not
        // the test that called it.
        void Answer(std::string_view method)
        {
            ASSERT_TRUE(gui->GetTopMostPopupUi());
            gui->GetTopMostPopupUi()->GetObject().Send(std::string(method));
            Frame(0.1);
        }
    };

    TEST_F(EventScreens, RewardsForLevelsWaitUntilTheyAreBoughtAndComeOnce)
    {
        constexpr CashEventType growth = CashEventType::LevelInvest;
        IChargingEventsManager& events = IChargingEventsManager::Get();
        const std::shared_ptr<Quest> first = events.GetQuestByIndex(growth, 0);
        ASSERT_TRUE(first);
        // The goal is reached but the offer is not bought yet, so there must be no red marker.
        first->state = QuestState::RESOLVED;
        EXPECT_FALSE(events.IsRedMarkerByEventType(growth));

        gui->LoadMainUi(UiId::ChargingEventsMainUi);
        Frame(0.1);
        events.SetLevelInvestEventsBuyWhether(growth, true);
        EXPECT_TRUE(events.IsRedMarkerByEventType(growth));
        // A reference, so the checks in the loop read the balance as it is then; before is a copy
        // and stays.
        int& crystals = IPlayerManager::Get().GetPlayerData().ruby;
        const int before = crystals;
        // The second request repeats the first. With 500 crystals before, both rounds must end at
        // 600, not at 700.
        for (int i = 0; i < 2; i++) {
            NetSend(NetCompleteLevelInvestReward(growth, {first->sheetId}));
            EXPECT_EQ(crystals, before + 100);
        }
        EXPECT_EQ(first->state, QuestState::DONE);
        EXPECT_FALSE(events.IsRedMarkerByEventType(growth));
    }

    TEST_F(EventScreens, OnePurchaseUsesUpOneOfEachLimitedPackage)
    {
        // Looks the product and its status up anew at every call, so the same lambda serves before
        // and after the purchase.
        const auto getLeft = [](size_t index) {
            const ILobbyPopUpEventsManager& offers = ILobbyPopUpEventsManager::Get();
            return *ShopProductUtil::GetLeftCount(
                *offers.GetPackageLimitedEditionProducts().at(index), offers.GetPackageLimitedEditionProductsStatuses());
        };
        const Ref<UiCtrl> popup = gui->ShowPopup(UiId::LimitedPackageEventPopupUi);
        Frame(0.1);
        popup->GetObject().FindAllDown<ChargingEventsPackageListEntry>(true).at(1)->OnClickBuyBt();
        Frame(0.1);
        EXPECT_EQ(getLeft(1), 3);    // it asks first
        Answer("OnClickOK");
        // Just the package at index 1 was pressed, yet the first three must all have gone down to
        // 2.
        for (size_t i = 0; i < 3; i++)
            EXPECT_EQ(getLeft(i), 2) << i;
    }

    TEST_F(EventScreens, WhoComesOnTheNextDayCanBePaidAgain)
    {
        const auto getState = [] { return IMissionManager::Get().GetQuests().at(0)->state; };
        IMissionManager::Get().GetQuests().at(0)->state = QuestState::DONE;
        // Dates the quests one day back, so that today counts as the next day when the screen
        // opens.
        Player().dailyQuestDayNo--;
        gui->LoadMainUi(UiId::ChargingEventsMainUi);
        Frame(0.1);
        EXPECT_NE(getState(), QuestState::DONE);
    }

    // Both stay open meanwhile.
    TEST_F(EventScreens, TheNextDayAndTheNextRoundOfEventsShowAtOnce)
    {
        // Moves the server time on by whole days, lets the clock take it over and then runs the
        // one-second update by hand. Online mode and hasGameLogic are global, so both are put back
        // before that update reaches the open screens.
        const auto pass = [this](int days) {
            ClockManager& clock = *ClockManager::Instance;
            FrontInfo::SetOnlineForUnitTest();    // only then it takes a time
            clock.SetServerTime(ClockManager::serverTime() + days * TimeStampConst::Day);
            ClockManager::hasGameLogic = [] { return true; };
            clock.UpdateClock();
            ClockManager::hasGameLogic = nullptr;
            FrontInfo::ClearOnlineMode();
            game->OnLazyUpdate(LazyUpdateType::Every1s);
            Wait();
        };
        // Searches all labels of the world for the exact text and skips inactive ones, so it
        // counts what can be seen, whichever screen it belongs to.
        const auto count = [](const std::string& text) {
            return std::ranges::count_if(world::All<UILabel>(),
                [&](const Ref<UILabel>& label) { return label->GetObject().IsActive() && label->GetText() == text; });
        };
        const Ref<UiCtrl> board = gui->ShowPopup(UiId::NewUsrAttentionUi);
        Wait();
        const auto notReached = count(Tr("미달성"));
        // Without such a label at the start, the comparison after the day change would prove
        // nothing.
        ASSERT_GT(notReached, 0);
        pass(1);
        // One more day counts as reached, so one label fewer says otherwise, and the board was not
        // reopened in between.
        EXPECT_EQ(count(Tr("미달성")), notReached - 1);
        board->Close();

        gui->LoadMainUi(UiId::ChargingEventsMainUi)->GetObject().FindAllDown<ChargingEventsListEntry>().at(2)->OnClickBt();
        // Stands in for the home screen's event queue and counts just the requests for the first
        // purchase greeting; a comparison adds 1 or 0.
        struct Greetings : IHomeEventBroker {
            int firstPurchases = 0;
            void ReserveEvent(HomeEventId id, UiId, UiParamPtr, std::function<void()>) override
            {
                firstPurchases += id == HomeEventId::FirstCharging;
            }
        } greetings;
        IHomeEventBroker::Fill(&greetings);
        pass(20);
        // The broker points to a local object, so it has to be taken out before the test ends.
        IHomeEventBroker::Fill(nullptr);
        EXPECT_EQ(count(Tr("이벤트_종료됨")), 0);
        EXPECT_EQ(greetings.firstPurchases, 0);    // it would open over whatever he looks at
    }

    // The server tells only of what was bought this week.
    TEST_F(EventScreens, StepPackagesBeginAnewWithTheWeek)
    {
        IStepPackageManager& steps = IStepPackageManager::Get();
        const std::shared_ptr<ShopProduct> first = steps.GetAllProducts().at(0);
        // Sold out, but eight days ago. That is longer than a week, so a new week has begun since,
        // on whatever weekday the test runs.
        steps.SetProductStatus(std::make_shared<ProductStatus>(ProductStatus{.productId = first->_id,
            .boughtCount = first->limit,
            .boughtCountTotal = first->limit,
            .lastRenewTime = ClockManager::serverTime() - 8 * TimeStampConst::Day}));
        const Ref<UiCtrl> popup = gui->ShowPopup(UiId::StepPackagePopupUi);
        Frame(0.1);
        popup->GetObject().Send("OnClickPurchseBt");
        Frame(0.1);
        Answer("OnClickOK");
        // The old count must be dropped before the purchase is added: with a limit of 3 the result
        // is 1, not 4.
        EXPECT_EQ(steps.FindProductStatus(first->_id)->boughtCount, 1);
    }

    TEST_F(EventScreens, WhoDoesNotPayInThePhonesStoreMayTryAgain)
    {
        OnPhone on;
        on.LogIn();
        // Makes the scripted store answer each purchase with a failure.
        on.phone.answers["buyInApp"] = [](auto&) { return std::vector<ScriptedPhone::Message>{{"BuyInAppFailure", ""}}; };
        const Ref<UiCtrl> popup = gui->ShowPopup(UiId::LimitedPackageEventPopupUi);
        Frame(0.1);
        // Throws away the calls made so far, so that the count at the end covers the two attempts
        // alone.
        on.TakeCalls();
        for (int i = 0; i < 2; i++) {
            popup->GetObject().FindAllDown<ChargingEventsPackageListEntry>(true).at(1)->OnClickBuyBt();
            Frame(0.1);
            Answer("OnClickOK");
            // The failure has to arrive before the next round, or the second attempt would start
            // while the first is still pending.
            on.phone.SendAnswers();
            Frame(0.1);
        }
        const auto isPurchase = [](const std::string& call) { return call.starts_with("buyInApp embervale."); };
        EXPECT_EQ(2, std::ranges::count_if(on.TakeCalls(), isPurchase));
    }

    TEST_F(EventScreens, TheReelsOfTheBoosterRestOnWhatThePlayerWon)
    {
        const Ref<UiCtrl> machine = gui->ShowPopup(UiId::RubyBoosterEventPopupUi);
        Frame(0.1);
        const int price = ILobbyPopUpEventsManager::Get().GetRubyBoosterRequireCount(0);
        const int before = IPlayerManager::Get().GetPlayerData().ruby;
        machine->GetObject().Send("OnClickHandle");
        // The price is paid in the same step as the prize comes in, so it is added back: 500
        // before, a price of 100 and 520 after mean 120 won.
        const int won = IPlayerManager::Get().GetPlayerData().ruby - before + price;
        ASSERT_GT(won, 0);
        double seconds = 0;
        // Runs until another popup covers the machine, which should take four to six seconds. The
        // limit of ten keeps a machine that never stops from hanging the test.
        for (; gui->GetTopMostPopupUi() == machine && seconds < 10; seconds += 0.05)
            Frame(0.05);
        EXPECT_NEAR(seconds, 5, 1);

        int shown = 0;    // from the first digit to the last, each a tenth of its strip
        // Reads the number off the reels in the order they are found. An offset of 0.8 is 9 - 8 =
        // 1 and one of 0.5 is 9 - 5 = 4, which together make 14. Rounding absorbs float errors in
        // the offset.
        for (const Ref<UITexture>& reel : machine->GetObject().FindAllDown<UITexture>(true))
            if (reel->GetTexture() && reel->GetTexture()->name.find("SlotDigits") != std::string::npos)
                shown = shown * 10 + int(std::lround(9 - reel->GetUvRect().y * 10));
        EXPECT_EQ(shown, won);
    }
}
