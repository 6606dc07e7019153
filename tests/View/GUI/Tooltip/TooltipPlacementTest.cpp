/*
 * Checks where tooltips end up: first by exact places for a frame of 200 x 100 beside an icon,
 * then with the real tooltips on screens of three shapes. Places are measured from the middle of
 * the screen with y upwards, and an object's position is that of its centre. Between the two
 * stands the guard that keeps the touch that closed a tooltip from opening it again.
 */
#include "View/GUI/Tooltip/TooltipPlacement.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

class TooltipPlacementTest : public ScreenTest {
protected:
    // The upper left corner of a tooltip of 200 x 100, above an icon of 40 x 40.
    Vec3 Place(Vec3 icon)
    {
        UIWidget& frame = Make({}, 200, 100);
        UiCtrl& tooltip = frame.GetObject().Add<UiCtrl>();
        UiUtil::AlignTooltip(tooltip, frame, Ref<UIWidget>(Make(icon, 40, 40)), TooltipAlignDirection::Top, 10);
        // From the centre to the corner: half the width to the left, half the height up.
        return frame.GetObject().GetLocalPosition() + Vec3{-100, 50, 0};
    }
};

TEST_F(TooltipPlacementTest, TheWholeFrameStaysOnTheScreen)
{
    Frame();
    // The icon reaches from -20 to 20. With a gap of 10 the frame's lower edge is at 30, and its
    // upper one 100 higher, at 130.
    EXPECT_EQ((Vec3{-20, 130, 0}), Place({0, 0, 0}));      // left edges in line, above the icon
    // In line with the icon it would begin at 580 and end at 780. It is pushed back until it ends
    // at 630.
    EXPECT_EQ((Vec3{430, 130, 0}), Place({600, 0, 0}));    // pushed to the left
    EXPECT_EQ((Vec3{-630, 130, 0}), Place({-640, 0, 0}));
    // Above this icon it would reach up to 430, so it is brought down to 290 and covers the icon.
    EXPECT_EQ((Vec3{-20, 290, 0}), Place({0, 300, 0}));    // below the bar at the top
}

TEST_F(TooltipPlacementTest, OverAnIconItEndsAtTheEdgeOfTheScreen)
{
    Frame();
    const auto place = [&](const Ref<UIWidget>& icon) {
        UIWidget& frame = Make({}, 200, 100);
        UiUtil::PlaceTooltipOver(frame.GetObject().Add<UiCtrl>(), frame, icon, 10);
        return frame.GetObject().GetLocalPosition();
    };
    // The icon's left edge at -20, plus the frame's height of 100, plus half its width, gives 180.
    // Its upper edge lies at -20, the lower edge of the icon.
    EXPECT_EQ((Vec3{180, -70, 0}), place(Ref<UIWidget>(Make({0, 0, 0}, 40, 40))));    // by its height to the right
    // The same sum would give 780. The centre stops at 540, where the frame's right edge is at
    // 640.
    EXPECT_EQ((Vec3{540, -70, 0}), place(Ref<UIWidget>(Make({600, 0, 0}, 40, 40))));
    // Without an icon the frame isn't moved.
    EXPECT_EQ((Vec3{0, 0, 0}), place(nullptr));
}

TEST(FastReOpen, TheTouchThatClosedATooltipOpensNothing)
{
    FastReOpen guard;
    EXPECT_FALSE(guard.Check(7));
    guard.OnClosed();
    // True means that this opening is to be dropped. It holds only for the id that was last asked
    // for, so 8 may open at once.
    EXPECT_TRUE(guard.Check(7));
    EXPECT_FALSE(guard.Check(8));
    guard.OnClosed();
    // After 0.3 seconds it counts as a new touch, even for the same id.
    clocks.unscaled += 0.3;
    EXPECT_FALSE(guard.Check(8));
}

using TooltipScreensTest = OfflineScreensTest;

TEST_F(TooltipScreensTest, NoneLeavesTheScreenWhateverItExplains)
{
    using enum UiId;
    constexpr int rounds = 24;    // each tooltip at each place, on each side
    root->Add<ResolutionManager>();
    for (const auto& [width, height] : {std::pair{1280, 720}, {1560, 720}, {1024, 768}}) {
        screen::SetSize(width, height);
        // Gives the new size some frames to reach the layout before anything is measured.
        for (int i = 0; i < 3; i++)
            Frame();
        const Ref<UiCtrl> page = gui->LoadChildUi({}, "TooltipPlacesUi", "GUI/Test/TooltipPlacesUi");
        for (int round = 0; round < rounds; round++) {
            for (int i = 0; i < 3; i++)
                Frame();
            // Half of what the design shows at this size. As the root's origin is in the middle, a
            // box must lie between -half and half on both axes.
            const Vec2 half = UIRoot::GetDesignSize() * 0.5f;    // the rest is black
            for (UiId tooltip : {GeneralTextTooltipUi, SkillTooltipUi, LocationTooltipUi, PartyBuffTooltipUi, JobBuffTooltipUi,
                     SynergyBuffTooltipUi}) {
                const Ref<UiCtrl> ui = gui->FindCurrPopupUi(tooltip);
                ASSERT_TRUE(ui) << EnumName(tooltip);
                // The bounds of everything in the tooltip, not only of its frame, and in the
                // root's coordinates, so that they can be compared with half.
                const UIBounds box = UIBounds::OfTree(ui->GetObject(), root.Get());
                EXPECT_TRUE(box.min.x >= -half.x && box.max.x <= half.x && box.min.y >= -half.y && box.max.y <= half.y)
                    << EnumName(tooltip) << " in round " << round << " on " << width << " x " << height;
            }
            page->GetObject().Send("OnClickNext");
        }
        page->Close();
    }
    layouts::ForgetAll();
}
