/*
 * Writes layouts as text into a content folder, has them built, and checks the objects that come
 * out. Write stores a file and drops what was read before, layouts::Load makes a template from it,
 * and Open clones that template under the panel and runs a frame so that sizes settle. The Sample
 * classes are the targets: names in a layout are matched with the fields and methods they list in
 * their macros. Log lines are collected on the way, since mistakes in a layout are told there.
 * Each test starts with the same styles, which define the kinds and styles the layouts use.
 */
#include "Engine/Base/Log.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/LayoutLine.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UIDragRelay.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/UIListViewOld.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Engine/Ui/Screen.h"

// A screen with a button, and what a layout can fill in it.

class SampleButton : public Component {
public:
    std::string _id;
    Ref<UILabel> _caption;
    UIEventList onClick, onLongTouch;
    FIELDS_ON(SampleButton, Component, _id, onClick, onLongTouch)
    MAYBE(SampleButton, _caption)
};
// Makes the class known by name. A layout that uses a class without this gets an unknown field or
// kind instead.
COMPONENT(SampleButton)

class SampleList : public UIScrollView {
public:
    // Filled from the child written below the list. It is a template to be cloned for rows and is
    // not shown itself.
    Ref<Object> templatePrefab;
    // Set by cell= and cols=. A star as the width shares the list: 400 units in 2 columns give
    // cells of 200.
    float cellWidth = 0, cellHeight = 0;
    int maxPerLine = 0;
    FIELDS_ON(SampleList, UIScrollView, cellWidth, cellHeight, maxPerLine)
    MAYBE(SampleList, templatePrefab)
};
COMPONENT(SampleList)

class SampleRow : public Component {
public:
    Ref<UILabel> _name;
    FIELDS_ON(SampleRow, Component, _name)
};
COMPONENT(SampleRow)

struct SampleTab {
    // A plain struct, no component: an entry of _tabs takes key from its own line and button from
    // the line below.
    Ref<SampleButton> button;
    Ref<Object> lock;
    std::string key;
    FIELDS(SampleTab, button, key)
    MAYBE(SampleTab, lock)
};

class SampleUi : public Component {
public:
    // No layout written here names _missing, so it shows what a required field gets when it is
    // left out.
    Ref<UILabel> _title, _missing;
    Ref<SampleButton> _ok;
    Ref<SampleRow> _part;
    // Lines with [] append in the order they are written, so one layout can fill the vector from
    // several places.
    std::vector<Ref<UISprite>> _stars;
    std::vector<SampleTab> _tabs;
    Ref<SampleList> _list;
    Ref<Object> _extra;
    int level = 0;
    std::string log;
    void OnClickOk() { log += "ok "; }
    // The values come from the brackets in the layout, where bt passes the button that carries the
    // handler.
    void OnClickTab(int number, Ref<SampleButton> button) { log += std::to_string(number) + button->_id + " "; }
    // References in FIELDS_ON are required: one that is left out gets a hidden part, and the check
    // reports it. Those in MAYBE stay empty.
    FIELDS_ON(SampleUi, Component, _title, _missing, _ok, _part, _stars, _tabs, _list, level)
    MAYBE(SampleUi, _extra)
    METHODS(SampleUi, OnClickOk, OnClickTab)
};
COMPONENT(SampleUi)

static constexpr std::string_view styles = R"(
gold = f3b94d
label: UILabel
sprite: UISprite
list: SampleList
scroll: UIScrollView
.frame: sprite=panel
.title: size=26
.big: size=30 color=gold
.line: row gap=10
button: SampleButton 100x40 +Collider
  ^_caption: label @full color=gold
button.icon: 40x40
  sprite sprite=$icon 20x20 @center
button.close: 40x40
)";

class LayoutTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        Write("styles", styles);
        // Keeps the text of a line and drops the rest. Tests that expect no mistakes check that
        // the list is empty.
        _onLine =
            enginelog::onLine.Add([this](std::string_view text, std::string_view, enginelog::Type) { log.emplace_back(text); });
    }
    void TearDown() override
    {
        // The handler holds this fixture, so it is removed before the fixture goes and before
        // shutting down can log anything into it.
        enginelog::onLine.Remove(_onLine);
        ScreenTest::TearDown();
    }
    void Write(const std::string& name, std::string_view text)
    {
        // The folder gets the new text first. Then both the built layouts and the asset of that
        // name are forgotten, or writing a name twice could bring back the older text.
        _folder.Write("GUI/" + name + ".ui", text);
        layouts::ForgetAll();
        assets::Forget("GUI/" + name);
    }
    // A copy on the screen.
    Object& Open(const std::string& name)
    {
        const Ref<Object> made = layouts::Load("GUI/" + name);
        EXPECT_TRUE(made);
        // The template stays untouched; tests change and read the copy.
        Object& opened = *world::Clone(*made, &panel->GetObject());
        Frame();
        return opened;
    }
    SampleUi& OpenSample(std::string_view text)
    {
        Write("SampleUi", text);
        return *Open("SampleUi").Get<SampleUi>();
    }
    // Left, top, width and height in the screen's units from its middle.
    static Rect RectOf(const Ref<UIWidget>& widget, const Object& top)
    {
        // The y axis points up, so the top is the larger y. A 400x300 screen starts at -200, 150.
        const UIBounds bounds = UIBounds::Of(*widget, &top);
        return {bounds.min.x, bounds.max.y, bounds.GetSize().x, bounds.GetSize().y};
    }
    std::vector<std::string> log;

private:
    ContentFolder _folder;
    Delegate<std::string_view, std::string_view, enginelog::Type> _onLine;
};

TEST_F(LayoutTest, NamesAreFieldsAndTypesSayWhatTheyAre)
{
    // In repeated lines $n counts from 1 and $i from 0: the second tab has the key tab2, the
    // caption T2 and the id t1.
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300
  level = 7
  column
    _title: .big 'Hello' *x40
    _ok: id=Ok -> OnClickOk
      sprite sprite=star 20x20 @left 4,0
    row
      _stars[]: sprite=star 20x20 x3
    row
      _tabs[]: x2 key=tab$n
        button: 'T$n' 60x40 id=t$i -> OnClickTab($i,bt)
)");
    EXPECT_EQ(ui.level, 7);
    EXPECT_EQ(ui._title->GetText(), "Hello");
    EXPECT_EQ(ui._title->GetFontSize(), 30);
    EXPECT_EQ(ui._title->GetColor(), Color::Rgb(0xf3b94d));
    EXPECT_EQ(ui._ok->_id, "Ok");
    ASSERT_EQ(ui._stars.size(), 3u);
    EXPECT_EQ(ui._stars[2]->GetSpriteName(), "star");
    ASSERT_EQ(ui._tabs.size(), 2u);
    EXPECT_EQ(ui._tabs[1].key, "tab2");
    EXPECT_EQ(ui._tabs[1].button->_caption->GetText(), "T2");
    ui._ok->onClick.Run();
    ui._tabs[1].button->onClick.Run();
    // The second tab passes 1 and its own button, whose id is t1, which gives 1t1.
    EXPECT_EQ(ui.log, "ok 1t1 ");
    // The streamed part is evaluated on failure alone, so front() is not called on an empty list.
    EXPECT_TRUE(log.empty()) << log.front();

    EXPECT_TRUE(ui._missing);    // code never meets none in a required field
    ui._missing->SetText("unseen");
    EXPECT_FALSE(ui._missing->GetObject().IsActive());
    EXPECT_FALSE(ui._extra);
}

TEST_F(LayoutTest, RowsAndColumnsPlaceTheirChildren)
{
    // Padding leaves 380 of the 400 units. The title ends at 100 and the gap at 95; the last row
    // takes -120 to -140, so the middle one gets 95 down to -115, which is 210. Its first star
    // takes what the second leaves: 380 - 90 - 10 = 280.
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300
  column pad=10 gap=5
    _title: *x40
    row gap=10 *x*
      _stars[]: sprite=star *x*
      _stars[]: sprite=star 90x50
    row align=end
      _stars[]: sprite=star 30x20
  _stars[]: sprite=star 20x20 @top-right -5,5
)");
    const auto rect = [&](const Ref<UIWidget>& widget) { return RectOf(widget, ui.GetObject()); };
    EXPECT_EQ(rect(ui._title), (Rect{-190, 140, 380, 40}));
    EXPECT_EQ(rect(ui._stars[0]), (Rect{-190, 95, 280, 210}));
    EXPECT_EQ(rect(ui._stars[1]), (Rect{100, 15, 90, 50}));    // in the middle of its row
    EXPECT_EQ(rect(ui._stars[2]), (Rect{160, -120, 30, 20}));
    // Offsets count inwards from the edges they belong to: -5 puts the star 5 units beyond the
    // right edge, 5 puts it below the top.
    EXPECT_EQ(rect(ui._stars[3]), (Rect{185, 145, 20, 20}));
}

TEST_F(LayoutTest, AStyleCanSayHowChildrenStand)
{
    // The row and its gap come from .line alone. A star of 30 in a height of 100 stands in the
    // middle, at 15, and the second begins at -100 + 40 + 10.
    SampleUi& ui = OpenSample(R"(SampleUi: 200x100
  _extra: .line 200x100
    _stars[]: sprite=star 40x30 x2
)");
    EXPECT_EQ(RectOf(ui._stars[0], ui.GetObject()), (Rect{-100, 15, 40, 30}));
    EXPECT_EQ(RectOf(ui._stars[1], ui.GetObject()), (Rect{-50, 15, 40, 30}));
}

TEST_F(LayoutTest, GridsFillLineByLine)
{
    SampleUi& ui = OpenSample(R"(SampleUi: 200x100
  grid cols=2 gap=10
    _stars[]: sprite=star 40x30 x3
)");
    EXPECT_EQ(RectOf(ui._stars[1], ui.GetObject()), (Rect{-50, 50, 40, 30}));
    // The third star opens the second line: 50 - 30 - 10 = 10.
    EXPECT_EQ(RectOf(ui._stars[2], ui.GetObject()), (Rect{-100, 10, 40, 30}));
}

TEST_F(LayoutTest, AFlowClosesItsGaps)
{
    SampleUi& ui = OpenSample(R"(SampleUi: 200x100
  row flow gap=10 align=center
    _stars[]: sprite=star 40x30 x3
)");
    ui._stars[0]->GetObject().SetActive(false);
    Frame();
    Frame();
    // The two that are left are 40 + 10 + 40 = 90 wide, centred from -45 to 45.
    EXPECT_EQ(RectOf(ui._stars[1], ui.GetObject()).x, -45);
    EXPECT_EQ(RectOf(ui._stars[2], ui.GetObject()).x, 5);
}

TEST_F(LayoutTest, AFlowSharesWhatIsLeftAnew)
{
    SampleUi& ui = OpenSample(R"(SampleUi: 200x100
  row flow gap=10
    _stars[]: sprite=star 40x30
    _stars[]: sprite=star *x30
      _title: 'inside' @full 5,0
    _stars[]: sprite=star 20x30
)");
    // The star without a width gets what is left: 200 - 40 - 20 and two gaps of 10 make 120.
    EXPECT_EQ(RectOf(ui._stars[1], ui.GetObject()), (Rect{-50, 15, 120, 30}));
    ui._stars[0]->SetActive(false);
    Frame();
    // With the first one hidden, its 40 units and one gap are shared out again, so the width is
    // 170. The title within keeps 5 units from both sides.
    EXPECT_EQ(RectOf(ui._stars[1], ui.GetObject()), (Rect{-100, 15, 170, 30}));
    EXPECT_EQ(RectOf(ui._title, ui.GetObject()), (Rect{-95, 15, 160, 30}));
    EXPECT_EQ(RectOf(ui._stars[2], ui.GetObject()).x, 80);
    // Showing it again has to undo all this, down to the children: 120 - 10 = 110 for the title.
    ui._stars[0]->SetActive(true);
    Frame();
    EXPECT_EQ(RectOf(ui._title, ui.GetObject()), (Rect{-45, 15, 110, 30}));
}

TEST_F(LayoutTest, FillingAParentGoesBeforeTheSizeOfAKind)
{
    // The kind button says 100x40, but @full wins: 300 less 10 on both sides, and 200 less 20
    // above and below.
    SampleUi& ui = OpenSample("SampleUi: 300x200\n  _ok: @full 10,20\n");
    const Ref<UIWidget> button = ui._ok->GetObject().FindDown<UIWidget>();
    EXPECT_EQ(RectOf(button, ui.GetObject()), (Rect{-140, 80, 280, 160}));
}

TEST_F(LayoutTest, LayoutsContainAndChangeOthers)
{
    // The equals sign names an object that is no field; it is found by FindChild.
    Write("SampleRow", "SampleRow: 100x20\n  _name: 'row' @full\n  =Mark: sprite sprite=a 10x10 @right\n");
    // A tilde changes a part that the contained layout has already made. A line without one adds a
    // part, and _title still fills the field of SampleUi although it stands inside the row.
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300
  _part: 200x30
    ~_name: 'changed'
    ~Mark: sprite=b
    _title: 'on top' @full
)");
    EXPECT_EQ(ui._part->_name->GetText(), "changed");
    EXPECT_EQ(ui._part->_name->GetWidth(), 200);
    EXPECT_EQ(ui._part->GetObject().FindChild("Mark")->Get<UISprite>()->GetSpriteName(), "b");
    EXPECT_EQ(ui._title->GetObject().GetParent(), &ui._part->GetObject());

    Write("OtherUi", "OtherUi: SampleUi 600x300\n");    // a whole variant in one line
    EXPECT_TRUE(Open("OtherUi").Get<SampleUi>());
    EXPECT_TRUE(log.empty()) << log.front();
}

TEST_F(LayoutTest, APopupIsAsHighAsTheTextOfItsCard)
{
    // The word fit lets the height follow the text; the 400 written here is just the size the
    // insets are measured in.
    SampleUi& ui = OpenSample(R"(SampleUi: 400x400 depth=100 fit
  _stars[]: sprite=panel @full
  box sprite=card @full 20,60,20,80
    _title: size=20 pivot=TopLeft @full 10,10
  _ok: @bottom 0,20
)");
    const auto show = [&](std::string_view text) {
        ui._title->SetText(text);
        Frame();
        const int height = ui._stars[0]->GetHeight();
        // The button is 40 high and stands 20 above the foot, so its middle is 40 above the lower
        // edge, whatever the height.
        EXPECT_FLOAT_EQ(ui._ok->GetObject().GetLocalPosition().y, 20 + 20 - float(height) / 2);    // still at its foot
        return height;
    };
    const int low = show("one line"), high = show("one\ntwo\nthree\nfour");
    EXPECT_LT(low, 250);
    EXPECT_GT(high, low + 40);
    // Short text again must bring back the first height: the fit shrinks as well as grows.
    EXPECT_EQ(low, show("one line"));
}

TEST_F(LayoutTest, APopupClosesUpAroundThePartsInItAndWhatTheyHide)
{
    // PartUi is no class, so +SampleRow gives it the component that the field _part looks for.
    Write("PartUi", R"(PartUi: 200x300 +SampleRow
  column flow gap=10 @full 0,20,0,0
    =First: sprite=a *x50
    =Second: sprite=b *x50
    _name: 'under them' *x30
)");
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300 depth=100 fit
  _stars[]: sprite=panel @full
  _part: PartUi 200x* @top-left
)");
    const auto topOf = [&](const char* name) {
        // Measured downwards from the upper edge of the panel sprite, which moves when the height
        // changes.
        const Ref<UIWidget> widget = ui._part->GetObject().FindDeep(name)->Get<UIWidget>();
        return RectOf(ui._stars[0], ui.GetObject()).y - RectOf(widget, ui.GetObject()).y;
    };
    // The inset of 20, the three parts and two gaps: 170 rather than the 300 written. The fit
    // reaches through the contained layout.
    EXPECT_EQ(ui._stars[0]->GetHeight(), 20 + 50 + 10 + 50 + 10 + 30);
    EXPECT_FLOAT_EQ(topOf("First"), 20);
    EXPECT_FLOAT_EQ(topOf("_name"), 140);
    ui._part->GetObject().FindDeep("First")->SetActive(false);
    Frame();
    // Hiding First takes away its 50 and one gap, so Second moves up to 20.
    EXPECT_EQ(ui._stars[0]->GetHeight(), 20 + 50 + 10 + 30);
    EXPECT_FLOAT_EQ(topOf("Second"), 20);
    EXPECT_FLOAT_EQ(topOf("_name"), 80);
    EXPECT_TRUE(log.empty()) << log.front();
}

TEST_F(LayoutTest, TheRowOfAListIsATemplateOfItsOwn)
{
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300 depth=100
  _list: @full cols=2 cell=*x50
    box +SampleRow
      _name: 'entry' @full
      button @right
)");
    EXPECT_EQ(ui._list->cellWidth, 200);
    EXPECT_EQ(ui._list->cellHeight, 50);
    EXPECT_EQ(ui._list->maxPerLine, 2);
    // The clip is 20 units wider than the list and just as high.
    EXPECT_EQ(ui._list->GetPanel()->GetBaseClip(), (Vec4{0, 0, 420, 300}));
    EXPECT_EQ(ui._list->GetPanel()->GetDepth(), 101);    // in front of the screen's own panel
    const Ref<Object> row = ui._list->templatePrefab;
    ASSERT_TRUE(row && row->IsTemplate());
    EXPECT_EQ(row->Get<SampleRow>()->_name->GetText(), "entry");
    // The layout asks for no collider here; the row gets one as large as its cell.
    EXPECT_EQ(row->Get<Collider>()->size, (Vec3{200, 50}));
    EXPECT_TRUE(row->FindDown<SampleButton>()->GetObject().Get<UIDragRelay>());    // a drag on it scrolls the list
}

TEST_F(LayoutTest, ListsOfTheOlderKindAreWrittenTheSameWay)
{
    // The styles are written again with one more kind, which has to be there before the layout
    // that uses it is read.
    Write("styles", std::string(styles) + "old: UIListViewOld\n");
    Write("OldUi", R"(OldUi: 400x300 depth=100
  old @full cell=*x50
    box +SampleRow
      _name: 'entry' @full
)");
    const Ref<UIListViewOld> list = Open("OldUi").FindDown<UIListViewOld>(true);
    ASSERT_TRUE(list && list->grid && list->templatePrefab);
    EXPECT_EQ(list->grid->cellHeight, 50);
}

TEST_F(LayoutTest, TextInAButtonIsItsCaption)
{
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300
  _ok: 100x40
    _title: 'Go' @full
  button.icon icon=bell @left
)");
    // The title takes the place of the caption, and with it the colour from the kind's own label.
    // A second label in the button would fail the count below.
    EXPECT_EQ(ui._ok->_caption, ui._title);
    EXPECT_EQ(ui._title->GetColor(), Color::Rgb(0xf3b94d));
    EXPECT_EQ(ui.GetObject().FindAllDown<UILabel>().size(), 2u);    // and that of the other button
}

TEST_F(LayoutTest, AComponentThatIsThereAlreadyIsOnlyDescribed)
{
    // The root is a SampleUi by its name and _part a SampleRow by the type of its field. The plus
    // then sets values on the component that is there and adds no second one.
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300 +SampleUi(level=3)
  _part: 100x40 +SampleRow
)");
    EXPECT_EQ(ui.level, 3);
    EXPECT_EQ(ui.GetObject().FindAllDown<SampleUi>().size(), 1u);
    EXPECT_EQ(ui._part->GetObject().FindAllDown<SampleRow>().size(), 1u);
}

TEST_F(LayoutTest, EveryMistakeIsToldWithItsLineAndTheRestIsBuilt)
{
    SampleUi& ui = OpenSample(R"(SampleUi: 400x300
  column
    _unknown: 10x10
    _ok: .nothing
    _title: 'still here' *x40 colour=red
    button -> OnClickNothing
    button -> OnClickTab(1)
    _stars: sprite=a
    foo 10x10
)");
    EXPECT_EQ(ui._title->GetText(), "still here");
    // The whole list is compared, so an extra message, a missing one or another order fails too.
    EXPECT_EQ(log,
        (std::vector<std::string>{"GUI/SampleUi.ui:3: unknown field _unknown (is it in FIELDS, and its class in COMPONENT?)",
            "GUI/SampleUi.ui:4: unknown style .nothing", "GUI/SampleUi.ui:5: nothing here has a field colour",
            "GUI/SampleUi.ui:6: unknown method OnClickNothing", "GUI/SampleUi.ui:7: OnClickTab wants 2 values",
            "GUI/SampleUi.ui:8: unknown field _stars (is it in FIELDS, and its class in COMPONENT?)",
            "GUI/SampleUi.ui:9: unknown kind foo"}));
}

TEST_F(LayoutTest, AKnownClassWithoutALayoutGetsOne)
{
    // The class is taken from the last part of the path.
    SampleUi& ui = *Open("Some/SampleUi").Get<SampleUi>();
    EXPECT_EQ(log, std::vector<std::string>{"No layout: GUI/Some/SampleUi, generated"});
    // Vectors get five entries in a generated layout.
    EXPECT_EQ(ui._stars.size(), 5u);
    EXPECT_EQ(ui._tabs.size(), 5u);
    EXPECT_TRUE(ui._list->templatePrefab);
    EXPECT_TRUE(ui._title->GetObject().IsActive());
    // A name that belongs to no class gives an empty reference instead of a generated layout.
    EXPECT_FALSE(layouts::Load("GUI/NobodyKnows"));
    Object& row = *world::Clone(*ui._list->templatePrefab, &ui._list->GetObject());
    layouts::FindPart<SampleRow>(row)->_name->SetText("filled");
    EXPECT_EQ(row.FindAllDown<SampleRow>().size(), 1u);

    // The messages from above would otherwise stand at place 0.
    log.clear();
    // Six blanks where two are due: the mistake is told, yet the title is built.
    EXPECT_TRUE(OpenSample("SampleUi: 100x100\n      _title: 'too deep'\n")._title);
    EXPECT_EQ(log.at(0), "GUI/SampleUi.ui:2: each level is indented by two more blanks");
}

TEST_F(LayoutTest, TheCheckFindsWhatNobodyWantsToSee)
{
    Write("SampleUi", R"(SampleUi: 200x100
  _title: 300x20
  _ok: @left
  button @left 50,0
  box 100x40 @right
    button
    button
  sprite 10x10 sprite=nobody_drew_it
  sprite 400x300 sprite=panel @center
  box 10x10 @left +SampleRow +SampleRow
  box 10x10 @left +TweenPosition(to=0,10,0)
)");
    const std::vector<std::string> found = layouts::Check();
    const auto has = [&](const char* line) { return std::ranges::find(found, line) != found.end(); };
    // 300 units in a parent of 200 stand out by 50 on both sides.
    EXPECT_TRUE(has("GUI/SampleUi.ui:2: _title stands 50 units outside of its parent"));
    // The button _ok reaches from -100 to 0 and the next one from -50 to 50, so they share 50
    // units.
    EXPECT_TRUE(has("GUI/SampleUi.ui:4: button covers _ok of line 3"));
    EXPECT_TRUE(has("GUI/SampleUi.ui:1: SampleUi has no _missing"));
    EXPECT_EQ(std::ranges::count_if(found, [](const std::string& line) { return line.find(" covers ") != line.npos; }), 3);
    EXPECT_TRUE(has("GUI/SampleUi.ui:4: button has neither a handler (->) nor an id"));
    EXPECT_TRUE(has("GUI/SampleUi.ui:8: there is no picture nobody_drew_it"));
    EXPECT_TRUE(has("GUI/SampleUi.ui:10: box has two SampleRow"));
    // A box 10 wide at the left edge has its middle at -100 + 5.
    EXPECT_TRUE(has("GUI/SampleUi.ui:11: box moves to 0,0,0, but stands at -95,0"));
    EXPECT_FALSE(
        std::ranges::any_of(found, [](const std::string& line) { return line.find("ui:9: sprite stands") != line.npos; }));
}

TEST_F(LayoutTest, ChangedFilesAreReadAgain)
{
    SampleUi& before = OpenSample("SampleUi: 100x100\n  _title: 'old'\n");
    int changes = 0;
    const auto onChanged = layouts::onChanged.Add([&] { changes++; });
    // Nothing has changed yet, so this call must not report; the count of 1 below covers it.
    layouts::ReloadChanged();
    const std::string file = *assets::FindFile("GUI/SampleUi.ui");
    files::Replace(file, "SampleUi: 100x100\n  _title: 'new'\n");
    // Moves the time of the file ahead, because a rewrite within one tick of the file system's
    // clock would look unchanged.
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() + std::chrono::seconds(2));
    layouts::ReloadChanged();
    layouts::onChanged.Remove(onChanged);
    EXPECT_EQ(changes, 1);
    // Reading again replaces the layout, not the copies already on the screen.
    EXPECT_EQ(before._title->GetText(), "old");
    EXPECT_EQ(Open("SampleUi").Get<SampleUi>()->_title->GetText(), "new");
}
