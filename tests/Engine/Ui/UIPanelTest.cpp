/*
 * Checks what UIPanel draws with widgets of one quad each. Square counts its fills, and DrawnLefts
 * reads the draw calls back four vertices at a time, so that order and visibility show as a list
 * of left edges. Changes to objects, alpha or clipping are read after the next Frame, which brings
 * the draw calls up to date. The last two tests ask for clip offsets and depths directly, without
 * a frame.
 */
#include "Engine/Ui/UISprite.h"
#include "tests/Engine/Ui/Screen.h"

// One white quad over the whole widget.
class Square : public UIWidget {
public:
    int fillCount = 0;
    void OnFill(UIGeometry& geometry) override
    {
        fillCount++;
        const Rect rect = GetDrawingRect();
        geometry.AddQuad(rect.x, rect.y, rect.x + rect.width, rect.y + rect.height, {0, 0, 1, 1}, GetDrawColor());
    }
};

class UIPanelTest : public ScreenTest {
protected:
    // The left edges of all quads in the order in which they are drawn.
    std::vector<float> DrawnLefts() const
    {
        std::vector<float> lefts;
        for (const auto& call : panel->GetDrawCalls())
            for (size_t i = 0; i < call->vertices.size(); i += 4)
                lefts.push_back(call->vertices[i].position.x);
        return lefts;
    }
    static Square& As(UIWidget& widget) { return static_cast<Square&>(widget); }
};

TEST_F(UIPanelTest, DrawsByDepthAndThenInTreeOrder)
{
    // Widgets of no size still add a quad, and its left edge is simply their x. The child of the
    // parent at 20 lands at 20 + 10 = 30.
    Make<Square>({10, 0}, 0, 0).SetDepth(5);
    Square& parent = Make<Square>({20, 0}, 0, 0);
    Make<Square>({40, 0}, 0, 0);
    Make<Square>({10, 0}, 0, 0, &parent.GetObject());
    Frame();
    EXPECT_EQ(DrawnLefts(), (std::vector<float>{20, 30, 40, 10}));

    // With three siblings, 5 means the last place. The child goes along, and the widget of depth 5
    // is still drawn last although it now comes earlier in the tree.
    parent.GetObject().SetSiblingIndex(5);
    Frame();
    EXPECT_EQ(DrawnLefts(), (std::vector<float>{40, 20, 30, 10}));
}

TEST_F(UIPanelTest, FillsOnlyWhatChanged)
{
    Square& still = Make<Square>({}, 10, 10);
    Square& moving = Make<Square>({}, 10, 10);
    Frame();
    Frame();
    EXPECT_EQ(still.fillCount, 1);
    const int rebuilds = panel->GetRebuildCount();

    moving.GetObject().SetLocalPosition({50, 0});
    Frame();
    EXPECT_EQ(moving.fillCount, 2);
    panel->GetObject().SetLocalPosition({5, 5});    // takes its widgets along
    Frame();
    EXPECT_EQ(still.fillCount, 1);
    EXPECT_EQ(moving.fillCount, 2);
    // The one rebuild belongs to the moved widget; moving the whole panel costs neither a fill nor
    // a rebuild.
    EXPECT_EQ(panel->GetRebuildCount(), rebuilds + 1);
}

TEST_F(UIPanelTest, FadesWithEverythingAbove)
{
    Square& parent = Make<Square>({}, 10, 10);
    Square& child = Make<Square>({}, 10, 10, &parent.GetObject());
    panel->SetAlpha(0.5f);
    parent.SetAlpha(0.5f);
    Frame();
    EXPECT_FLOAT_EQ(child.GetFinalAlpha(), 0.25f);
    // Vertex 4 is the first corner of the second quad, the child's. Alpha is the top byte: 0.25 *
    // 255 = 63.75, rounded to 64.
    EXPECT_EQ(panel->GetDrawCalls().at(0)->vertices.at(4).color >> 24, 64u);
    parent.SetAlpha(0);
    Frame();
    EXPECT_TRUE(DrawnLefts().empty());
    EXPECT_FALSE(child.IsVisible());
}

TEST_F(UIPanelTest, WidgetsFollowTheirObjectToAnotherPanel)
{
    Square& widget = Make<Square>({}, 10, 10);
    UIPanel& other = MakePanel(1);
    Frame();
    widget.GetObject().SetParent(&other.GetObject());
    Frame();
    EXPECT_TRUE(panel->GetDrawCalls().empty());
    EXPECT_EQ(other.GetDrawCalls().size(), 1u);
    EXPECT_EQ(widget.GetPanel(), &other);
}

TEST_F(UIPanelTest, ClipsAndTellsWhatShows)
{
    panel->clipMode = ClipMode::Hard;
    panel->SetBaseClip({0, 0, 100, 100});
    Square& widget = Make<Square>({200, 0}, 20, 20);
    std::vector<bool> reports;
    widget.onVisibilityTest = [&](bool isVisible) { reports.push_back(isVisible); };
    Frame();
    // The area now spans x from 145 to 245 and takes in the widget, which spans 190 to 210.
    panel->SetClipOffset({195, 0});
    Frame();
    EXPECT_EQ(reports, (std::vector<bool>{false, true}));
    EXPECT_EQ(DrawnLefts().size(), 1u);
    EXPECT_EQ(panel->GetDrawCalls().at(0)->clips.at(0).area.x, 195);
}

TEST_F(UIPanelTest, BringsContentInsideTheClipArea)
{
    panel->clipMode = ClipMode::Soft;
    panel->clipSoftness = {10, 0};
    // Softness takes 10 off the left and right, which leaves x from -40 to 40 and y from -50 to
    // 50. The second content is 220 high, and its upper end moves from 20 to 50. The third sticks
    // out at both ends, so there is no gap to close.
    panel->SetBaseClip({0, 0, 100, 100});
    EXPECT_EQ(panel->ConstrainOffset({-80, -20}, {-40, 20}), (Vec3{40, 0}));    // left of it
    EXPECT_EQ(panel->ConstrainOffset({-30, -200}, {30, 20}), (Vec3{0, 30}));    // longer: its end stays at the end
    EXPECT_EQ(panel->ConstrainOffset({-30, -100}, {30, 100}), (Vec3{}));
}

TEST_F(UIPanelTest, AnInnerPanelFollowsTheOneAbove)
{
    panel->queueMode = QueueMode::Explicit;
    panel->startingRenderQueue = 20000;
    panel->SetDepth(20000);
    UIPanel& list = MakePanel(1, &panel->GetObject());
    list.isInner = true;
    list.queueMode = QueueMode::Explicit;
    // The outer panel rises from 20000 to 20101 and the inner one stands one above it, at 20102.
    // Raising the inner one as well must not add another 101.
    for (UIPanel* each : {panel.Get(), &list})
        each->Raise(101);
    EXPECT_EQ(list.GetDepth(), 20102);
    EXPECT_EQ(list.GetRenderQueue(), 20102);
}
