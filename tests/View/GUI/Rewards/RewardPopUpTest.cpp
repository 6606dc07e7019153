/*
 * Plays the reward popup through simulated time and watches it by the places of its entries, its
 * Close button and whether its Ref still holds. Rewards come in pages: OnClickCloseBt turns to the
 * next page while some are left and closes the popup after the last. A new hero is shown on a main
 * screen of its own before the popup may go.
 */
#include "DB/GearItemDB.h"
#include "View/GUI/Rewards/RewardPopUpUiCtrl.h"
#include "View/GUI/Rewards/SummonProgressUi.h"
#include "tests/View/GUI/Base/Screens.h"

class RewardPopUpTest : public ScreensTest {
protected:
    void Open(int count)
    {
        const int gear = GearItemDB::Get().GetAllDefs().front()->id;
        popup = gui->ShowPopup(RewardPopupUiParam{.rewardArray = {Reward(RewardType::Gear, count, gear)}})
                    ->GetObject()
                    .Get<RewardPopUpUiCtrl>();
    }
    void Wait(double seconds)
    {
        for (double t = 0; t < seconds; t += 0.05)
            Frame(0.05);
    }
    // Sorted, because the order in which the entries are found need not be that on the screen.
    std::vector<float> GetPlaces() const
    {
        std::vector<float> places;
        for (const Ref<RewardEntryUiCtrl>& entry : popup->GetObject().FindAllDown<RewardEntryUiCtrl>())
            places.push_back(entry->GetObject().GetLocalPosition().x);
        std::ranges::sort(places);
        return places;
    }
    bool CanGoOn() const { return popup->FindButton("Close")->IsButtonEnabled(); }

    Ref<RewardPopUpUiCtrl> popup;
};

TEST_F(RewardPopUpTest, SixToAPageThenItCloses)
{
    Open(8);
    EXPECT_FALSE(CanGoOn());
    Wait(2);
    EXPECT_TRUE(CanGoOn());
    EXPECT_EQ(6u, GetPlaces().size());
    popup->OnClickCloseBt();
    Wait(1);
    // Of 8 rewards 6 were on the first page; the 2 that are left stand evenly about the middle, at
    // -62 and 62.
    EXPECT_EQ((std::vector<float>{-62, 62}), GetPlaces());
    popup->OnClickCloseBt();
    Wait(0.1);
    EXPECT_FALSE(popup);
}

TEST_F(RewardPopUpTest, ANewHeroIsPresentedOnceBeforeItCloses)
{
    const Reward hero(RewardType::Character, 1, 110010);
    Reward second = hero;    // turned into soul stones
    second.changeQuantity = 30;
    popup = gui->ShowPopup(RewardPopupUiParam{.rewardArray = {hero, hero, second}})->GetObject().Get<RewardPopUpUiCtrl>();
    Wait(2);
    popup->OnClickCloseBt();
    Wait(2);
    ASSERT_EQ(UiId::SummonProgressUi, gui->GetCurrMainUiId());
    // The popup lives on beneath the presentation and goes only when that is over.
    EXPECT_TRUE(popup);
    const auto presentation = gui->GetCurrMainUi()->GetObject().Get<SummonProgressUi>();
    presentation->OnClickOK();
    presentation->OnClickOK();    // the second touch counts for nothing
    Wait(2);
    EXPECT_NE(UiId::SummonProgressUi, gui->GetCurrMainUiId());
    EXPECT_FALSE(popup);
}

// Hidden screens lose their routines.
TEST_F(RewardPopUpTest, AnInterruptedRevealShowsEverythingOnReturn)
{
    Open(4);
    // Stops in the middle of the reveal, so that the hidden popup has entries still to show.
    Wait(0.4);
    gui->PushUi(UiPush::PushAll);
    Wait(0.2);
    gui->PopUi();
    Wait(0.1);
    EXPECT_TRUE(CanGoOn());
}
