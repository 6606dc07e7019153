/*
 * Checks wrapping, marks and vertices of TextLayout with a font whose letters are all equally
 * wide, so the expected lines follow from counting. TextLayout works on one static state: SetUp
 * resets it, the helpers or the tests set width, line count and alignment, and then the static
 * functions are called.
 */
#include "Engine/Ui/TextLayout.h"
#include "Engine/Base/Utf.h"
#include "Engine/Draw/Font.h"

#include <algorithm>

#include <gtest/gtest.h>

// Every letter is ten units wide, whatever its size: lines can be counted by hand.
class EvenFont : public Font {
public:
    const Glyph& Get(char32_t letter, int, bool) override { return letter == ' ' ? _blank : _letter; }
    float GetAscent(int size) const override { return float(size); }
    float GetLineHeight(int size) const override { return float(size); }
    bool IsColored(char32_t) const override { return false; }
    Picture Draw(char32_t, int, bool) override { return {}; }

private:
    // Letters and blanks advance by 10. The picture of a letter is 8 wide and starts 1 unit in, so
    // the second letter begins at x 11.
    Glyph _letter{10, {1, 0}, {8, 8}, {}, false, std::make_shared<Texture>(1, 1, std::vector<uint8_t>(4))}, _blank{10};
};

class TextLayoutTest : public testing::Test {
protected:
    void SetUp() override
    {
        // The state outlives a test and points to the font of its fixture, so both are set anew.
        TextLayout::state = {};
        TextLayout::state.font = &_font;
    }
    // Lines are separated by "/"; a text that does not fit ends with "!".
    static std::string Wrap(std::string_view text, int lettersALine, int lines, TextRules rules = {}, WrapOptions options = {})
    {
        TextLayout::state.width = float(lettersALine) * 10;
        // Zero lines means no limit.
        TextLayout::state.maxLineCount = lines;
        std::string wrapped;
        const bool fits = TextLayout::WrapText(text, wrapped, rules, options);
        std::ranges::replace(wrapped, '\n', '/');
        return fits ? wrapped : wrapped + "!";
    }
    static std::string Marked(std::string_view text)
    {
        return TextLayout::StripSymbols(text, {UntranslatedTextMarkType::NeedCheck});
    }

private:
    EvenFont _font;
};

TEST_F(TextLayoutTest, BreaksWesternTextsAtBlanks)
{
    EXPECT_EQ(Wrap("one two three", 7, 0), "one two/three");
    EXPECT_EQ(Wrap("one two three", 7, 1), "one two !");
    // A word wider than a line is broken between letters. All of them are kept, yet the text
    // counts as not fitting.
    EXPECT_EQ(Wrap("unbreakable", 4, 0), "unbr/eaka/ble!");
    EXPECT_EQ(Wrap("a\\nb\nc", 9, 0), "a\\nb/c");
    EXPECT_EQ(Wrap("three\nfour five", 9, 0), "three/four five");
}

TEST_F(TextLayoutTest, BreaksEasternTextsAnywhereUnlessToldOtherwise)
{
    constexpr std::string_view text = "가나다 라마바 사아자 차카";
    EXPECT_EQ(Wrap(text, 5, 0), "가나다 라/마바 사아/자 차카");
    EXPECT_EQ(Wrap(text, 5, 0, {.wordBreak = QvWordBreak::AllLangBreak}), "가나다/라마바/사아자/차카");
    // Four lines come back although two are allowed, and the text still counts as fitting.
    EXPECT_EQ(Wrap(text, 5, 2, {.wordBreak = QvWordBreak::AllLangBreakNoShrink}), "가나다/라마바/사아자/차카");
    EXPECT_EQ(Wrap(text, 2, 0, {.wordBreak = QvWordBreak::AllLangBreak}), "가나/다/라마/바/사아/자/차카!");
}

TEST_F(TextLayoutTest, ReadsMarksAndLeavesOtherBracketsAlone)
{
    EXPECT_EQ(TextLayout::StripSymbols("[b]to[/b] [[ffff00]x[-]] [nothing] [12]"), "to [x] [nothing] [12]");
    // The written-out \n breaks the line here, so the width is that of ab; wrapping above leaves
    // it as it stands.
    EXPECT_EQ(TextLayout::CalculatePrintedSize("[ffcc66aa]ab[-]\\nc").x, 20);
    EXPECT_EQ(TextLayout::CalcPrintCharCnt("[b]AB[/b] C"), 3);
    EXPECT_EQ(Wrap("Hi", 9, 0, {.customBold = true}), "[b]Hi[/b]");
    EXPECT_EQ(Wrap("[b]Hi", 9, 0, {.customBold = true}), "[b]Hi");
}

TEST_F(TextLayoutTest, KeepsColoursAcrossLinesAndMarksWhatWasCut)
{
    // The colour is closed at the end of the line and opened again on the next.
    EXPECT_EQ(Wrap("[ffcc66]one two", 4, 0, {}, {.wrapLineColors = true}), "[ffcc66]one[-]/[ffcc66]two");
    // The dots take three of the nine places, which leaves six for the text.
    EXPECT_EQ(Wrap("one two three", 9, 1, {}, {.useEllipsis = true}), "one tw...!");
    EXPECT_EQ(Wrap("one two", 6, 1, {}, {.useEllipsis = true}), "one...!");
}

TEST_F(TextLayoutTest, PointsOutTextsThatNobodyTranslated)
{
    EXPECT_EQ(Marked("abc"), "??abc");
    EXPECT_EQ(Marked("\aabc\v"), "abc");
    EXPECT_EQ(Marked("\fkey\v"), "?key");
    // Digits and blanks outside the marks need no translation; 값 in the next line does.
    EXPECT_EQ(Marked("1 \aA\v"), "1 A");
    EXPECT_EQ(Marked("값\aA\v"), "??값A");
    EXPECT_EQ(Marked("?"), "?");
    EXPECT_EQ(Marked(""), "");
}

TEST_F(TextLayoutTest, HiddenLettersKeepTheirVertices)
{
    UIGeometry geometry;
    // Two letters are visible. C and D still get their four vertices, all zero, so the count stays
    // at 16.
    TextLayout::Print("[b]AB[/b]CD", geometry, 2);
    ASSERT_EQ(geometry.vertices.size(), 16u);
    EXPECT_EQ(geometry.vertices[4].x, 11);    // B
    for (size_t i = 8; i < 16; i++)
        EXPECT_EQ(geometry.vertices[i], Vec3{});
}

TEST_F(TextLayoutTest, AlignsEveryLine)
{
    TextLayout::state.width = 100;
    TextLayout::state.alignment = TextAlignment::Right;
    UIGeometry geometry;
    TextLayout::Print("AB\nC", geometry);
    // Two letters take 20 of 100 units, so the line starts at 80, and the picture 1 further in.
    // Vertex 8 is the first of C, after two letters of four.
    EXPECT_EQ(geometry.vertices[0].x, 81);
    EXPECT_EQ(geometry.vertices[8].x, 91);
    EXPECT_LT(geometry.vertices[8].y, geometry.vertices[0].y);
}
