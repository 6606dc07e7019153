#include "Engine/Ui/TextLayout.h"

#include "Engine/Base/Utf.h"
#include "Engine/Draw/Font.h"
#include "Engine/Ui/TextPrinter.h"
#include "Engine/Ui/TextWrapper.h"

#include <algorithm>
#include <cmath>

static constexpr std::string_view UntranslatedIndicator = "??", SemiTranslatedIndicator = "?";

// Size 16 gives 20 units; size 18 gives 22.5, rounded to 23, before the spacing is added.
float TextLayout::GetLineHeight() { return std::round(float(state.fontSize) * 1.25f) + state.spacingY; }

// The first line takes the letters' own height, every further one a whole line.
int TextLayout::GetLineLimit()
{
    const float size = float(state.fontSize);
    // With size 16, no spacing and height 40, (40 - 16) / 20 = 1.2 leaves room for one further
    // line: 2 in all. The cap keeps the conversion to int in range.
    const int fitting = state.height < size ? 0 : 1 + int(std::min((state.height - size) / GetLineHeight(), 1e6f));
    return state.maxLineCount > 0 ? std::min(state.maxLineCount, fitting) : fitting;
}

// Untranslated texts

// Han, Hangul, kana and the other scripts without upper and lower case letters.
static bool IsOtherLetter(char32_t letter)
{
    static constexpr struct {
        char32_t first, last;
    } scripts[] = {
        {0x5d0, 0x5ea},
        {0x620, 0x64a},
        {0x904, 0x939},
        {0xe01, 0xe30},
        {0x1100, 0x11ff},
        {0x3041, 0x3096},
        {0x30a1, 0x30fa},
        {0x3131, 0x318e},
        {0x3400, 0x4dbf},
        {0x4e00, 0x9fff},
        {0xac00, 0xd7a3},
        {0xf900, 0xfaff},
        {0x20000, 0x323af},
    };
    return std::ranges::any_of(scripts, [&](const auto& script) { return letter >= script.first && letter <= script.last; });
}

// The marker that governs a text made of several pieces: 0 when some of it was never looked up.
char TextLayout::DeepCheckTranslationMark(std::string_view text)
{
    // `open` is the marker in force, `last` the latest one seen. A single letter of the listed
    // scripts outside a marked piece gives 0, while Latin letters and digits there do not count. A
    // text without any marker ends with 0 too.
    char open = 0, last = 0;
    for (size_t i = 0; i < text.size();) {
        const char32_t letter = NextLetter(text, i);
        if (letter == text_markers::translated || letter == text_markers::semiTranslated)
            open = last = char(letter);
        else if (letter == text_markers::end)
            open = 0;
        else if (!open && IsOtherLetter(letter))
            return 0;
    }
    return last;
}

std::string TextLayout::CheckTranslation(std::string_view text)
{
    // Text that already begins with a question mark stays as it is, so a second check adds
    // nothing.
    if (text.empty() || text[0] == text_markers::translated || text[0] == '?' || text.starts_with("[b]?"))
        return std::string(text);
    const char mark = text[0] == text_markers::semiTranslated ? text[0] : DeepCheckTranslationMark(text);
    if (mark == text_markers::translated)
        return std::string(text);
    return std::string(mark ? SemiTranslatedIndicator : UntranslatedIndicator).append(text);
}

// The result may point into `place`, which has to live as long as the view is used.
std::string_view TextLayout::Checked(std::string_view text, UntranslatedTextMarkType mark, std::string& place)
{
    if (mark == UntranslatedTextMarkType::Never)
        return text;
    return place = CheckTranslation(text);
}

// Operations

std::string TextLayout::StripSymbols(std::string_view text, const TextRules& rules)
{
    std::string checked, plain;
    text = Checked(text, rules.markUntranslatedText, checked);
    for (size_t i = 0; i < text.size();) {
        // Bytes of longer UTF-8 letters are 0x80 or above and never look like a bracket or marker,
        // so copying single bytes keeps such letters whole.
        if (const size_t mark = TextMarks::LengthAt(text, i))
            i += mark;
        else if (text_markers::Is(uint8_t(text[i])))
            i++;
        else
            plain += text[i++];
    }
    return plain;
}

Vec2 TextLayout::CalculatePrintedSize(std::string_view text, const TextRules& rules)
{
    using Kind = TextReader::Kind;
    const bool runsOn = rules.wordBreak == QvWordBreak::AllLangBreakNoShrink;
    std::string checked;
    TextReader reader(Checked(text, rules.markUntranslatedText, checked));
    reader.marks.isBold = rules.customBold;
    float x = 0, width = 0;
    int lineCount = text.empty() ? 0 : 1;
    for (Kind kind = reader.Next(); kind != Kind::End; kind = reader.Next()) {
        // The slack of 1 unit is that of TextPrinter::Print. It is wider than the wrapper's 0.01,
        // so letters that just fill a wrapped line are not broken again.
        if (kind == Kind::LineBreak || (!runsOn && x > 0 && x + reader.width > state.width + 1)) {
            x = 0;
            lineCount++;
        }
        x += reader.width;
        width = std::max(width, x);
    }
    // Three lines of size 16 without spacing are 16 + 2 * 20 = 56 units high.
    return {width, lineCount ? float(state.fontSize) + float(lineCount - 1) * GetLineHeight() : 0};
}

bool TextLayout::WrapText(std::string_view text, std::string& finalText, const TextRules& rules, WrapOptions options)
{
    if (state.width < 1 || GetLineLimit() < 1) {
        finalText.clear();
        return false;
    }
    std::string checked;
    text = Checked(text, rules.markUntranslatedText, checked);
    // An empty text is wrapped as one blank, so finalText is not empty afterwards.
    const bool fits = TextWrapper(rules, options).Wrap(text.empty() ? " " : text, finalText);
    // TextPrinter does not look at customBold; the wrapped text has to carry the bold as marks.
    if (rules.customBold && !finalText.starts_with("[b]"))
        finalText = "[b]" + finalText + "[/b]";
    return fits;
}

void TextLayout::Print(std::string_view text, UIGeometry& geometry, int visibleChars, const TextRules& rules)
{
    // Of the rules only wordBreak matters here.
    TextPrinter(geometry, visibleChars, rules).Print(text);
}

int TextLayout::CalcPrintCharCnt(std::string_view text, UntranslatedTextMarkType markUntranslatedText)
{
    using Kind = TextReader::Kind;
    std::string checked;
    TextReader reader(Checked(text, markUntranslatedText, checked));
    int count = 0;
    // Counts just what TextPrinter counts against visibleChars: letters with a texture, not
    // blanks. "a b" gives 2.
    for (Kind kind = reader.Next(); kind != Kind::End; kind = reader.Next())
        count += kind == Kind::Letter && reader.glyph->texture;
    return count;
}
