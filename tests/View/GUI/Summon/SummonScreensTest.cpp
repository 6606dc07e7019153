#include "DB/ShopDB.h"
#include "Entity/TimedEvent.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Shop/ShopUiParam.h"
#include "View/GUI/Summon/GachaProgressUi.h"
#include "View/GUI/Summon/SummonGearUi.h"
#include "View/GUI/Summon/SummonMainUi_Renewal1.h"
#include "View/GUI/Summon/SummonUi.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

namespace {
    // The summon screen of a new game without a server.
    class SummonScreens : public OfflineScreensTest {
    protected:
        void SetUp() override
        {
            OfflineScreensTest::SetUp();
            Crystals() = 2000;
        }

        // A reference into the player's data: the tests set the crystals through it as well as
        // read them.
        static int& Crystals() { return IPlayerManager::Get().GetPlayerData().ruby; }

        void Open(int shortcutIndex)
        {
            gui->LoadMainUi(SummonMainUiParam{.shortcutIndex = shortcutIndex}, UiPush::Push);
            Wait(0.2);
        }
        void Click(const Ref<UiCtrl>& screen, std::string_view id)
        {
            const Ref<UISmartButton> button = screen->FindButton(id);
            // An ASSERT leaves only this helper. The test goes on, and fails at its end or at what
            // it checks next.
            ASSERT_TRUE(button) << id;
            button->GetObject().Send("OnClick");
            Wait(0.1);
        }
        void Answer(bool isOk)
        {
            ASSERT_TRUE(gui->GetTopMostPopupUi());
            gui->GetTopMostPopupUi()->GetObject().Send(isOk ? "OnClickOK" : "OnClickCancel");
            Wait(0.1);
        }
        Ref<GachaProgressUi> Cards()
        {
            // Null while no card screen exists. TurnCards doesn't ask, so the cards must be open
            // before it is called.
            const Ref<UiCtrl> cards = gui->FindUi(UiId::GachaProgressUi);
            return cards ? cards->GetObject().Get<GachaProgressUi>() : nullptr;
        }
        // Turns all cards; says how many heroes have stepped forward.
        int TurnCards()
        {
            int presented = 0;
            // At most 200 rounds of half a second, so cards that never finish can't hang the test.
            // The caller checks for AllOpened where that matters.
            for (int i = 0; i < 200 && Cards()->GetState() != GachaProgressUi::State::AllOpened; i++) {
                Wait(0.5);
                if (gui->GetCurrMainUiId() == UiId::SummonProgressUi) {
                    presented++;
                    // The presentation covers the cards and must be closed before they turn on.
                    // Each one closed is one hero counted.
                    gui->GetCurrMainUi()->Close();
                }
            }
            return presented;
        }
    };

    TEST_F(SummonScreens, EachNewHeroStepsForwardOnceAndTheSummonCanBeRepeated)
    {
        Open(ShortcutIndexer::summonTab);
        const size_t before = ICharacterManager::Get().GetCharacterList().size();
        Click(gui->GetCurrMainUi(), "AdvancedCardBuy10");
        Answer(true);
        // Ten cards cost 1,350 crystals: 2,000 - 1,350 = 650.
        EXPECT_EQ(Crystals(), 650);
        ASSERT_TRUE(Cards());
        const int presented = TurnCards();
        // Only heroes that were new make the list longer, so a hero drawn twice must not step
        // forward twice.
        EXPECT_EQ(size_t(presented), ICharacterManager::Get().GetCharacterList().size() - before);
        ASSERT_EQ(Cards()->GetState(), GachaProgressUi::State::AllOpened);

        // Just enough for one more round, which leaves 0.
        Crystals() = 1350;
        const Ref<GachaProgressUi> first = Cards();
        first->OnClickRedoBt();
        Answer(true);
        // The repeated summon brings a new card screen and the old one is gone, so Cards() must be
        // asked again from here on.
        EXPECT_FALSE(first);
        EXPECT_EQ(Crystals(), 0);
        TurnCards();
        Cards()->OnClickRedoBt();    // nothing left: the cards stay
        Answer(true);
        // The yes to the summon leads to a second question, as the crystals don't suffice. Saying
        // no to it leaves the old cards open.
        Answer(false);
        ASSERT_TRUE(Cards());
        Cards()->OnClickOK();
        Wait(0.1);
        EXPECT_EQ(gui->GetCurrMainUiId(), UiId::SummonMainUi_Renewal1);
    }

    TEST_F(SummonScreens, NewCardsReplaceThoseThatAnotherScreenHides)
    {
        const auto summon = [this] {
            Open(ShortcutIndexer::summonTab);
            Click(gui->GetCurrMainUi(), "AdvancedCardBuy10");
            Answer(true);
            TurnCards();
        };
        summon();
        gui->LoadMainUi(ShopUiParam{}, UiPush::Push);    // for more crystals
        // After the first summon 650 are left, too few for the second.
        Crystals() = 2000;
        summon();
        Cards()->OnClickOK();
        Wait(0.1);
        EXPECT_EQ(gui->GetCurrMainUiId(), UiId::SummonMainUi_Renewal1);
        // Beneath the summon screen comes the shop, not the first cards: the second summon took
        // those out of the stack.
        gui->GetCurrMainUi()->Close();
        Wait(0.1);
        EXPECT_EQ(gui->GetCurrMainUiId(), UiId::ShopMainUi);
    }

    TEST_F(SummonScreens, TheBonusOfAnEventCanBeTakenOnceItsGoalIsReached)
    {
        struct Events : IChargingEventsManager {
            // Held by pointer and handed out as it is, so the test can change the state under the
            // panel later.
            std::shared_ptr<Quest> quest = std::make_shared<Quest>(7, QuestState::GOING, 10, 3);
            QuestInfo info{._id = 7, .rewards = {Reward(RewardType::Soul, 20, 511001)}};    // of Bram
            std::shared_ptr<TimedEvent> GetEventListByType(CashEventType) const override
            {
                return std::make_shared<TimedEvent>();
            }
            int GetQuestCount(CashEventType) const override { return 1; }
            std::shared_ptr<Quest> GetQuestByIndex(CashEventType, int) const override { return quest; }
            const QuestInfo* GetQuestInfoById(CashEventType, int) const override { return &info; }
        } events;
        // The port now points to a local object, so it must be emptied before the test ends.
        IChargingEventsManager::Fill(&events);
        Open(ShortcutIndexer::summonTab);
        const Object& screen = gui->GetCurrMainUi()->GetObject();
        const Ref<AdvancedSummonBonusEventUi> panel = screen.FindDown<AdvancedSummonBonusEventUi>(true);
        const Ref<SummonUi> page = screen.FindDown<SummonUi>();
        const auto canAccept = [&] {    // its last button
            return panel->GetObject().FindAllDown<UISmartButton>(true).back()->IsButtonEnabled();
        };
        EXPECT_TRUE(panel->IsShown());
        // The page shows the hero whose soul stones the event gives.
        EXPECT_EQ(page->figure, "Bram");
        EXPECT_FALSE(canAccept());

        events.quest->state = QuestState::RESOLVED;
        // The quest was changed behind the panel's back. Called by hand, this makes it look again
        // and free the button.
        panel->OnEnableUI();
        EXPECT_TRUE(canAccept());
        events.quest->state = QuestState::DONE;
        // Once the bonus has been taken the page puts the whole panel away, not just its button.
        page->Refresh();
        EXPECT_FALSE(panel->IsShown());
        IChargingEventsManager::Fill(nullptr);
    }

    TEST_F(SummonScreens, AllStonesOfAJobAreOfferedAtOnceAndThenNone)
    {
        constexpr int stone = 305000;
        Open(ShortcutIndexer::fighterStoneSummonTab);
        const int stones = IItemManager::Get().GetStackItemQuantity(stone);
        // With a single stone, a summon that takes one and a summon that takes all would look the
        // same.
        ASSERT_GT(stones, 1);
        Click(gui->GetCurrMainUi(), "Summon0");
        ASSERT_TRUE(Cards());
        EXPECT_EQ(IItemManager::Get().GetStackItemQuantity(stone), 0);
        TurnCards();
        Cards()->OnClickOK();
        Wait(0.2);
        EXPECT_FALSE(gui->GetCurrMainUi()->FindButton("Summon0")->IsButtonEnabled());
        // Stones pay for this summon, so the crystals are as SetUp left them.
        EXPECT_EQ(Crystals(), 2000);
    }

    TEST_F(SummonScreens, TheDiscShowsTenMaterialsAndLetsThePlayerGoAgain)
    {
        Open(ShortcutIndexer::itemSummon);
        const Ref<SummonGearUi> page = gui->GetCurrMainUi()->GetObject().FindDown<SummonGearUi>();
        ASSERT_TRUE(page);
        constexpr int ticket = 600036;
        ASSERT_EQ(IItemManager::Get().GetStackItemQuantity(ticket), 1);
        // The one ticket pays for these ten, so the crystals stay at 2,000. The later round has no
        // ticket and costs 540, which leaves 1,460.
        page->OnClickTenBuyBt();
        EXPECT_EQ(IItemManager::Get().GetStackItemQuantity(ticket), 0);
        EXPECT_TRUE(page->InterLocking);
        page->OnClickTenBuyBt();    // in vain while the disc turns
        EXPECT_EQ(Crystals(), 2000);
        // The disc takes its time: look every half second, for 30 seconds at most.
        for (int i = 0; i < 60 && !gui->FindUi(UiId::RewardPopupUi); i++)
            Wait(0.5);
        ASSERT_TRUE(gui->FindUi(UiId::RewardPopupUi));
        gui->CloseUi(gui->FindUi(UiId::RewardPopupUi));
        Wait(0.1);
        // The page is free again only after the popup with the rewards is closed.
        EXPECT_FALSE(page->InterLocking);
        page->OnClickTenBuyBt();
        EXPECT_EQ(Crystals(), 1460);
    }
}
