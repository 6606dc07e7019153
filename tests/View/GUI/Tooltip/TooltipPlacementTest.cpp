#include "View/GUI/Tooltip/TooltipPlacement.h"
#include "Engine/Scene/Clocks.h"
#include "View/GUI/Base/UiCtrl.h"
#include "tests/Engine/Ui/Screen.h"

class TooltipPlacementTest : public ScreenTest {
protected:
    // The upper left corner of a tooltip of 200 x 100, above an icon of 40 x 40.
    Vec3 Place(Vec3 icon)
    {
        UIWidget& frame = Make({}, 200, 100);
        UiCtrl& tooltip = frame.GetObject().Add<UiCtrl>();
        UiUtil::AlignTooltip(tooltip, frame, Ref<UIWidget>(Make(icon, 40, 40)), TooltipAlignDirection::Top, 10);
        return frame.GetObject().GetLocalPosition() + Vec3{-100, 50, 0};
    }
};

TEST_F(TooltipPlacementTest, TheWholeFrameStaysOnTheScreen)
{
    Frame();
    EXPECT_EQ((Vec3{-20, 130, 0}), Place({0, 0, 0}));      // left edges in line, above the icon
    EXPECT_EQ((Vec3{430, 130, 0}), Place({600, 0, 0}));    // pushed to the left
    EXPECT_EQ((Vec3{-630, 130, 0}), Place({-640, 0, 0}));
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
    EXPECT_EQ((Vec3{180, -70, 0}), place(Ref<UIWidget>(Make({0, 0, 0}, 40, 40))));    // by its height to the right
    EXPECT_EQ((Vec3{540, -70, 0}), place(Ref<UIWidget>(Make({600, 0, 0}, 40, 40))));
    EXPECT_EQ((Vec3{0, 0, 0}), place(nullptr));
}

TEST(FastReOpen, TheTouchThatClosedATooltipOpensNothing)
{
    FastReOpen guard;
    EXPECT_FALSE(guard.Check(7));
    guard.OnClosed();
    EXPECT_TRUE(guard.Check(7));
    EXPECT_FALSE(guard.Check(8));
    guard.OnClosed();
    clocks.unscaled += 0.3;
    EXPECT_FALSE(guard.Check(8));
}
