// What hands do by mistake, or at the wrong moment.
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIWidget.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/ViewSettings.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/ComboMenuUiCtrl.h"
#include "View/GUI/Controls/DropDownUi.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Shop/ShopGoodsListItem2.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

// Offers places on the screen besides the names that road taps, so that a test can press where
// something was or will be.
class HandsRoadTest : public testing::Test {
protected:
    // One test changes the window's size, and the next one must find the usual one.
    ~HandsRoadTest() override { screen::SetSize(1280, 720); }
    // Starts at home and goes through the door's button; an empty name stays at home.
    void Open(const char* door)
    {
        road.Start();
        road.GoHome();
        if (*door)
            road.Tap(door);
        road.Wait(2);
    }
    static Vec2 GetPixel(const Object& object)
    {
        // The widget's centre goes through the camera of the interface, which turns it into the
        // pixels that Press expects.
        const Ref<Camera> camera = UICamera::All().front()->GetObject().Get<Camera>();
        const Vec3 place = camera->WorldToScreen(object.FindDown<UIWidget>()->GetWorldCenter());
        return {place.x, place.y};
    }
    // Matches the button's id or its object's name and skips inactive ones. Throws if none fits,
    // so a test can't press at a made-up place.
    static Vec2 FindButton(std::string_view id)
    {
        for (const Ref<UISmartButton>& button : UiCtrl::rootUiCtrl->GetObject().FindAllDown<UISmartButton>())
            if (button->GetObject().IsActive() && (button->_btId == id || button->GetObject().name == id))
                return GetPixel(button->GetObject());
        throw std::runtime_error("There is no " + std::string(id));
    }
    Road road;
};

TEST_F(HandsRoadTest, TheRestingRealmsBarsComeBackInAWindowOfAnotherShape)
{
    Open("");
    // Two more than the parking time, so the bars have gone to rest before the window changes.
    road.Wait(ViewSettings::Get().uiParkingTime + 2);
    // From 16:9 to 4:3, so places worked out for the old width no longer fit.
    screen::SetSize(960, 720);
    road.Wait(1);
    road.Press({480, 400});
    road.Wait(2);
    EXPECT_GT(FindButton("Shop").y, 0);
}

// "Buy" comes up where the goods were.
TEST_F(HandsRoadTest, ADoubleTapOnGoodsBuysNothing)
{
    Open("Shop");
    road.Press(GetPixel(UiCtrl::rootUiCtrl->GetObject().FindDown<ShopGoodsListItem2>()->GetObject()));
    road.Wait(1);
    // Opened just to learn where "Buy" lies. The place is kept as plain pixels and stays usable
    // after the window is closed.
    const Vec2 buy = FindButton("Ok");
    road.PressBack();
    road.Wait(1);
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // Copies, while player is a reference: the checks below would see a purchase.
    const int gold = player.gold, ruby = player.ruby;
    road.Press(buy);
    road.Press(buy);
    road.Wait(1);
    EXPECT_EQ(gold, player.gold);
    EXPECT_EQ(ruby, player.ruby);
}

TEST_F(HandsRoadTest, AMessageThatComesUnderAFingerStays)
{
    Open("");
    // The finger goes down on the shop's button and is lifted after the box has come. That release
    // must neither close the box nor open the shop.
    UICamera::Press(0, FindButton("Shop"));
    road.Wait(0.1);
    talk::Tell("The kingdom was founded.");
    road.Wait(0.3);
    UICamera::Release(0);
    road.Wait(2);
    EXPECT_TRUE(GuiManager::Get().GetTopMostPopupUi()) << road.Describe();
    EXPECT_EQ(UiId::HomeMainUi, GuiManager::Get().GetCurrMainUiId());
}

TEST_F(HandsRoadTest, TheBackKeyClosesAnOpenMenuBeforeTheScreen)
{
    // Presses back twice: the first may close just the menu and leave the screen, the second leads
    // home.
    const auto expectToStay = [this](UiId screen) {
        for (const UiId expected : {screen, UiId::HomeMainUi}) {
            road.Wait(1);
            road.PressBack();
            road.Wait(1);
            EXPECT_EQ(expected, GuiManager::Get().GetCurrMainUiId());
        }
    };
    Open("Bag");
    UiCtrl::rootUiCtrl->GetObject().FindDown<ComboMenuUiCtrl>()->OnClickSortTypeBt();
    expectToStay(UiId::InvenMainUi);
    road.Tap("Characters");
    road.Wait(1);
    UiCtrl::rootUiCtrl->GetObject().FindDown<DropDownUi>()->OnClick();
    expectToStay(UiId::BarrackMainUi);
}

TEST_F(HandsRoadTest, KeysAreForTheBoxThatHasComeAboveTheChat)
{
    Open("");
    const Ref<UiCtrl> chat = GuiManager::Get().ShowPopup(UiId::ChatMainUi);
    road.Wait(1);
    // The chat's input is selected and would take the keys, yet back has to close the box above it
    // and leave the chat open.
    chat->GetObject().FindDown<UIInput>()->SetSelected(true);
    talk::Tell("The kingdom was founded.");
    road.Wait(1);
    ASSERT_TRUE(road.IsOpen(UiId::MsgBoxUi));
    road.PressBack();
    road.Wait(1);
    EXPECT_FALSE(road.IsOpen(UiId::MsgBoxUi));
    EXPECT_TRUE(road.IsOpen(UiId::ChatMainUi));
}
