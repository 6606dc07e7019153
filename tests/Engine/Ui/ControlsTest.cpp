/*
 * Drives the controls as a finger and a keyboard would. A test builds a control on the fixture's
 * panel, usually runs a frame, sends presses, moves, text and keys through the static UICamera,
 * and then reads the control's value and what its events counted. The typewriter, the tweens and
 * the filled sprite get no input: their tests move time on with Frame or read the vertices.
 * Handlers capture locals by reference, so those hung on static objects have to come off before a
 * test ends.
 */
#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIPopupList.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UIToggle.h"
#include "Engine/Ui/UITypewriter.h"
#include "tests/Engine/Ui/Screen.h"

class ControlsTest : public ScreenTest {
protected:
    // Turns units from the middle of the screen, the measure used to place widgets, into a place
    // on the 1280 x 720 pixels: At(50, 0) is 690, 360.
    static Vec2 At(float x, float y) { return {640 + x, 360 + y}; }
    static void Click(float x, float y)
    {
        UICamera::Press(0, At(x, y));
        UICamera::Release(0);
    }
};

TEST_F(ControlsTest, ASliderFollowsTheFingerAndReportsEveryChange)
{
    // The slider reaches from x 0 to x 200, since 100 is its middle. A press at 50 is thus a
    // quarter of the way, which is also one of the five steps 0, 0.25, 0.5, 0.75 and 1.
    UISlider& slider = MakeTouchable({100, 0}, 200, 20).GetObject().Add<UISlider>();
    slider.foreground = Make<UISprite>({0, 0}, 200, 20, &slider.GetObject());
    slider.steps = 5;
    int changes = 0, drags = 0;
    slider.onChange.Add([&] { changes++; });
    slider.onDragFinished.Add([&] { drags++; });
    Frame();
    UICamera::Press(0, At(50, 0));
    EXPECT_FLOAT_EQ(slider.GetValue(), 0.25f);
    // Far beyond the right end at 200: the finger still holds the slider, and the value stops at
    // 1.
    UICamera::Move(0, At(400, 0));
    EXPECT_FLOAT_EQ(slider.GetValue(), 1);
    UICamera::Release(0);
    slider.SetValue(0.5f);
    // The same value again is no change, so three are counted: the press, the move and the first
    // SetValue.
    slider.SetValue(0.5f);
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(drags, 1);
    EXPECT_EQ(slider.foreground->GetWidth(), 100);
    // The sprite shrinks from 200 to 100 units but keeps its left edge at -100. Its corner and its
    // position are added because either may change with the width.
    EXPECT_FLOAT_EQ(slider.foreground->GetLocalCorners()[0].x + slider.foreground->GetObject().GetLocalPosition().x, -100);
}

TEST_F(ControlsTest, OneToggleOfAGroupIsOn)
{
    UIToggle* toggles[3];
    for (int i = 0; i < 3; i++) {
        toggles[i] = &MakeTouchable({float(i) * 100, 0}, 50, 50).GetObject().Add<UIToggle>();
        // The first two share group 7. Group 0 stands for no group, so the third goes on and off
        // by itself.
        toggles[i]->group = i < 2 ? 7 : 0;
    }
    Frame();
    Click(0, 0);
    Click(100, 0);
    // A second click on the one that is on must not turn it off, or the group would be left with
    // none.
    Click(100, 0);
    Click(200, 0);
    EXPECT_FALSE(toggles[0]->GetValue());
    EXPECT_EQ(UIToggle::GetActiveToggle(7).Get(), toggles[1]);
    EXPECT_TRUE(toggles[2]->GetValue());
    Click(200, 0);
    EXPECT_FALSE(toggles[2]->GetValue());
}

TEST_F(ControlsTest, AnInputTakesHangulOnceItIsComplete)
{
    UIInput& input = MakeTouchable({}, 300, 40).GetObject().Add<UIInput>();
    input.label = Make<UILabel>({}, 280, 40, &input.GetObject());
    input.caret = Make({}, 2, 24, &input.GetObject());
    // The limit counts letters, not bytes: 한글ab is four letters, though it takes eight bytes in
    // UTF-8.
    input.characterLimit = 4;
    std::string submitted;
    input.onSubmit.Add([&] { submitted = input.GetValue(); });
    Frame();
    // No field has been clicked yet, so the text goes nowhere and there is no place to write at.
    UICamera::Text("ignored", "");
    EXPECT_FALSE(UICamera::GetTextPlace());
    Click(0, 0);
    // The second argument is the syllable still being composed. The label shows it, but the value
    // stays empty until it comes as the first argument.
    UICamera::Text("", "하");
    EXPECT_EQ(input.GetValue(), "");
    EXPECT_EQ(input.label->GetText(), "하");
    UICamera::Text("한", "");
    UICamera::Text("글abc", "");    // one too many
    EXPECT_EQ(input.GetValue(), "한글ab");
    // The label is 280 wide around 640, so its text starts at 500. The caret has to be more than
    // 20 pixels further on, yet left of the middle.
    const float end = UICamera::GetTextPlace()->x;
    EXPECT_GT(end, 640 - 140 + 20);    // behind the letters, in pixels
    EXPECT_LT(end, 640);
    // The caret goes from behind the fourth letter to behind the second. Backspace then takes 글
    // and Delete takes a, which leaves 한b.
    for (const char* key : {"Left", "Left", "Backspace", "Delete"})
        UICamera::Key(key);
    EXPECT_EQ(input.GetValue(), "한b");
    UICamera::Key("Return");
    EXPECT_EQ(submitted, "한b");

    // onKey gets the keys that no control has used: F5 while the input is there, and Escape after
    // the click elsewhere.
    std::vector<std::string> untaken;
    const auto onKey = UICamera::onKey.Add([&](std::string_view key) { untaken.emplace_back(key); });
    UICamera::Key("F5");
    Click(500, 0);    // elsewhere
    UICamera::Key("Escape");
    // onKey is static and the handler writes to a local vector, so it must not outlive this test.
    UICamera::onKey.Remove(onKey);
    EXPECT_EQ(untaken, (std::vector<std::string>{"F5", "Escape"}));
}

// Input methods hand over a syllable after the key that has ended it, or when the finger has left the field already.
TEST_F(ControlsTest, ASyllableStandsBeforeWhatEndsIt)
{
    UIInput& input = MakeTouchable({}, 300, 40).GetObject().Add<UIInput>();
    input.label = Make<UILabel>({}, 280, 40, &input.GetObject());
    std::string sent;
    input.onSubmit.Add([&] { sent = input.GetValue(); });
    Frame();
    // What ends the syllable, and the value expected afterwards. The blank is the one case that
    // adds a letter, and it has to stand behind the late syllable.
    const std::tuple<const char*, std::function<void()>, const char*> ends[] = {
        {"a blank", [] { UICamera::Text(" ", ""); }, "안녕 "},
        {"Return", [] { UICamera::Key("Return"); }, "안녕"},
        {"Left", [] { UICamera::Key("Left"); }, "안녕"},
        {"Shift", [] { UICamera::Key("Left Shift"); }, "안녕"},
        {"another place", [] { Click(500, 0); }, "안녕"},
        {"another place and back", [] { Click(500, 0), Click(0, 0); }, "안녕"},
        {"another place, and back later", [this] { Click(500, 0), Frame(1), Click(0, 0); }, "안녕"},
    };
    for (const auto& [name, end, expected] : ends) {
        input.SetValue("");
        Click(0, 0);
        UICamera::Text("안", "");
        // 녕 is still being composed when the end comes.
        UICamera::Text("", "녕");
        end();
        // The late handover: the composed syllable arrives as finished text between two empty
        // ones. It must neither be lost nor stand there twice.
        for (const char* handedOver : {"", "녕", ""})
            UICamera::Text(handedOver, "");
        EXPECT_EQ(input.GetValue(), expected) << name;
        Frame(1);
    }
    // The handler copies the value at the moment of submitting, so the open syllable must be part
    // of it by then.
    EXPECT_EQ(sent, "안녕");
}

TEST_F(ControlsTest, FingersAndKeysReachEveryLetterOfATextAndMarkIt)
{
    UIInput& input = MakeTouchable({}, 300, 100).GetObject().Add<UIInput>();
    input.label = Make<UILabel>({}, 280, 100, &input.GetObject());
    input.label->SetPivot(Pivot::TopLeft);
    // With its pivot at the top left, the label starts in the upper left corner of the field. The
    // click at -139, 45 therefore falls before the H.
    input.label->GetObject().SetLocalPosition({-140, 50});
    input.isMultiLine = true;
    std::string copied;
    // A clipboard made of one local string. It is static and refers to that local, which is why
    // the last line of the test empties it.
    UIInput::keyboard = {.copy = [&](const std::string& text) { copied = text; }, .getCopied = [&] { return copied; }};
    Frame();
    Click(0, 0);
    UICamera::Text("Hello\nworld", "");
    Frame();
    Click(-139, 45);
    UICamera::Text("X", "");
    EXPECT_EQ(input.GetValue(), "XHello\nworld");
    // End and Home stay within the first line, Right goes behind the X, Down into the second line,
    // and Shift+End marks the rest of it for cutting.
    for (const char* key : {"End", "Home", "Right", "Down", "Shift+End", "Ctrl+X"})
        UICamera::Key(key);
    // Down looks for the nearest place below, which depends on the widths of X and w in the font.
    // Both outcomes are right.
    EXPECT_TRUE(copied == "orld" || copied == "world") << copied;
    for (const char* key : {"Ctrl+V", "Ctrl+V", "Ctrl+A"})
        UICamera::Key(key);
    EXPECT_EQ(input.GetMarked(), input.GetValue());
    EXPECT_TRUE(input.GetValue().ends_with(copied + copied));
    // Everything is marked, so the typed letter replaces the whole text.
    UICamera::Text("!", "");
    EXPECT_EQ(input.GetValue(), "!");
    UIInput::keyboard = {};
}

TEST_F(ControlsTest, APopupListOpensChoosesAndCloses)
{
    UIPopupList& list = MakeTouchable({}, 200, 40).GetObject().Add<UIPopupList>();
    list.items = {"one", "two", "three"};
    Frame();
    Click(0, 0);
    EXPECT_TRUE(list.IsOpen());
    Frame();
    // The list reaches down to -20. At -84, among the entries opened below it, stands the second
    // one.
    Click(0, -84);
    EXPECT_EQ(list.GetValue(), "two");
    EXPECT_FALSE(list.IsOpen());
    Click(0, 0);
    // A click beside the open list closes it and leaves the choice as it was.
    Click(0, 300);
    EXPECT_FALSE(list.IsOpen());
    EXPECT_EQ(list.GetValue(), "two");
}

TEST_F(ControlsTest, ATypewriterCanBeFinishedAtOnce)
{
    UILabel& label = Make<UILabel>({}, 300, 40);
    label.SetText("Hello");
    UITypewriter& writer = label.GetObject().Add<UITypewriter>();
    writer.charsPerSecond = 10;
    int finished = 0;
    writer.onFinished.Add([&] { finished++; });
    // At ten letters a second, a quarter of a second is too short for the five of Hello.
    Frame(0.25);
    EXPECT_TRUE(writer.IsTyping());
    writer.Finish();
    // Finishing what is finished already must not report again.
    writer.Finish();
    EXPECT_EQ(finished, 1);
    writer.ResetToBeginning();
    // One second in ten frames, twice what the text needs: the end is reported once, not in all
    // the frames after it.
    for (int i = 0; i < 10; i++)
        Frame(0.1);
    EXPECT_EQ(finished, 2);
}

TEST_F(ControlsTest, TweensPlayBothWaysInRealTime)
{
    UIWidget& widget = Make({}, 10, 10);
    TweenAlpha& tween = widget.GetObject().Add<TweenAlpha>();
    tween.from = 0;
    tween.duration = 1;
    int finished = 0;
    tween.onFinished.Add([&] { finished++; });
    // Game time stands still from here on, so what moves the tween is real time.
    clocks.timeScale = 0;
    Frame(0.5);
    EXPECT_FLOAT_EQ(widget.GetAlpha(), 0.5f);
    // 1.1 seconds in all, past the duration of 1: alpha stops at the target and the tween turns
    // itself off.
    Frame(0.6);
    EXPECT_FLOAT_EQ(widget.GetAlpha(), 1);
    EXPECT_FALSE(tween.IsEnabled());
    tween.PlayReverse();
    Frame(0.25);
    EXPECT_FLOAT_EQ(widget.GetAlpha(), 0.75f);
    // Played in reverse, the beginning is the far end, so alpha goes back to 1 and not to from.
    tween.ResetToBeginning();
    EXPECT_FLOAT_EQ(widget.GetAlpha(), 1);
    Frame(2);
    EXPECT_FLOAT_EQ(widget.GetAlpha(), 0);
    EXPECT_EQ(finished, 2);
}

TEST_F(ControlsTest, AFilledSpriteCoversItsShareOfTheRectangle)
{
    // Area of everything that is drawn, as a share of the widget.
    const auto covered = [&](UISprite& sprite) {
        UIGeometry geometry;
        sprite.OnFill(geometry);
        float area = 0;
        for (size_t i = 0; i < geometry.vertices.size(); i += 4)
            for (size_t k = 0; k < 4; k++) {
                const Vec3 a = geometry.vertices[i + k], b = geometry.vertices[i + (k + 1) % 4];
                // Sums up the edges of a quad. Clockwise corners count as positive, so a quad
                // wound the wrong way would lower the area and fail the test.
                area += (b.x * a.y - a.x * b.y) / 2;    // clockwise
            }
        return area / 10000;
    };
    UISprite& sprite = Make<UISprite>({}, 100, 100);
    sprite.SetSpriteName("mask");
    sprite.type = SpriteType::Filled;
    for (const FillDirection direction : {FillDirection::Horizontal, FillDirection::Vertical, FillDirection::Radial90,
             FillDirection::Radial180, FillDirection::Radial360}) {
        sprite.fillDirection = direction;
        for (const bool isInverted : {false, true}) {
            sprite.invertFill = isInverted;
            for (const float amount : {0.f, 0.25f, 0.5f, 1.f}) {
                sprite.SetFillAmount(amount);
                // A share of an angle is not the same share of the area: a quarter of 90 degrees
                // from a corner cuts tan(22.5°) / 2, about 0.207, from a square. The wider bound
                // holds for all directions but Horizontal.
                const float tolerance = amount == 0.25f && direction != FillDirection::Horizontal ? 0.07f : 0.001f;
                EXPECT_NEAR(covered(sprite), amount, tolerance) << EnumName(direction) << isInverted;
            }
        }
    }
}
