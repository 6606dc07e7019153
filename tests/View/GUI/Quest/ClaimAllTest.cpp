/*
 * Tests claiming in passes, and the notice of a finished mission. ClaimAll asks one callback for
 * the ids that wait and sends them through another, then begins again until nothing waits or an
 * answer brings no rewards. The fixture plays the server: Answer() changes the waiting ids that
 * the next pass reads. As it answers at once, the whole run is over when Claim() returns.
 */
#include "View/GUI/Quest/ClaimAll.h"

#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Quest/DailyMissionPopupUiCtrl.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <set>

// A server with two missions; both together open a box.
class ClaimAllTest : public ScreensTest {
protected:
    CompleteQuestResult Answer(const ClaimAll::Ids& ids)
    {
        requests++;
        CompleteQuestResult result;
        // The ids stay in waiting here, so a claim that went by waiting alone would never end.
        if (!givesRewards)
            return result;
        for (const int id : ids) {
            waiting.erase(id);
            result.basicRewards.emplace_back(RewardType::General, 10, PredefinedItemId::Gem);
        }
        // Comes after the loop has erased both ids, so the next pass finds the box alone.
        if (ids.size() == 2)
            waiting = {box};
        return result;
    }
    void Claim()
    {
        claimAll.Start({[this] { return ClaimAll::Ids(waiting.begin(), waiting.end()); },
            [this](const ClaimAll::Ids& ids, const ClaimAll::OnResult& onResult, const IResponseErrorProcess&) {
                onResult(Answer(ids));
            }});
    }

    static constexpr int box = 3;
    ClaimAll claimAll;
    std::set<int> waiting = {1, 2};
    bool givesRewards = true;
    int requests = 0;
};

TEST_F(ClaimAllTest, WhatAPassOpensIsTakenToo)
{
    Claim();
    // The first pass takes 1 and 2, the second the box.
    EXPECT_EQ(requests, 2);
    EXPECT_TRUE(waiting.empty());
    EXPECT_FALSE(claimAll.IsRunning());
    const Ref<UiCtrl> popup = gui->FindCurrPopupUi(UiId::RewardPopupUi);
    ASSERT_TRUE(popup);
    const auto* shown = popup->GetUiParam().As<RewardPopupUiParam>();
    ASSERT_EQ(shown->rewardArray.size(), 2u);    // pass by pass
    // Two missions of 10 gems each are added up to 20, while the box of the second pass stays
    // apart.
    EXPECT_EQ(shown->rewardArray[0].quantity, 20);
    EXPECT_EQ(shown->rewardArray[1].quantity, 10);
}

// With a full inventory, for instance.
TEST_F(ClaimAllTest, AServerThatGivesNothingIsNotAskedForEver)
{
    givesRewards = false;
    Claim();
    EXPECT_EQ(requests, 1);
    EXPECT_FALSE(claimAll.IsRunning());
    EXPECT_FALSE(gui->FindCurrPopupUi(UiId::RewardPopupUi));
    EXPECT_TRUE(gui->FindCurrPopupUi(UiId::MsgBoxUi));
}

TEST_F(OfflineScreensTest, AMissionsNoticeWaitsUntilThePopupIsClosed)
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowMsgBox("", "?");
    const Ref<UiCtrl> notice = GuiManager::Get().LoadStaticUi(
        UiId::DailyMissionPopupUi, DailyMissionPopupUiParam{.quest = std::make_shared<Quest>(201000, QuestState::DONE, 1, 1)});
    ASSERT_TRUE(notice);
    const Object& box = notice->GetObject().FindDown<UITweener>(true)->GetObject();
    Wait(5);
    ASSERT_TRUE(notice);
    EXPECT_FALSE(box.IsActive());
    popup->Close();
    Wait(1);
    ASSERT_TRUE(notice);
    EXPECT_TRUE(box.IsActive());
    GuiManager::Get().ShowMsgBox("", "?");    // what comes later doesn't make it begin anew
    // Five seconds have now gone by since the first popup was closed, and the notice is gone
    // although a new message box is open.
    Wait(4);
    EXPECT_FALSE(notice);
}
