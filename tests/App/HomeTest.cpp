// What a player does in the realm before he leaves for a fight.
#include "tests/App/Road.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Ui/UICamera.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/ViewSettings.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Home/BuildingLookHelper.h"
#include "View/Guildwar/GuildwarSceneManager.h"

#include <gtest/gtest.h>

namespace {
    // Holds a touch on the forge for two seconds, and compares where the camera stands before,
    // during and after the visit.
    TEST(HomeTest, TheCameraFliesToABuildingThatIsHeldAndBack)
    {
        Road road;
        road.Start();
        road.Tap("_enterExploreBtn");    // closes what greets the player
        road.GoHome();
        const Ref<Object> camera = &IMainFrame::Get().GetWorldCamera()->GetObject();
        // A copy, not a reference: the camera moves on, and both later distances are measured from
        // this place.
        const Vec3 place = camera->GetPosition();
        UICamera::Press(0, {1010, 190});    // the forge
        road.Wait(2);
        UICamera::Release(0);
        road.WaitFor(UiId::HomeBuildingLockUi, 3);
        road.Wait(0.5);
        EXPECT_GT((camera->GetPosition() - place).Length(), 5);
        // A touch on an empty place ends the visit. The two seconds leave time for the flight
        // back, which must end within 0.01 of the start.
        road.Press({640, 20});
        road.Wait(2);
        EXPECT_FALSE(road.IsOpen(UiId::HomeBuildingLockUi));
        EXPECT_LT((camera->GetPosition() - place).Length(), 0.01f);
        road.Tap("_enterExploreBtn");
        // The message is built only when the check fails, and then the list has a first error;
        // front() is not called on an empty one.
        EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
    }

    TEST(HomeTest, TheInterfaceLeavesWhoeverOnlyLooksOnAndComesBackAtATouch)
    {
        Road road;
        road.Start();
        road.Tap("_enterExploreBtn");    // closes what greets the player
        road.GoHome();
        const Vec2 explore{1150, 60}, challenge{966, 60}, attendance{46, 505}, empty{640, 20};
        // Checked before the wait as well, so that a miss later on means that the button has left
        // and not that its place is wrong.
        for (const Vec2 button : {explore, challenge, attendance})
            EXPECT_TRUE(UICamera::HitTest(button));
        // Two seconds more than the setting, for the interface to move out after the time is up.
        road.Wait(ViewSettings::Get().uiParkingTime + 2);
        for (const Vec2 button : {explore, challenge, attendance})
            EXPECT_FALSE(UICamera::HitTest(button));
        // Nothing lies under this touch, so it wakes the interface without opening a screen.
        road.Press(empty);
        road.Wait(1);
        for (const Vec2 button : {explore, challenge, attendance})
            EXPECT_TRUE(UICamera::HitTest(button));
        road.Tap("Bag");
        road.WaitFor(UiId::InvenMainUi, 5);
        EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
    }

    TEST(HomeTest, TheBarIsThereAgainWhenTheRestingRealmIsLeftWithoutATouch)
    {
        Road road;
        road.Start();
        road.Tap("_enterExploreBtn");    // closes what greets the player
        road.GoHome();
        road.Wait(ViewSettings::Get().uiParkingTime + 2);
        // Called directly and not by a button, because a touch would bring the interface back
        // before the realm is left.
        EnterGuildwar();
        road.WaitFor(UiId::GuildwarMainUi, 10);
        road.Wait(1);
        // The place of the way back on the bar. If the bar had stayed hidden after the realm, this
        // touch would lead nowhere and the wait for home would fail.
        const Vec2 back{42, 683};
        road.Press(back);
        road.WaitFor(UiId::HomeMainUi, 10);
    }

    // The fight takes the scene away, and the lobby outlives it on the way back over the map.
    TEST(HomeTest, ItsBuildingsStandAgainAfterAFight)
    {
        // Adds up the direct children of three buildings. The lambda looks the buildings up anew
        // at each call, since the fight replaces the scene and with it the objects counted before.
        const auto countParts = [] {
            size_t parts = 0;
            for (const char* name : {"Castle", "Barracks", "GuildHall"})
                parts += BuildingLookHelper::Find(name)->GetObject().GetChildren().size();
            return parts;
        };
        Road road;
        road.Start();
        const size_t whole = countParts();
        road.Tap("_enterExploreBtn");
        road.TapStage(10101);
        road.Fight();
        road.GoHome();
        // Equal, not merely at least as many: missing parts and parts added twice both show.
        EXPECT_EQ(countParts(), whole);
        EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
    }

    TEST(HomeTest, EachOfferAndEventOpensFromItsButton)
    {
        Road road;
        road.Start();
        for (const char* button :
            {"OpenEventBt", "ChargingEventBt", "NewAttentionBt", "FirstChargingEventBt", "NewHeroEventBt", "RubyBoosterEventBt",
                "Icon_ConnectHours_Event", "StarterPackageBt", "StepPackageBt", "_guideBtn", "_attentionBt"}) {
            road.Tap(button);
            road.Wait(0.5);
            // Some buttons open a popup, others replace the home screen; either counts. The name
            // of the button is printed on failure, as the loop would otherwise hide which one it
            // was.
            EXPECT_TRUE(GuiManager::Get().GetTopMostPopupUi() || !road.IsOpen(UiId::HomeMainUi)) << button;
            // Back to home after each button, so that the next one is there to be tapped.
            road.GoHome();
        }
        EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
    }

    TEST(HomeTest, WhatWaitsForThePlayerIsTakenOnce)
    {
        Road road;
        const auto getGems = [] { return IPlayerManager::Get().GetPlayerData().cash(); };
        // Presses a place where something was taken before and reports whether neither a reward
        // popup nor a change in gems came of it. It goes by pixels, so it does not depend on a
        // button still being there.
        const auto takesNothing = [&](Vec2 pixel) {
            const auto before = getGems();
            road.Press(pixel);
            road.Wait(1);
            return !road.IsOpen(UiId::RewardPopupUi) && getGems() == before;
        };
        road.Start();
        road.Tap("_rewardIconSp");    // the castle's box
        road.WaitFor(UiId::RewardPopupUi, 5);
        road.Tap("_okbt");
        EXPECT_TRUE(takesNothing({800, 325}));    // the next one comes later

        road.Press({1136, 684});    // the mail
        road.WaitFor(UiId::MailMainUi, 5);
        // Counted after the castle's reward, so the 1000 gems are those of the mail alone.
        const auto before = getGems();
        road.Tap("_excuteAllBt");
        road.WaitFor(UiId::RewardPopupUi, 5);
        EXPECT_EQ(getGems() - before, 1000);
        road.Tap("_okbt");
        EXPECT_TRUE(takesNothing({1126, 610}));
        EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
    }
}
