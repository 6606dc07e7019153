/*
 * Checks two scroll views through a clipped window: how a banner strip returns to its bounds and
 * reports its stop, and when row holders ask for their content. MakeView puts the view on the
 * clipping window itself, and the tests make their widgets as its children. MoveRelative shifts
 * the strip directly, so no touch has to be played; a Frame afterwards lets visibility be worked
 * out.
 */
#include "Engine/Ui/UISpring.h"
#include "View/GUI/Controls/UIBannerListView.h"
#include "View/GUI/Controls/UIScrollViewEntryHolder.h"
#include "tests/Engine/Ui/Screen.h"

namespace {
    // A window of 100 x 100 units onto a strip.
    class ScrollingTest : public ScreenTest {
    protected:
        template<class View> View& MakeView()
        {
            UIPanel& window = MakePanel(1, &panel->GetObject());
            window.clipMode = ClipMode::Hard;
            // The window is centred on 0 and so shows -50 to 50. A row 80 wide at 100 starts at 60
            // and is still outside.
            window.SetBaseClip({0, 0, 100, 100});
            View& view = window.GetObject().Add<View>();
            view.movement = ScrollMovement::Horizontal;
            return view;
        }
    };

    TEST_F(ScrollingTest, ABannerStripSnapsBackAtOnceAndDoesNotWaitForItsSpring)
    {
        auto& view = MakeView<UIBannerListView>();
        for (int i = 0; i < 3; i++)
            Make({100.f * float(i), 0}, 100, 100, &view.GetObject());
        Frame();
        // Moving right opens a gap before the first banner. The position must be exactly 0 in the
        // same call, with no frame for a spring to run in.
        view.MoveRelative({30, 0});
        EXPECT_TRUE(view.RestrictWithinBounds(false));
        EXPECT_EQ(view.GetObject().GetLocalPosition().x, 0);
        view.MoveRelative({0.3f, 0});    // hardly outside
        EXPECT_FALSE(view.RestrictWithinBounds(false));

        int stopped = 0;
        view.onStoppedMoving.Add([&] { stopped++; });
        view.Press(true);
        view.Press(false);
        // The stop has to be told in the first frame, while the spring is still on its way to
        // -100. The long run afterwards shows that the strip arrives there exactly and that the
        // arrival is not told a second time.
        UISpring::Begin(view.GetObject(), {-100, 0}, 5);
        Frame();
        EXPECT_EQ(stopped, 1);
        for (int i = 0; i < 300; i++)
            Frame();
        EXPECT_EQ(view.GetObject().GetLocalPosition().x, -100);
        EXPECT_EQ(stopped, 1);
    }

    TEST_F(ScrollingTest, RowsComeOnceTheirPlaceIsSeen)
    {
        auto& view = MakeView<UIScrollView>();
        std::vector<Ref<UIScrollViewEntryHolder>> holders;
        std::string seen;
        const auto onVisible = [&](UIScrollViewEntryHolder& holder, const std::string& group, int index) {
            // A holder may report again when its place comes back into view; filled ones are left
            // alone, which keeps a0 from being noted twice.
            if (holder.attachedEntryUi)
                return;
            holder.attachedEntryUi = holder.GetObject();
            seen += group + std::to_string(index) + " ";
        };
        const auto setUp = [&](const Ref<UIScrollViewEntryHolder>& holder, std::string_view group, int index) {
            holder->groupName = group;
            holder->index = index;
            holder->onEntryVisible = onVisible;
            holder->TryAttachEntryUi();
        };
        for (int i = 0; i < 4; i++) {
            holders.push_back(Make({100.f * float(i), 0}, 80, 100, &view.GetObject()).GetObject().Add<UIScrollViewEntryHolder>());
            setUp(holders.back(), "a", i);
        }
        EXPECT_EQ(seen, "");
        Frame();
        EXPECT_EQ(seen, "a0 ");
        // The rows now stand at -150, -50, 50 and 150, so a1 and a2 each reach into the window
        // while a0 and a3 are out.
        view.MoveRelative({-150, 0});
        Frame();
        view.MoveRelative({150, 0});
        Frame();
        EXPECT_EQ(seen, "a0 a1 a2 ");

        // Back from a pool, in another place.
        seen.clear();
        Object& first = holders[0]->GetObject();
        // Clears the attached entry; otherwise the check in onVisible would return early and b7
        // would never be noted.
        holders[0]->ClearRefs();
        first.SetActive(false);
        // Far outside the window, so that setting up the reused holder must not report it on the
        // strength of its former place.
        first.SetLocalPosition({900, 0});
        first.SetActive(true);
        setUp(holders[0], "b", 7);
        Frame();
        EXPECT_EQ(seen, "");
        view.MoveRelative({-900, 0});
        Frame();
        EXPECT_EQ(seen, "b7 ");
    }
}
