/*
 * Scrolls lists that keep a few row objects and move them to where they are needed. ListTest
 * builds the clipped window and the row template for either list class, and the derived fixtures
 * add the cell sizes. A test calls Init with a number of entries, mostly also a focus and a fill
 * callback, moves the list, and checks which indexes have a row and where it stands. The count of
 * fills per index shows whether rows were reused or needlessly filled again.
 */
#include "Engine/Ui/UIDragRelay.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UIListViewOld.h"
#include "tests/Engine/Ui/Screen.h"

// A window of 200 x 350 units onto rows of 50.
template<class List> class ListTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        UIPanel& window = MakePanel(1, &panel->GetObject());
        window.clipMode = ClipMode::Hard;
        window.SetBaseClip({0, 0, 200, 350});
        list = &window.GetObject().template Add<List>();
        // The template is inactive, so it does not appear as a row itself. It has to be set before
        // Init, which needs it to make the rows.
        row = MakeTouchable({}, 200, 50).GetObject();
        row->SetActive(false);
        list->templatePrefab = row;
    }
    // The indexes in the order in which the list holds its nodes, including rows just outside the
    // window.
    std::vector<int> Shown() const
    {
        std::vector<int> indexes;
        for (const auto& node : list->GetListNodes())
            indexes.push_back(node.index);
        return indexes;
    }
    auto Fill()
    {
        return [this](Object&, int index) { fills[index]++; };
    }
    static std::vector<int> Range(int from, int to)
    {
        std::vector<int> range;
        for (int i = from; i <= to; i++)
            range.push_back(i);
        return range;
    }

    Ref<List> list;
    Ref<Object> row;
    std::map<int, int> fills;
};

class UIListViewTest : public ListTest<UIListView> {
protected:
    void SetUp() override
    {
        ListTest::SetUp();
        list->cellWidth = 200;
        list->cellHeight = 50;
    }
};

TEST_F(UIListViewTest, MakesOnlyTheRowsThatShow)
{
    const struct {
        int focus, top, first, last;
    } cases[] = {{-1, 0, 0, 8}, {50, 47, 47, 55}, {99, 93, 91, 99}};
    // The window holds 350 / 50 = 7 rows and the list keeps two more. Focus 50 stands in the
    // middle of 47 to 53, with 54 and 55 in reserve. For focus 99 the scroll ends at 93, and the
    // two spare rows, 91 and 92, lie before the view.
    for (const auto& [focus, top, first, last] : cases) {
        list->Init(100, focus, Fill());
        EXPECT_EQ(Shown(), Range(first, last)) << focus;
        EXPECT_FLOAT_EQ(list->GetCurrScrollPos(), float(top) * 50) << focus;
    }
    EXPECT_EQ(list->GetScrollMaxPos(), 93 * 50);
    list->Init(0, 0, Fill());
    EXPECT_TRUE(Shown().empty());
    EXPECT_EQ(list->GetFocusIndex(), -1);
}

TEST_F(UIListViewTest, FillsALargerWindowFromTheSameLineOn)
{
    list->Init(100, -1, Fill());
    // 125 units are two and a half rows, so row 2 is the first in view. The larger window holds 11
    // rows, and with two spare ones that makes 2 to 14. The position must not move.
    list->MoveRelative({0, 125, 0});
    list->GetPanel()->SetBaseClip({0, 0, 200, 550});
    list->OnPanelResized();
    EXPECT_EQ(Shown(), Range(2, 14));
    EXPECT_FLOAT_EQ(list->GetCurrScrollPos(), 125);
}

TEST_F(UIListViewTest, FillsAgainWhenAllThatWasInViewHasGone)
{
    list->GetPanel()->SetBaseClip({0, 0, 200, 100});
    list->Init(10, 9, Fill());
    for (int i = 0; i < 3; i++)
        list->RemoveEntry();
    // Of 10 entries 7 are left, and a window of two rows can scroll to 350 - 100 = 250. The move
    // is the difference from the present position. Rows 5 and 6 must then exist once each, neither
    // missing nor doubled.
    list->MoveRelative({0, 250 - list->GetCurrScrollPos(), 0});
    const std::vector<int> shown = Shown();
    for (int index : {5, 6})
        EXPECT_EQ(std::ranges::count(shown, index), 1) << index;
}

TEST_F(UIListViewTest, RowsComeBackAtTheOtherEnd)
{
    list->Init(100, -1, Fill());
    // Forgets the fills made by Init. Moving down by 125 sets rows 0 and 1 free, and they return
    // as 9 and 10 with one fill each. The rows that stay in use are not filled again.
    fills.clear();
    list->MoveRelative({0, 125, 0});
    EXPECT_EQ(Shown(), Range(2, 10));
    EXPECT_EQ(fills, (std::map<int, int>{{9, 1}, {10, 1}}));
    list->SetDragAmount(0, 1, false);
    EXPECT_EQ(Shown().front(), 93);
    EXPECT_TRUE(list->GetListEntry(99));
    list->MoveRelative({0, -50, 0});
    for (int index = 92; index < 100; index++)
        EXPECT_FLOAT_EQ(list->GetListEntry(index)->GetLocalPosition().y, -50.f * float(index));
}

TEST_F(UIListViewTest, AGridShowsWholeLines)
{
    list->cellWidth = 60;
    list->maxPerLine = 3;
    list->Init(100, 50, Fill());
    EXPECT_EQ(Shown(), Range(39, 65));    // line 16 in the middle
    EXPECT_EQ(list->GetListEntry(50)->GetLocalPosition(), (Vec3{120, -800, 0}));
}

TEST_F(UIListViewTest, KeepsItsPlaceWhenRowsComeBefore)
{
    list->Init(100, 50, Fill());
    const float before = list->GetCurrScrollPos();
    // Five rows before the view push the content down by 5 * 50 = 250. The scroll position grows
    // by the same amount, so the player keeps seeing the same rows.
    list->AddPrevEntry(5);
    EXPECT_FLOAT_EQ(list->GetCurrScrollPos(), before + 250);
    // The focus goes to the new last entry: 100 + 5 + 1 entries end at index 105.
    list->AddNextEntry(true);
    EXPECT_EQ(list->GetFocusIndex(), 105);
    EXPECT_TRUE(list->GetListEntry(105));
}

TEST_F(UIListViewTest, TellsClicksAndFocusByIndex)
{
    std::vector<std::string> told;
    list->Init(
        20, 3, Fill(), [&](Object&, int index, bool on) { told.push_back((on ? "+" : "-") + std::to_string(index)); },
        [&](Object&, int index) { told.push_back("click " + std::to_string(index)); });
    // The old focus is told off before the new one is told on. The click on entry 4 is reported by
    // itself and does not move the focus.
    list->SetFocusIndex(5);
    list->GetListEntry(4)->Send("OnClick");
    EXPECT_EQ(told, (std::vector<std::string>{"+3", "-3", "+5", "click 4"}));
}

TEST_F(UIListViewTest, OneLineComesToRestInTheMiddle)
{
    list->useCenterOnChild = true;
    list->Init(20, 10, Fill());
    Frame();
    EXPECT_EQ(list->GetFocusIndex(), 10);
    // 70 units are 1.4 rows past row 10, so row 11 is the nearest. Recenter starts the movement
    // and the frames let it come to rest.
    list->MoveRelative({0, 70, 0});
    list->Recenter();
    for (int i = 0; i < 200; i++)
        Frame();
    EXPECT_EQ(list->GetFocusIndex(), 11);
    EXPECT_NEAR(root->ToLocal(list->GetListEntry(11)->GetPosition()).y, 0, 0.1f);
}

TEST_F(UIListViewTest, AFocusGivenWhileTheListIsHiddenStandsInTheMiddle)
{
    list->useCenterOnChild = true;
    list->GetObject().SetActive(false);
    // The list is filled while it is inactive. After it is shown, centring must not replace the
    // given focus 1 with another row near the middle.
    list->Init(20, 1, Fill());
    list->GetObject().SetActive(true);
    for (int i = 0; i < 200; i++)
        Frame();
    EXPECT_EQ(list->GetFocusIndex(), 1);
    list->SetFocusIndex(5);
    EXPECT_EQ(list->GetFocusIndex(), 5);
    list->Init(0, Fill());
    EXPECT_EQ(list->GetFocusIndex(), -1);
}

TEST_F(UIListViewTest, AFingerKeepsItsRowWhenTheListIsFilledAnew)
{
    list->_reuseEntryUi = true;
    int clicked = -1;
    // The last argument has the list filled anew with its place kept. The row under the finger
    // must survive this, or the release would no longer count as a click.
    const auto fill = [&] {
        list->Init(
            100, Fill(), {}, [&](Object&, int index) { clicked = index; }, true);
    };
    fill();
    Frame();
    UICamera::Press(0, {640, 350});
    fill();
    UICamera::Release(0);
    EXPECT_NE(-1, clicked);

    list->SetDragAmount(0, 1, false);
    // At the end rows 93 to 99 are in view with 96 in the middle. This point lies 100 units below
    // the one used before, which is two rows further: 98.
    UICamera::Press(0, {640, 250});
    fill();
    UICamera::Release(0);
    EXPECT_EQ(98, clicked);    // also at the end, where rows before the view take the place of those that don't exist
    list->SetDragAmount(0, 0, false);
    Frame();

    UICamera::Press(0, {640, 350});
    UICamera::Move(0, {640, 410});
    // Filled in the middle of a drag. The finger goes from 350 to 500 in total, and the scroll
    // position must be the full 150, with nothing lost at the refill.
    fill();
    Frame();
    UICamera::Move(0, {640, 500});
    EXPECT_FLOAT_EQ(150, list->GetCurrScrollPos());
    UICamera::Release(0);
    EXPECT_FALSE(list->IsPressed());
}

// The older list takes its cell sizes from a grid on a child object, which must be assigned before
// Init.
class UIListViewOldTest : public ListTest<UIListViewOld> {
protected:
    void SetUp() override
    {
        ListTest::SetUp();
        list->grid = world::Create("Grid", &list->GetObject())->Add<UIListViewGrid>();
        list->grid->cellHeight = 50;
    }
};

TEST_F(UIListViewOldTest, GoesBackToWhereItStood)
{
    list->Init(100, 50, {}, Fill(), {}, {});
    const std::vector<int> shown = Shown();
    // The scroll value is taken from the first list and given to the next Init, where focus -1
    // leaves the position to it alone.
    const auto value = list->GetScrollValue();
    list->Init(100, -1, value, Fill(), {}, {});
    EXPECT_EQ(Shown(), shown);
    EXPECT_EQ(list->GetScrollValue().scrollPos, value.scrollPos);
    list->Init(10, -1, value, Fill(), {}, {});    // the content has become shorter
    EXPECT_EQ(Shown().back(), 9);
    EXPECT_TRUE(list->GetListEntry(9)->IsActive());
}

TEST_F(UIListViewOldTest, HidesEntriesWithoutData)
{
    list->grid->cellWidth = 60;
    list->grid->maxPerLine = 3;
    list->Init(10, -1, {}, Fill(), {}, {});
    // Ten entries need four lines of three, so 12 nodes exist. Nodes 10 and 11 have no data. Node
    // 9, the last one with data, must stay visible.
    ASSERT_EQ(Shown().size(), 12u);
    EXPECT_FALSE(list->GetListNodes()[11].target->IsActive());
    EXPECT_TRUE(list->GetListNodes()[9].target->IsActive());
}

TEST_F(UIListViewOldTest, EntriesFlyOutOneAfterTheOther)
{
    auto& frame = world::Create("Frame", root.Get())->Add<UIListViewFrameOld>();
    frame._scrollView = list;
    frame.Init(3, -1, Fill());
    // The entries start 0.1 seconds apart. After 0.16 entry 0 is on its way, while the turn of
    // entry 2 comes at 0.2.
    frame.StartFoldAnim(0.1f, true);
    Frame(0.16);
    EXPECT_GT(list->GetListEntry(0)->GetLocalPosition().x, 0);
    EXPECT_EQ(list->GetListEntry(2)->GetLocalPosition().x, 0);
    EXPECT_TRUE(frame.IsFoldAnimPlaying());
    frame.Init(3, -1, Fill());    // anew, in the middle of it
    Frame(0.16);
    // The new Init has ended the running animation, and it must not go on with the rows of the new
    // content.
    EXPECT_FALSE(frame.IsFoldAnimPlaying());
}
