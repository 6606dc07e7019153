/*
 * Sends one hero on an expedition with the popup open, lets it end and collects the reward. The
 * state goes from Playing back to Wait, and the end is reached by passing a time to UpdateState
 * instead of waiting for it.
 */
#include "Ports/ICharacterManager.h"
#include "Ports/IExpeditionManager.h"
#include "Protocol/ExpeditionCommands.h"
#include "View/GUI/Expedition/ExpeditionReadyPopupUiParam.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

TEST_F(OfflineScreensTest, HeroesComeHomeFromAnExpeditionWithRewards)
{
    constexpr int anyStars = 1000;
    const Ref<UiCtrl> popup = gui->ShowPopup(ExpeditionReadyPopupUiParam{.starPoint = anyStars});
    Wait();
    const auto place = IExpeditionManager::Get().GetData().back();
    const int64_t hero = ICharacterManager::Get().GetCharacterList().front()->charNo;
    NetSend(NetExpeditionEnter(place->sheetId, 1, {hero}));
    Wait(2);
    const auto getState = [&] { return IExpeditionManager::Get().FindExpeditionData(place->sheetId)->state; };
    EXPECT_EQ(ExpeditionState::Playing, getState());

    // The end time itself counts as finished: one tick earlier nothing changes, and at the exact
    // value the update reports a change.
    EXPECT_FALSE(IExpeditionManager::Get().UpdateState(place->sheetId, place->endTime - 1));
    EXPECT_TRUE(IExpeditionManager::Get().UpdateState(place->sheetId, place->endTime));
    popup->GetObject().Send("OnClickBattleReawrd");
    Wait(1);
    EXPECT_TRUE(gui->FindCurrPopupUi(UiId::RewardPopupUi));
    EXPECT_EQ(ExpeditionState::Wait, getState());
}
