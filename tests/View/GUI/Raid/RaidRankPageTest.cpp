/*
 * Tests that the ranking page moves its group up by 10 when a row is dragged upwards. A downward
 * drag on the row or a drag on the page itself moves nothing, and switching the page off and on
 * brings the group back.
 */
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Framework/Compat/QvUtilScene.h"
#include "tests/View/GUI/Base/Screens.h"

TEST_F(ScreensTest, RaidRankingsMakeRoomWithTheFirstDragUpwards)
{
    const Ref<Object> page = QvUtil::InstantiatePrefab("GUI/Raid/RaidRankPageUi", Ref<Object>());
    const Ref<Object> group = page->FindDown<TweenPosition>()->GetObject(), row = world::Create("Row");
    const auto getShift = [&] {
        // Twenty frames of 0.05 make one second, which gives a tween time to end before the place
        // is read.
        for (int i = 0; i < 20; i++)
            Frame(0.05);
        return group->GetLocalPosition().y;
    };
    row->Add<UIDragRelay>();
    const float rest = group->GetLocalPosition().y;    // where the layout has put it
    EXPECT_EQ(rest, getShift());
    UICamera::onDrag(row.Get(), {0, -5});
    UICamera::onDrag(page.Get(), {0, 5});
    EXPECT_EQ(rest, getShift());
    UICamera::onDrag(row.Get(), {0, 5});
    EXPECT_EQ(rest + 10, getShift());
    page->SetActive(false);
    page->SetActive(true);
    EXPECT_EQ(rest, getShift());
}
