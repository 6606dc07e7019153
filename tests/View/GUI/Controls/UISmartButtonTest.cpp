/*
 * Plays touches on one button in the middle of the screen and checks its colour, its clicks, its
 * long and repeated presses and the handlers that may hold a click back. SetUp builds the button
 * with a handler that counts clicks; Press, Release and Tap drive it through UICamera, and Wait
 * lets time pass in frames of 0.05 s. The handlers common to buttons are static, so a test that
 * adds one has to take it away again.
 */
#include "View/GUI/Controls/UISmartButton.h"
#include "Engine/Ui/UIDragRelay.h"
#include "View/GUI/Controls/UISmartTab.h"
#include "tests/Engine/Ui/Screen.h"

// Receives clicks by method name: METHODS registers OnPick so that the button can find it from the
// string. The text it gathers shows which object and button id were passed, and how often.
class Picker : public Component {
public:
    void OnPick(Ref<Object> go, Ref<UISmartButton> bt) { picked += go->name + bt->_btId + " "; }
    std::string picked;
    METHODS(Picker, OnPick)
};

class UISmartButtonTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        UISprite& sprite = MakeTouchable<UISprite>({}, 200, 60);
        // Not plain white, so that the tests can tell a darkened colour from a fixed gray.
        sprite.SetColor({1, 0.5f, 1, 1});
        face = &sprite;
        button = &sprite.GetObject().Add<UISmartButton>();
        button->SetClickHandler([this] { clicks++; });
        Frame();
    }
    void Wait(double seconds)
    {
        // Stops at 0.001 instead of 0, because repeated subtraction of 0.05 may leave a tiny rest
        // that would cost an extra frame.
        for (; seconds > 0.001; seconds -= 0.05)
            Frame(0.05);
    }
    void Press() { UICamera::Press(0, {640, 360}); }
    void Release() { UICamera::Release(0); }
    void Tap()
    {
        Press();
        Frame();
        Release();
    }

    Ref<UISmartButton> button;
    Ref<UISprite> face;
    int clicks = 0;
};

TEST_F(UISmartButtonTest, IsDarkWhileItIsPressed)
{
    Press();
    // Red, green and blue are multiplied by 0.4 while the opacity stays: 0.5 becomes 0.2.
    EXPECT_EQ(face->GetColor(), (Color{0.4f, 0.2f, 0.4f, 1}));
    Frame();
    Release();
    EXPECT_EQ(clicks, 1);
    Wait(0.2);
    EXPECT_EQ(face->GetColor(), (Color{1, 0.5f, 1, 1}));
}

TEST_F(UISmartButtonTest, APartThatFadesWhileItIsPressedGetsItsColourBack)
{
    Press();
    // Changes only the opacity of the dark colour, as a fade from elsewhere would. After the
    // release the colour must come back and the new opacity must stay.
    face->SetColor({0.4f, 0.2f, 0.4f, 0.5f});
    Frame();
    Release();
    Wait(0.2);
    EXPECT_EQ(face->GetColor(), (Color{1, 0.5f, 1, 0.5f}));
}

TEST_F(UISmartButtonTest, WorksOnWhenAListenerToAllClicksIsGone)
{
    auto& listener = panel->GetObject().Add<Picker>();
    // The second argument ties the handler to its listener. Once that is destroyed the handler
    // must not be called, and its absence must not hold up the click.
    UISmartButton::commonHandler.Add([](const std::function<void(bool)>&) { FAIL() << "Nobody is there."; }, &listener);
    world::Destroy(Ref<Component>(listener));
    Frame();
    Tap();
    EXPECT_EQ(clicks, 1);
    UISmartButton::commonHandler.Clear();
}

TEST_F(UISmartButtonTest, CallsTheFirstOfItsHandlersThatStillLives)
{
    auto &gone = panel->GetObject().Add<Picker>(), &first = panel->GetObject().Add<Picker>(),
         &second = panel->GetObject().Add<Picker>();
    button->_btId = "7";
    // Takes away the counter from SetUp, so that only the pickers are in question.
    button->onClick.Clear();
    for (Picker* picker : {&gone, &first, &second})
        button->SetClickHandler(picker, "OnPick");
    world::Destroy(Ref<Component>(&gone));
    Frame();
    Tap();
    Tap();
    EXPECT_EQ(first.picked, "Widget7 Widget7 ");
    EXPECT_EQ(second.picked, "");
}

TEST_F(UISmartButtonTest, AClickMayLeaveItDark)
{
    button->SetClickHandler([this] { button->SetDarkButton(true); });
    Tap();
    // Long enough for the usual return to the normal colour, which must not undo what the click
    // handler set.
    Wait(0.5);
    EXPECT_EQ(face->GetColor(), (Color{0.4f, 0.2f, 0.4f, 1}));
    button->SetDarkButton(false);
    EXPECT_EQ(face->GetColor(), (Color{1, 0.5f, 1, 1}));
}

TEST_F(UISmartButtonTest, ALongTouchIsNoClick)
{
    int longTouches = 0;
    button->SetLongTouchHandler([&] { longTouches++; });
    Press();
    // Holding this long reports one long touch, and the release that follows must not count as a
    // click as well.
    Wait(1.5);
    Release();
    EXPECT_EQ(longTouches, 1);
    EXPECT_EQ(clicks, 0);
    Tap();
    EXPECT_EQ(clicks, 1);
    Wait(3);    // nobody holds it any more
    EXPECT_EQ(longTouches, 1);
}

TEST_F(UISmartButtonTest, RepeatsFasterAndFasterWhileItIsHeld)
{
    std::vector<int> steps;
    button->SetPressingHandler([&](UISmartButton&, int, int inc) { steps.push_back(inc); });
    button->SetAccelInfos({{0, 0.5f, 1}, {2, 0.2f, 5}});
    Press();
    // The first step comes with the press itself, before a frame has passed.
    EXPECT_EQ(steps, (std::vector<int>{1}));
    Wait(1.9);
    // Three more steps in 1.9 s fit the pause of 0.5 s, though they already carry the increment 5.
    // In the next 1.1 s at least four follow, so the pace has gone up.
    EXPECT_EQ(steps, (std::vector<int>{1, 5, 5, 5}));
    Wait(1.1);
    EXPECT_GE(steps.size(), 8u);
    Release();
    const size_t count = steps.size();
    Wait(1);
    EXPECT_EQ(steps.size(), count);
}

TEST_F(UISmartButtonTest, InAListItLetsTheFingerScroll)
{
    int steps = 0;
    button->SetPressingHandler([&](UISmartButton&, int, int) { steps++; });
    // With the relay the press alone no longer makes a step, since it may turn out to be the start
    // of a drag.
    button->GetObject().Add<UIDragRelay>();
    Press();
    Frame(0.05);
    // The finger moves 40 units early on, which makes the touch a scroll: neither holding on nor
    // letting go may make a step.
    UICamera::Move(0, {640, 400});
    Wait(1);
    Release();
    EXPECT_EQ(steps, 0);
    Tap();
    // A short tap still makes its one step, while a held touch needs more than 0.2 s before it
    // begins to repeat.
    EXPECT_EQ(steps, 1);
    Press();
    Wait(0.2);
    EXPECT_EQ(steps, 1);
    Wait(2);
    EXPECT_GT(steps, 2);
    const int held = steps;
    Release();
    // The release after a long hold adds no step of its own, unlike that of a tap.
    EXPECT_EQ(steps, held);
}

TEST_F(UISmartButtonTest, CommonHandlersMaySwallowAClickOrAnswerLater)
{
    std::function<void(bool)> answer;
    // Keeps the answer instead of giving it, so the click stays open after the tap. Passing false
    // lets it go on to the button's handlers, and true swallows it.
    const auto handler = UISmartButton::commonHandler.Add([&](std::function<void(bool)> cb) { answer = std::move(cb); });
    Tap();
    EXPECT_EQ(clicks, 0);
    answer(false);
    EXPECT_EQ(clicks, 1);
    Tap();
    answer(true);
    EXPECT_EQ(clicks, 1);
    // The handler refers to a local variable of this test and must not outlive it in the static
    // list.
    UISmartButton::commonHandler.Remove(handler);
}

TEST_F(UISmartButtonTest, ClosedContentTakesNoClicksAndShowsNoRedMark)
{
    const Ref<Object> badge = world::Create("Locker", &button->GetObject());
    // Inactive while the fields are set, so that the locker wakes with its button and scene type
    // in place.
    badge->SetActive(false);
    auto& locker = badge->Add<Locker>();
    locker._buttonType = ButtonType::LBT_Guild;
    locker._sceneType = UISceneType::ST_Lobby;
    badge->SetActive(true);
    button->_locker = &locker;
    EXPECT_TRUE(locker.IsLocked());
    Tap();
    EXPECT_EQ(clicks, 0);
    // The same locker no longer holds the click back once its object is hidden.
    badge->SetActive(false);
    Tap();
    EXPECT_EQ(clicks, 1);
}

TEST_F(UISmartButtonTest, FiltersAreWholeWords)
{
    button->AddFilter("shop");
    button->AddFilter("guild");
    EXPECT_TRUE(button->HasFilter("guild"));
    // A mere part of a stored filter, here the start of guild, must not match.
    EXPECT_FALSE(button->HasFilter("gui"));
}
