/*
 * Puts a scroll view through whole gestures and reads the outcome from Top(), the height to which
 * the view's object has risen. The view moves its own object and shifts the clip area the opposite
 * way, so the window stays put while the rows pass. Touches land on the rows, whose UIDragRelay
 * leads them to the view. Movement after a release takes frames, hence Settle before a final
 * position is read. A derived fixture swaps the five rows for a single very long one to check
 * coasting, a second finger and the wheel.
 */
#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UICenterOnChild.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UISpring.h"
#include "View/Util/GuiUtil.h"
#include "tests/Engine/Ui/Screen.h"

// A window of 200 x 100 units onto five rows of 50 units each.
class UIScrollViewTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        UIPanel& window = MakePanel(1, &panel->GetObject());
        window.clipMode = ClipMode::Hard;
        window.SetBaseClip({0, 0, 200, 100});
        view = &window.GetObject().Add<UIScrollView>();
        // Row i spans from 50 - 50 * i down to -50 * i, so rows 0 and 1 fill the window at first.
        // 250 units of content in a window of 100 leave Top() a range from 0 to 150.
        for (int i = 0; i < 5; i++)
            rows.push_back(MakeTouchable({0, 25 - 50.f * float(i)}, 200, 50, &window.GetObject()).GetObject());
        for (const Ref<Object>& row : rows)
            row->Add<UIDragRelay>();
        Frame();
    }
    float Top() const { return view->GetObject().GetLocalPosition().y; }
    void Settle()
    {
        for (int i = 0; i < 300; i++)
            Frame();
    }
    // Leaves the finger down; the caller has to release it.
    static void Drag(float distance, int steps = 4)
    {
        UICamera::Press(0, {640, 360});
        for (int i = 1; i <= steps; i++)
            UICamera::Move(0, {640, 360 + distance * float(i) / float(steps)});
    }

    Ref<UIScrollView> view;
    std::vector<Ref<Object>> rows;
};

TEST(SpringsTest, FollowTheFrameTimeInMilliseconds)
{
    // A strength of 8 covers 0.008 of the remaining way in each millisecond, so 100 ms cover 1 -
    // 0.992^100, about 0.55.
    EXPECT_NEAR(springs::Share(8, 0.1f), 1 - std::pow(0.992, 100), 1e-5);
    EXPECT_EQ(springs::Share(8, 0.0005f), 0);    // half a millisecond goes to the even neighbour
    Vec3 velocity{1, 0, 0};
    EXPECT_NEAR(springs::Dampen(velocity, 9, 5).x, 6.636, 1e-3);    // a frame counts as a second at most
    // Dampen also changes the velocity it is given: 1000 steps of 0.991 leave about 0.00012 of it.
    EXPECT_LT(velocity.x, 0.001f);
}

TEST_F(UIScrollViewTest, TheWindowStandsStillWhileTheContentMoves)
{
    view->SetDragAmount(0, 1, false);
    EXPECT_EQ(Top(), 150);
    EXPECT_EQ(view->GetPanel()->GetClipOffset().y, -150);
    const auto corners = view->GetPanel()->GetWorldCorners();
    EXPECT_NEAR(root->ToLocal(corners[0]).y, -50, 0.01f);
    Frame();
    const auto isShown = [](const Ref<Object>& row) { return row->Get<UIWidget>()->IsVisible(); };
    // With the content 150 higher, row 2 spans 50 to 100 and only touches the window's upper edge,
    // while row 4 spans -50 to 0.
    EXPECT_FALSE(isShown(rows[2]));
    EXPECT_TRUE(isShown(rows[4]));
    view->ResetPosition();
    EXPECT_EQ(Top(), 0);
}

TEST_F(UIScrollViewTest, APressEndsAlthoughWhatWasPressedIsGone)
{
    Drag(20);
    ASSERT_TRUE(view->IsPressed());
    // The content has followed the finger by 20 units, so the pressed row is still under it. Its
    // relay goes with it, yet the view has to learn of the release.
    world::DestroyNow(UICamera::HitTest({640, 380}));
    Frame();
    EXPECT_TRUE(view->IsPressed());    // the finger is still there
    UICamera::Release(0);
    Settle();
    EXPECT_FALSE(view->IsPressed());
    // A view that still believed itself held would not move here.
    view->Scroll(-1);
    Settle();
    EXPECT_GT(Top(), 0);
}

TEST_F(UIScrollViewTest, AnEntrySlidesToWhereItIsWantedAsFarAsTheContentAllows)
{
    using Align = GuiUtil::CenterAlign;
    const struct {
        size_t row;
        Align align;
        float expected;
    } cases[] = {
        {2, Align::Top, 100}, {2, Align::Middle, 75}, {2, Align::Bottom, 50}, {4, Align::Top, 150}, {0, Align::Middle, 0}};
    int count = 0;
    // Row 2 spans -100 to -50. Its top meets the window's top at 50 after 100 units, its middle
    // the centre after 75, its bottom the lower edge after 50. Row 4 would need 200 to reach the
    // top and is held at 150; row 0 would need -25 to reach the middle and is held at 0.
    for (const auto& [row, align, expected] : cases) {
        GuiUtil::CenterOn(*rows[row], *view, 25, align, [&] { count++; });
        Settle();
        EXPECT_NEAR(expected, Top(), 0.01f) << row << " " << int(align);
    }
    EXPECT_EQ(std::ssize(cases), count);
}

TEST_F(UIScrollViewTest, ContentFollowsTheFingerCoastsAndComesToRest)
{
    int finished = 0, stopped = 0;
    const auto onFinished = view->onDragFinished.Add([&] { finished++; });
    const auto onStopped = view->onStoppedMoving.Add([&] { stopped++; });
    Drag(40);
    EXPECT_NEAR(Top(), 40, 0.1f);
    UICamera::Release(0);
    Frame();
    // Already past the 40 units of the finger one frame after the release, since the content keeps
    // some of its speed.
    EXPECT_GT(Top(), 41);
    Settle();
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(stopped, 1);
    EXPECT_LE(Top(), 150.01f);
}

TEST_F(UIScrollViewTest, SpringsBackFromBeyondItsEnds)
{
    Drag(-90, 9);
    const float pulled = Top();
    EXPECT_LT(pulled, -40);
    EXPECT_GT(pulled, -80);    // half the way once it is outside
    UICamera::Release(0);
    for (int i = 0; i < 3; i++)
        Frame();
    // After three frames it is still on its way back, so the next press has a movement to stop.
    EXPECT_LT(Top(), -1);
    UICamera::Press(0, {640, 360});    // holds it
    const float held = Top();
    Frame();
    EXPECT_EQ(Top(), held);
    UICamera::Release(0);
    Settle();
    EXPECT_NEAR(Top(), 0, 0.6f);
}

TEST_F(UIScrollViewTest, AShortContentStaysWhereItIs)
{
    // The two rows left are 100 units high, exactly the window, so there is nothing to scroll.
    for (int i = 2; i < 5; i++)
        rows[size_t(i)]->SetActive(false);
    Drag(40);
    EXPECT_EQ(Top(), 0);
    UICamera::Release(0);
}

TEST_F(UIScrollViewTest, BarsShowAndMoveTheContent)
{
    UIScrollBar& bar = MakeTouchable({150, 0}, 10, 100).GetObject().Add<UIScrollBar>();
    bar.direction = BarDirection::TopToBottom;
    bar.foreground = Make({}, 10, 100, &bar.GetObject());
    view->verticalScrollBar = bar;
    // The view had its first frame in SetUp, before the bar was attached, so this step is repeated
    // by hand to connect them. The bar then shows 100 / 250 = 0.4 of its length, 40 of 100 units.
    view->OnFirstFrame();
    EXPECT_FLOAT_EQ(bar.GetSize(), 0.4f);
    EXPECT_EQ(bar.foreground->GetHeight(), 40);
    view->SetDragAmount(0, 0.5f, true);
    EXPECT_FLOAT_EQ(bar.GetValue(), 0.5f);
    bar.SetValue(1);
    EXPECT_EQ(Top(), 150);
}

TEST_F(UIScrollViewTest, AWheelMovesIt)
{
    UICamera::Scroll({640, 360}, -3);
    Settle();
    EXPECT_GT(Top(), 10);
}

TEST_F(UIScrollViewTest, RestsOnAChildWhenAskedTo)
{
    UICenterOnChild& center = view->GetObject().Add<UICenterOnChild>();
    center.nextPageThreshold = 10;
    Ref<Object> told;
    center.onCenter = [&](Ref<Object> child) { told = child; };
    center.CenterOn(rows[2]);
    Settle();
    EXPECT_NEAR(Top(), 75, 0.01f);
    // 15 units exceed the threshold of 10, so row 3 is chosen although a view at 75 + 15 = 90 is
    // nearer to row 2 (75) than to row 3 (125).
    Drag(15);    // a short flick upwards: the next row
    UICamera::Release(0);
    Settle();
    EXPECT_EQ(told, rows[3]);
    EXPECT_NEAR(Top(), 125, 0.01f);
}

class ClickCounter : public Component {
public:
    int count = 0;
    void OnClick() { count++; }
    METHODS(ClickCounter, OnClick)
};

class LongListTest : public UIScrollViewTest {
protected:
    void SetUp() override
    {
        UIScrollViewTest::SetUp();
        // Spans -10100 to 100. Its top lies above the window's, so Top() need not rest at 0 and
        // the tests compare differences instead.
        UIWidget& row = MakeTouchable({0, -5000}, 200, 10200, &view->GetObject());    // one for all
        row.GetObject().Add<UIDragRelay>();
        clicks = row.GetObject().Add<ClickCounter>();
        for (const Ref<Object>& other : rows)
            other->SetActive(false);
        // The bounds still belong to the rows just hidden and must be measured again.
        view->MarkBoundsStale();
        Frame();
    }
    // Needs a finger that is already down. The member finger keeps its place between calls, so a
    // later Pull goes on where the last one ended.
    void Pull(int frames, float speed)
    {
        for (int i = 0; i < frames; i++) {
            UICamera::Move(0, {640, finger += speed});
            Frame();
        }
    }
    Ref<ClickCounter> clicks;
    float finger = 330;
};

TEST_F(LongListTest, ATouchThatStopsItChoosesNothing)
{
    UICamera::Press(0, {640, finger});
    Pull(8, 40);
    UICamera::Release(0);
    for (int i = 0; i < 5; i++)
        Frame();
    for (const int clicksByNow : {0, 1}) {    // the first touch stops it, the next one is meant
        UICamera::Press(0, {640, 360});
        Frame();
        UICamera::Release(0);
        const float stopped = Top();
        Settle();
        EXPECT_EQ(clicks->count, clicksByNow);
        EXPECT_NEAR(stopped, Top(), 3);
    }
}

TEST_F(LongListTest, FollowsTheFirstFingerWhateverTheOtherDoes)
{
    UICamera::Press(0, {640, finger});
    Pull(5, 10);
    UICamera::Press(1, {700, 400});
    Frame();
    UICamera::Release(1);
    const float before = Top();
    Pull(20, 10);
    // 20 frames of 10 units each, all from the first finger.
    EXPECT_NEAR(200, Top() - before, 5);
}

TEST_F(LongListTest, TheWheelTurnsAsFarAtAnyFrameRate)
{
    const auto turn = [this](double framesPerSecond) {
        view->ResetPosition();
        const float before = Top();
        UICamera::Scroll({640, 360}, -3);
        // Plays about four seconds at either rate, 80 long frames or 240 short ones.
        for (double t = 0; t < 4; t += 1 / framesPerSecond)
            Frame(1 / framesPerSecond);
        return Top() - before;
    };
    const float slow = turn(20), quick = turn(60);
    // Without any movement the ratio below would mean nothing.
    EXPECT_GT(quick, 10);
    EXPECT_NEAR(1, slow / quick, 0.1);
}
