/*
 * Resizes the window and checks what follows: the shape chosen, the camera's viewport and field of
 * view, and the place of docked objects. The manager is added to the root in SetUp, and Resize
 * lets some frames pass so that the change can reach the layouts. Positions are compared as
 * distances to a screen edge, because the local coordinates themselves change with the width. Most
 * tests run with the mayReshape check taken out; the last one puts it back.
 */
#include "Engine/Ui/Layout/Layouts.h"
#include "View/Camera/CameraResolutionAnchor.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Popups/NpcDialogUi.h"
#include "tests/View/GUI/Base/Screens.h"

class ResolutionTest : public ScreensTest {
protected:
    void SetUp() override
    {
        ScreensTest::SetUp();
        resolution = root->Add<ResolutionManager>();
        // Without this check an open screen could hold back the new shape, and the tests that
        // resize under one would see the old layout.
        mayReshape = std::exchange(ResolutionManager::mayReshape, nullptr);
    }
    void TearDown() override
    {
        ScreensTest::TearDown();
        // Comes after the base has taken the screens down, so that no remembered layout reaches
        // the next test.
        layouts::ForgetAll();
    }
    void Resize(int width, int height)
    {
        screen::SetSize(width, height);
        for (int i = 0; i < 3; i++)
            Frame();
    }
    Ref<ResolutionManager> resolution;
    std::function<bool()> mayReshape;    // the screens' word
};

TEST_F(ResolutionTest, PicksTheClosestShapeAndCutsTheRest)
{
    // The viewport is given in parts of the window. 3000x1000 is wider than the widest shape,
    // 2960/1440 = 2.0556, so 2.0556/3 = 0.6852 of the width is used and half of the rest, 0.1574,
    // lies on the left. 1000x1000 is too high for 4:3: 750 of 1000 rows are used, with 0.125 left
    // free at either end.
    const struct {
        int width, height;
        ScreenRatioType ratio;
        Rect viewport;
    } cases[] = {{1920, 1080, ScreenRatioType::SR_16_9, {0, 0, 1, 1}}, {2960, 1440, ScreenRatioType::SR_185_9, {0, 0, 1, 1}},
        {2048, 1536, ScreenRatioType::SR_4_3, {0, 0, 1, 1}}, {3000, 1000, ScreenRatioType::SR_185_9, {0.1574f, 0, 0.6852f, 1}},
        {1000, 1000, ScreenRatioType::SR_4_3, {0, 0.125f, 1, 0.75f}}};
    for (const auto& c : cases) {
        Resize(c.width, c.height);
        EXPECT_EQ(c.ratio, resolution->GetCurrRatioType()) << c.width;
        const Rect viewport = Camera::All()[0]->viewport;
        EXPECT_NEAR(c.viewport.x, viewport.x, 0.001) << c.width;
        EXPECT_NEAR(c.viewport.y, viewport.y, 0.001) << c.width;
        EXPECT_NEAR(c.viewport.width, viewport.width, 0.001) << c.width;
        EXPECT_NEAR(c.viewport.height, viewport.height, 0.001) << c.width;
    }
}

TEST_F(ResolutionTest, TheCameraOfABattleFollowsTheShape)
{
    const Ref<Camera> camera = world::Create("Battle")->Add<Camera>();
    camera->GetObject().Add<CameraResolutionAnchor>()._type = CameraResolutionType::Battle;
    // At a height of 720 these widths are 16:9 and 4:3, so the camera has to take a field of view
    // from two different definitions.
    for (const int width : {1280, 960}) {
        Resize(width, 720);
        EXPECT_EQ(resolution->GetCurrResolutionDef().fovBattle, camera->fieldOfView) << width;
    }
}

TEST_F(ResolutionTest, WhatIsDockedStaysAtItsEdge)
{
    const auto distance = [&](const Ref<UiCtrl>& ui) {    // of the back button to the left edge
        const Ref<UISmartButton> button = ui->FindButton("Close");
        // Local x counts from the middle of the root, so adding half the screen's width turns it
        // into the distance from the left edge.
        return root->ToLocal(button->GetObject().GetPosition()).x + resolution->GetCurrScreenBounds().x / 2;
    };
    const Ref<UiCtrl> before = gui->LoadMainUi(UiId::TestMainUi2);
    const float wanted = distance(before);
    Resize(2960, 1440);
    EXPECT_NEAR(wanted, distance(before), 0.01);
    // Hides the screen while the shape changes, so it has to catch up when PopUi shows it.
    gui->PushUi(UiPush::Push);
    Resize(1280, 720);
    gui->PopUi();    // it was hidden meanwhile
    EXPECT_NEAR(wanted, distance(before), 0.01);
    gui->LoadMainUi(UiId::TestMainUi1);
    EXPECT_NEAR(wanted, distance(gui->LoadMainUi(UiId::TestMainUi2)), 0.01);
}

TEST_F(ResolutionTest, WhatAScreenHasMovedStaysWhereItIs)
{
    const Ref<Object> button = &gui->LoadMainUi(UiId::TestMainUi2)->FindButton("Close")->GetObject();
    // The shift is made after the layout has placed the button, so a later layout must carry the
    // 50 units along and not return to the designed place.
    button->SetLocalPosition(button->GetLocalPosition() + Vec3{50, 0, 0});
    const auto distance = [&] { return root->ToLocal(button->GetPosition()).x + resolution->GetCurrScreenBounds().x / 2; };
    const float wanted = distance();
    // 1270 is slightly narrower than 16:9, 1480/720 = 2.0556 is the 18.5:9 shape, and 1280 leads
    // back. Small changes and a round trip must not add up to a drift.
    for (const int width : {1270, 1480, 1280}) {
        Resize(width, 720);
        EXPECT_NEAR(wanted, distance(), 0.01) << width;
    }
}

// Its box is no object of its own, only what stands in it.
TEST_F(ResolutionTest, WhoSpeaksStaysAtTheLowerEdge)
{
    Resize(1280, 720);
    const Ref<NpcDialogSlot> slot = gui->LoadStaticUi(UiId::NpcDialogUi)->GetObject().FindDown<NpcDialogSlot>(true);
    slot->SetActive(true);
    const Ref<Object> frame = slot->GetObject().FindChild("_frame");
    const auto distance = [&] { return root->ToLocal(frame->GetPosition()).y + resolution->GetCurrScreenBounds().y / 2; };
    const float wanted = distance();
    Resize(1024, 768);
    EXPECT_EQ(ScreenRatioType::SR_4_3, resolution->GetCurrRatioType());
    EXPECT_NEAR(wanted, distance(), 0.01);
}

TEST_F(ResolutionTest, AnOpenScreenKeepsTheShapeThatItWasBuiltFor)
{
    Resize(1280, 720);
    // Puts back the check that SetUp took out, since this test is about its answer.
    ResolutionManager::mayReshape = mayReshape;
    gui->LoadMainUi(UiId::TestMainUi2);    // the scene's own
    gui->PushUi(UiPush::Push);
    const Ref<UiCtrl> screen = gui->LoadMainUi(UiId::TestMainUi1);
    Resize(1024, 768);
    EXPECT_EQ(ScreenRatioType::SR_16_9, resolution->GetCurrRatioType());
    screen->Close();
    // The size is the same as before; the call lets the frames pass in which the postponed shape
    // is taken, now that the screen is closed.
    Resize(1024, 768);
    EXPECT_EQ(ScreenRatioType::SR_4_3, resolution->GetCurrRatioType());
}
