#pragma once
#include "Engine/Ui/TextMarks.h"
#include "Engine/Ui/UIGeometry.h"

class Font;

// Where lines may break: at blanks in western and anywhere in eastern texts; only at blanks, and a text that is too long
// simply runs on; only at blanks; as the first, and within words that are longer than a line, for which letters would shrink.
ENUM(QvWordBreak, int32_t, None, AllLangBreakNoShrink, AllLangBreak, LongWords)
// Whether texts that did not come from the tables get "??" in front.
ENUM(UntranslatedTextMarkType, int32_t, Never, NeedCheck, Always)
ENUM(TextAlignment, uint8_t, Automatic, Left, Center, Right)

// How one label wants its text read.
struct TextRules {
    UntranslatedTextMarkType markUntranslatedText = UntranslatedTextMarkType::Never;
    bool customBold = false;    // the whole text
    QvWordBreak wordBreak = QvWordBreak::None;
};

struct WrapOptions {
    bool keepCharCount = false;     // a blank at which a line breaks stays
    bool wrapLineColors = false;    // every line closes its colours and the next opens them again
    bool useEllipsis = false;       // "..." where the text had to be cut
};

// Everything that the present text needs to be laid out.
struct TextState {
    Font* font = nullptr;
    int fontSize = 16;          // in units
    float pixelsPerUnit = 1;    // letters are drawn as sharp as the screen is
    float spacingX = 0, spacingY = 0;
    float width = 1e6f, height = 1e6f;
    int maxLineCount = 0;    // 0: as many as fit
    bool hasSymbols = true;
    TextAlignment alignment = TextAlignment::Left;
    Color color;
    bool hasGradient = false;
    Color gradientTop, gradientBottom;
};

// Breaks, measures and draws texts with their marks. The state is static: one text at a time, on the main thread. Whoever
// lays out a text fills it in first (see UILabel::UpdateLayoutState).
class TextLayout {
public:
    static inline TextState state;

    // The text as a player reads it: without marks and markers.
    static std::string StripSymbols(std::string_view text, const TextRules& rules = {});
    static Vec2 CalculatePrintedSize(std::string_view text, const TextRules& rules = {});

    // Breaks the text into the state's width and height. True when it fits.
    static bool WrapText(std::string_view text, std::string& finalText, const TextRules& rules = {}, WrapOptions options = {});

    // Appends the letters from (0, 0) to the right and downwards. With `visibleChars` the letters behind that many keep
    // their vertices but collapse into a point.
    static void Print(std::string_view text, UIGeometry& geometry, int visibleChars = -1, const TextRules& rules = {});
    static int CalcPrintCharCnt(
        std::string_view text, UntranslatedTextMarkType markUntranslatedText = UntranslatedTextMarkType::Never);

    static float GetLineHeight();
    static int GetLineLimit();    // how many lines the state's height and line count allow

private:
    static std::string CheckTranslation(std::string_view text);
    static char DeepCheckTranslationMark(std::string_view text);
    static std::string_view Checked(std::string_view text, UntranslatedTextMarkType mark, std::string& place);
};
