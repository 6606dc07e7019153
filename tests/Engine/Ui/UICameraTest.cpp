/*
 * Plays touches, mouse moves and wheel turns through the static calls of UICamera and compares
 * what the objects under them hear. Listener appends each message to one string, so a single
 * comparison checks both which messages came and in what order. The fixture puts such listeners on
 * a screen whose middle is (640, 360), and its tests run a frame before the first touch. Two
 * further tests need no screen: one picks colliders with rays, the other runs a UIEventList.
 */
#include "Engine/Ui/UIEventList.h"
#include "tests/Engine/Ui/Screen.h"

// Writes down what it is told.
class Listener : public Component {
public:
    // Each entry ends with a space, so the expected strings do too; numbers lose their fraction
    // through int().
    std::string heard;
    void OnPress(bool isDown) { heard += isDown ? "press " : "release "; }
    void OnClick() { heard += "click "; }
    void OnDoubleClick() { heard += "double "; }
    void OnDragStart() { heard += "drag "; }
    void OnDrag(Vec3 delta) { heard += std::to_string(int(delta.x)) + " "; }
    void OnDragEnd() { heard += "end "; }
    void OnDrop(Ref<Object> what) { heard += "got " + what->name + " "; }
    void OnHover(bool isOver) { heard += isOver ? "in " : "out "; }
    void OnScroll(float amount) { heard += "wheel" + std::to_string(int(amount)) + " "; }
    METHODS(Listener, OnPress, OnClick, OnDoubleClick, OnDragStart, OnDrag, OnDragEnd, OnDrop, OnHover, OnScroll)
};

class UICameraTest : public ScreenTest {
protected:
    // On the screen, from its middle.
    static Vec2 At(float x, float y) { return {640 + x, 360 + y}; }
    // An object reaches 50 units from its position to each side, and the tests choose their points
    // around that edge.
    Listener& MakeListener(Vec3 position, std::string name, Object* parent = nullptr)
    {
        Object& object = MakeTouchable(position, 100, 100, parent).GetObject();
        object.name = std::move(name);
        return object.Add<Listener>();
    }
    static void Click(Vec2 place)
    {
        UICamera::Press(0, place);
        UICamera::Release(0);
    }
    static std::string Hit(float x, float y)
    {
        const Ref<Object> object = UICamera::HitTest(At(x, y));
        return object ? object->name : "";
    }
};

TEST_F(UICameraTest, TellsOfAClickAfterTheRelease)
{
    Listener& button = MakeListener({0, 0}, "button");
    Frame();
    Click(At(10, 10));
    EXPECT_EQ(button.heard, "press release click ");
    EXPECT_EQ(UICamera::CurrentTouch(), nullptr);
    Frame(0.1);
    Click(At(10, 10));
    EXPECT_TRUE(button.heard.ends_with("click double "));
    button.heard.clear();
    // The object ends at x = 50. The release still goes to the pressed object, but no click
    // follows a touch that ended outside, and 3 units are too few to begin a drag.
    UICamera::Press(0, At(49, 0));
    UICamera::Move(0, At(52, 0));    // a trembling finger that leaves the object
    UICamera::Release(0);
    EXPECT_EQ(button.heard, "press release ");
}

TEST_F(UICameraTest, ADragGoesToThePressedObjectWhereverTheFingerIs)
{
    Listener& card = MakeListener({0, 0}, "card");
    Listener& slot = MakeListener({200, 0}, "slot");
    Frame();
    UICamera::Press(0, At(0, 0));
    // 5 units do not begin a drag yet, though the touch counts as down. The next move does, and
    // its delta is measured from this one: 100 - 5 = 95.
    UICamera::Move(0, At(5, 0));
    EXPECT_TRUE(UICamera::IsAnythingDown());
    UICamera::Move(0, At(100, 0));
    UICamera::Move(0, At(200, 0));
    UICamera::Release(0);
    EXPECT_EQ(card.heard, "press drag 95 100 release end ");
    EXPECT_EQ(slot.heard, "got card ");
    EXPECT_FALSE(UICamera::IsAnythingDown());
}

TEST_F(UICameraTest, TheHighestPanelThenTheFrontWidgetIsHit)
{
    MakeListener({0, 0}, "back");
    MakeListener({50, 0}, "front");
    UIPanel& popup = MakePanel(5);
    MakeListener({0, 80}, "popup", &popup.GetObject());
    auto& cover = popup.GetObject().Add<Collider>();    // without a widget: below those of its panel
    cover.is2D = true;
    cover.size = {300, 90};
    popup.GetObject().name = "cover";
    Frame();
    // y = -48 is still inside the two widgets but below the cover, which reaches from -45 to 45,
    // so the higher panel has nothing there. At x = 40 both widgets overlap and the later one
    // wins.
    EXPECT_EQ(Hit(-40, -48), "back");
    EXPECT_EQ(Hit(40, -48), "front");
    EXPECT_EQ(Hit(40, 0), "cover");
    EXPECT_EQ(Hit(40, 40), "popup");
    EXPECT_EQ(Hit(400, 0), "");

    popup.clipMode = ClipMode::Hard;
    // Centre (0, 200) and size 300 x 100 leave y from 150 to 250. The point at y = 40 is therefore
    // cut off for popup and cover alike, and the touch falls through to the lower panel.
    popup.SetBaseClip({0, 200, 300, 100});
    EXPECT_EQ(Hit(40, 40), "front");
    panel->GetObject().SetActive(false);
    EXPECT_EQ(Hit(40, 40), "");
}

TEST_F(UICameraTest, AMaskHidesLayersFromTouches)
{
    Listener& button = MakeListener({0, 0}, "button");
    button.GetObject().layer = 5;
    UICamera::All().front()->eventMask = ~(1u << 5);
    Frame();
    EXPECT_EQ(Hit(0, 0), "");
}

TEST_F(UICameraTest, WatchersHearBeforeTheObject)
{
    Listener& button = MakeListener({0, 0}, "button");
    std::vector<std::string> log;
    // Each entry ends with what the button has heard so far. At the press that is nothing and at
    // the release only "press ", which proves that the watcher ran first.
    const auto onPress = UICamera::onPress.Add([&](Object* object, bool isDown) {
        log.push_back((object ? object->name : "nothing") + (isDown ? " down" : " up") + button.heard);
    });
    Frame();
    Click(At(0, 0));
    Click(At(300, 0));
    // The event is static and the handler refers to locals of this test, so it must be removed
    // before they go.
    UICamera::onPress.Remove(onPress);
    EXPECT_EQ(log,
        (std::vector<std::string>{
            "button down", "button uppress ", "nothing downpress release click ", "nothing uppress release click "}));
}

TEST_F(UICameraTest, TheMousePointsAndTurnsItsWheel)
{
    Listener& button = MakeListener({0, 0}, "button");
    Frame();
    // The mouse has the id -1 and hovers without a press. The second move stays on the button and
    // so adds no second "in ".
    UICamera::Move(-1, At(0, 0));
    UICamera::Move(-1, At(10, 0));
    UICamera::Scroll(At(10, 0), 2);
    UICamera::Move(-1, At(100, 0));
    EXPECT_EQ(button.heard, "in wheel2 out ");
}

TEST_F(UICameraTest, AHandlerMayDestroyWhatWasTouched)
{
    Listener& button = MakeListener({0, 0}, "button");
    const Ref<Object> object = button.GetObject();
    // Watchers run before the object is told, so at the release the target is gone when its own
    // turn comes. The Ref then turns false; the plain reference button must not be used after
    // that.
    const auto onPress = UICamera::onPress.Add([&](Object*, bool isDown) {
        if (!isDown)
            world::DestroyNow(object);
    });
    Frame();
    Click(At(0, 0));
    UICamera::onPress.Remove(onPress);
    EXPECT_FALSE(object);
    Frame();
}

TEST(ColliderTest, RaysMeetTheNearestShape)
{
    const auto make = [](const char* name, Vec3 place, Collider::Shape shape) {
        const Ref<Object> object = world::Create(name);
        object->SetLocalPosition(place);
        object->Add<Collider>().shape = shape;
    };
    make("far", {0, 0, 20}, Collider::Shape::Box);
    make("near", {0, 0, 10}, Collider::Shape::Capsule);
    const auto pick = [](Vec3 from) {
        const auto found = Collider::Pick({from, {0, 0, 1}});
        return found ? found.collider->GetObject().name + std::to_string(found.distance).substr(0, 4) : "none";
    };
    // The capsule stands upright with radius 0.5, so the middle ray stops at 10 - 0.5. At x = 0.45
    // the surface is sqrt(0.25 - 0.2025) = 0.218 before the axis, which gives 9.78. The round top
    // has its centre at y = 0.5: at 0.98 that leaves sqrt(0.25 - 0.2304) = 0.14, hence 9.86.
    EXPECT_EQ(pick({0, 0, 0}), "near9.50");
    EXPECT_EQ(pick({0.45f, 0.45f, 0}), "near9.78");
    EXPECT_EQ(pick({0, 0.98f, 0}), "near9.86");    // through the round top
    EXPECT_EQ(pick({0, 1.1f, 0}), "none");
    EXPECT_EQ(Collider::PickAll({{}, {0, 0, 1}}).size(), 2u);
    loop::Shutdown();
}

class Counter : public Component {
public:
    std::string sum;
    void Add(int number, const std::string& text) { sum += std::to_string(number) + text; }
    METHODS(Counter, Add)
};

TEST(UIEventListTest, RunsHandlersInOrderWhileTheirTargetsLive)
{
    auto& counter = world::Create("Counter")->Add<Counter>();
    UIEventList list;
    list.Add(counter, "Add", {1, std::string("a")});
    list.Add([&] { counter.sum += "once "; }, true);
    // Adds to the list while it runs. The new entry waits for the next Run, so "2b" is missing
    // from the first result and comes once in the second.
    list.Add([&] { list.Add(counter, "Add", {2, std::string("b")}); });
    // A name that the component lacks is passed over without stopping the run.
    list.Add(counter, "Unknown");
    list.Run();
    EXPECT_EQ(counter.sum, "1aonce ");
    list.Run();
    EXPECT_EQ(counter.sum, "1aonce 1a2b");
    list.Clear();
    list.Add(counter, "Add");
    EXPECT_FALSE(list.IsEmpty());
    world::DestroyNow(counter.GetObject());
    // Nobody cleared the list: a handler whose target is destroyed no longer counts.
    EXPECT_TRUE(list.IsEmpty());
    list.Run();
    loop::Shutdown();
}
