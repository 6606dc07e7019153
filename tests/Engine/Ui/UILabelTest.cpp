/*
 * Checks where a label takes its text from and how the text fits its size. The fixture puts a
 * translate function into the shared UILabel::texts; it turns one key of one table into the member
 * language and hands other keys back unchanged, so a test switches languages by writing that
 * member. Sizes are read straight after the setters, while a new key and the letters of a dialog
 * need frames to show.
 */
#include "Engine/Base/Value.h"
#include "Engine/Ui/DialogLabel.h"
#include "tests/Engine/Ui/Screen.h"

class UILabelTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        UILabel::texts.translate = [this](LocalDBType table, const std::string& key) {
            return key == "확인" && table == LocalDBType::UI ? language : key;
        };
    }
    void TearDown() override
    {
        // The function holds this, and the static texts outlives the fixture, so it has to be
        // taken out here.
        UILabel::texts = {};
        ScreenTest::TearDown();
    }
    std::string language = "OK";
};

TEST_F(UILabelTest, TakesItsTextFromAKeyUntilCodeWritesIt)
{
    UILabel& label = Make<UILabel>({}, 200, 40);
    label.SetLocalizeKey("확인");
    // Setting the key writes nothing yet; the text comes with the next frame. ReTranslate further
    // down works at once.
    EXPECT_EQ(label.GetText(), "");
    Frame();
    EXPECT_EQ(label.GetText(), "OK");
    EXPECT_EQ(label.GetLocalizeKey(), "확인");

    UILabel& written = Make<UILabel>({}, 200, 40);
    written.SetText("-");
    Frame();
    written.SetLocalizeKey("확인");
    Frame();
    EXPECT_EQ(written.GetText(), "OK");

    language = "D'accord";
    label.ReTranslate();
    EXPECT_EQ(label.GetText(), "D'accord");

    label.SetText("D'accord");    // the same text, but its own now
    EXPECT_EQ(label.GetLocalizeKey(), "");
    language = "はい";
    label.ReTranslate();
    EXPECT_EQ(label.GetText(), "D'accord");
}

TEST_F(UILabelTest, NeverStaysNever)
{
    UILabel& label = Make<UILabel>({}, 200, 40);
    label.SetLocalizeOp(UILabel::LocalizationOp::Never);
    label.SetText("v1.0");
    label.SetLocalizeKey("확인");
    // Neither a text nor a key set from code may replace Never.
    EXPECT_EQ(label.GetLocalizeOp(), UILabel::LocalizationOp::Never);
    Frame();
    EXPECT_EQ(label.GetText(), "v1.0");
}

TEST_F(UILabelTest, ShrinksOrGrowsToFitItsText)
{
    UILabel& shrinking = Make<UILabel>({}, 60, 20);
    shrinking.SetText("A much longer caption than there is room for");
    const float full = shrinking.GetNaturalSize().x;
    EXPECT_GT(full, 60);
    // The natural width is that of the unshrunk text; the printed one must fit the 60 units, with
    // one unit of slack.
    EXPECT_LE(shrinking.GetPrintedSize().x, 61);

    UILabel& growing = Make<UILabel>({}, 60, 20);
    growing.SetOverflow(LabelOverflow::ResizeFreely);
    growing.SetText("Short");
    const int width = growing.GetWidth();
    growing.SetText("Somewhat longer");
    EXPECT_GT(growing.GetWidth(), width);

    UILabel& tall = Make<UILabel>({}, 60, 20);
    tall.SetOverflow(LabelOverflow::ResizeHeight);
    tall.SetText("one two three four five six seven");
    EXPECT_EQ(tall.GetWidth(), 60);
    // More than twice the 20 units it began with, so the words went onto several lines.
    EXPECT_GT(tall.GetHeight(), 40);
}

// Whatever players and servers write.
TEST_F(UILabelTest, StaysReadable)
{
    std::string laugh;
    // One long word without a space, which can only break inside itself.
    for (int i = 0; i < 60; i++)
        laugh += "ㅋ";
    const struct {
        std::string text;
        int height, lines;
        QvWordBreak breaks;
        LabelOverflow overflow;
        int smallest;    // of 20
    } cases[] = {
        {"For players from level 10 on.\nWhat was refunded counts, too.", 24, 1, QvWordBreak::AllLangBreak,
            LabelOverflow::ShrinkContent, 12},
        {laugh, 110, 0, QvWordBreak::None, LabelOverflow::ShrinkContent, 20},
        {std::string(60, 'W'), 110, 0, QvWordBreak::LongWords, LabelOverflow::ShrinkContent, 20},
        {laugh, 24, 1, QvWordBreak::None, LabelOverflow::ClampContent, 16},
        {std::string(200, 'h'), 24, 1, QvWordBreak::None, LabelOverflow::ClampContent, 16},
    };
    // The smallest size is a lower bound. With ClampContent the font stops at 16 or above although
    // 200 letters cannot fit into 400 units at that size, so the rest is left out.
    for (const auto& [text, height, lines, breaks, overflow, smallest] : cases) {
        UILabel& label = Make<UILabel>({}, 400, height);
        label.SetFontSize(20);
        label.SetMaxLineCount(lines);
        // Written straight into the field by its reflected name, before SetOverflow and SetText,
        // so that these work with it.
        SetField(*ClassOf<UILabel>().Find("mQvWordBreak"), &label, int(breaks));
        label.SetOverflow(overflow);
        label.SetText(text);
        EXPECT_GE(label.GetFinalFontSize(), smallest) << text;
        EXPECT_LE(label.GetPrintedSize().x, 401) << text;
        EXPECT_LE(label.GetPrintedSize().y, float(height)) << text;
    }
}

TEST_F(UILabelTest, ADialogAppearsLetterByLetter)
{
    DialogLabel& label = Make<DialogLabel>({}, 400, 40);
    int finished = 0;
    label.SetText("ABCD", 0.1f, [&] { finished++; });
    // A letter that is not due yet may have a quad without extent, so only quads whose opposite
    // corners, 0 and 2, differ are counted.
    const auto shown = [&] {
        int count = 0;
        for (const auto& call : panel->GetDrawCalls())    // letters may stand on several sheets
            for (size_t i = 0; i < call->vertices.size(); i += 4)
                count += call->vertices[i].position != call->vertices[i + 2].position;
        return count;
    };
    // 0.21 s at 0.1 s a letter makes two letters. The frame without length that follows lets the
    // panel draw them before a third is due.
    Frame(0.21);
    Frame(0.0);
    EXPECT_EQ(shown(), 2);
    EXPECT_TRUE(label.IsDialogPlaying());
    // Shows the remaining letters by the next frame and calls the callback, which must not come
    // twice.
    label.StopDialogText();
    Frame();
    EXPECT_EQ(shown(), 4);
    EXPECT_EQ(finished, 1);
    label.ClearDialogText();
    Frame();
    EXPECT_EQ(shown(), 0);
}
